#pragma once

#include "game/ui/widgets/ShowHideController.h"

class LayoutElement;

/// Holds one child in a layout and lets it grow into its place, and shrink out of it. Ready ones are the
/// templates "ui/container-scale" and "ui/container-size".
class AnimatedContainer : public Component {
public:
    enum class Type {
        Scale,  ///< Keeps its room and is seen smaller.
        Size,   ///< Takes less room, so that its neighbours move.
    };

    void Show();
    void ShowNow();
    void Hide();
    void HideNow();
    /// What was asked for last, however far the animation is.
    bool IsShown() const { return m_isShown; }
    Event<>& onShown() { return showHideController().onShown(); }
    Event<>& onHidden() { return showHideController().onHidden(); }

    Object* child() const { return m_child; }
    /// The one before is set free, not destroyed.
    void child(Object* value);
    Vector2 baseSize() const { return m_baseSize; }
    void baseSize(Vector2 value);
    Ref<AnimationMachine> animatorController() const { return Get<Animator>()->machine(); }
    void animatorController(Ref<AnimationMachine> value);

    Rectangle& rectTransform() const { return object().MakeRect(); }
    LayoutElement& layoutElement();
    ShowHideController& showHideController();

    void OnAuthored() override;
    void OnLateFrame() override { UpdateSize(); }

    static void Describe(auto& container) {
        container("m_type", &AnimatedContainer::m_type);
        container("m_child", &AnimatedContainer::m_child);
        container("m_baseSize", &AnimatedContainer::m_baseSize);
        container("m_sizeRatio", &AnimatedContainer::m_sizeRatio);
        container("Show", &AnimatedContainer::Show);
        container("ShowNow", &AnimatedContainer::ShowNow);
        container("Hide", &AnimatedContainer::Hide);
        container("HideNow", &AnimatedContainer::HideNow);
    }

private:
    void UpdateSize();

    Type m_type = Type::Scale;
    Ref<Object> m_child;
    Vector2 m_baseSize = {100, 100};
    float m_sizeRatio = 1;  // driven by the clips
    bool m_isShown = false;
    Ref<ShowHideController> m_showHideController;
    Ref<LayoutElement> m_layoutElement;
};
