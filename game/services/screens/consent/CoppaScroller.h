#pragma once

#include <string>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/objects/Event.h"
#include "engine/ui/Pointers.h"

class Image;
class Label;
class ScrollView;

namespace Coppa {

/// A wheel of age ranges that snaps the nearest line into its window. It lies over its scroll view, on an
/// object of its own, and hands all input on.
class CoppaScroller : public Component,
                      public PointerDown,
                      public PointerUp,
                      public PointerDrag,
                      public PointerWheel {
public:
    struct Age {
        std::string text;
        bool isValid = false;

        static void Describe(auto& age) {
            age("text", &Age::text);
            age("isValid", &Age::isValid);
        }
    };

    using OnAgeChanged = Event<const Age&>;

    /// The wheel begins on a line of its own that is no age.
    void Init(const std::vector<std::string>& items);

    void OnFrame() override;
    void OnPointerDown(const Pointer&) override { m_pressed = true; }
    void OnPointerUp(const Pointer&) override { m_pressed = false; }
    void OnInitializePotentialDrag(const Pointer& pointer) override;
    void OnBeginDrag(const Pointer& pointer) override;
    void OnDrag(const Pointer& pointer) override;
    void OnEndDrag(const Pointer& pointer) override;
    void OnScroll(const Pointer& pointer) override;

    static void Describe(auto& scroller);

private:
    struct AgeObject {
        Age age;
        Ref<Image> background;
        Ref<Label> text;
    };

    void CreateLines(const std::vector<std::string>& items);
    void AddAge(const Age& age);
    /// How far the line's middle lies above the window's, in line heights.
    float OffsetOf(const AgeObject& line) const;
    /// The chosen line's offset.
    float UpdateSelectedElement();
    /// Lines get flatter towards the rim, and the tread rolls along.
    void ShowRoundness();

    Ref<Image> m_lineTemplate;  // with a label below it
    Ref<ScrollView> m_scrollRect;
    Ref<Object> m_linesContainer;
    Ref<Object> m_currentAgeArea;
    Ref<Object> m_tread;  // repeats itself with each line
    float m_layoutDuration = 0;
    float m_layoutEpsilon = 0;
    OnAgeChanged m_onAgeChanged;
    int m_previousAgeIndex = -1;
    int m_currentAgeIndex = -1;
    std::vector<AgeObject> m_ages;
    bool m_pressed = false;
};

}  // namespace Coppa
