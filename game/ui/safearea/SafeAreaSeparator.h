/*
 * Describes a spacer that both tells the layout its size and sets it on its own rectangle. Minimum
 * and preferred lengths are equal and the flexible ones are 0, so it asks for exactly `size()` and
 * takes no share of spare room. `SetSize` applies the same value when the layout calls the
 * setters.
 */
#pragma once

#include "engine/objects/Component.h"
#include "engine/ui/LayoutValues.h"
#include "game/ui/safearea/SafeArea.h"

namespace VSafeAreaHelper {

/// A gap in a layout as wide or high as what covers the chosen edges of the screen.
class SafeAreaSeparator : public Component, public LayoutValues, public LayoutSetter {
public:
    // In the object's own units; without a canvas above, the edges count as uncovered.
    Vector2 size() const;

    float minWidth() const override { return size().x; }
    float preferredWidth() const override { return size().x; }
    float flexibleWidth() const override { return 0; }
    float minHeight() const override { return size().y; }
    float preferredHeight() const override { return size().y; }
    float flexibleHeight() const override { return 0; }

    /// Works out its margins anew, if it is on.
    void SetDirty();

    // Either pass sets width and height together, as neither depends on the other.
    void SetWidths() override { SetSize(); }
    void SetHeights() override { SetSize(); }
    void OnEnable() override;
    void OnDisable() override;

    static void Describe(auto& separator) {
        using Own = SafeAreaSeparator;
        separator("m_hasLeftSafeArea", &Own::m_hasLeftSafeArea);
        separator("m_hasRightSafeArea", &Own::m_hasRightSafeArea);
        separator("m_hasBottomSafeArea", &Own::m_hasBottomSafeArea);
        separator("m_hasTopSafeArea", &Own::m_hasTopSafeArea);
        separator("m_minHorisontalMargin", &Own::m_minHorisontalMargin);
        separator("m_minVerticalMargin", &Own::m_minVerticalMargin);
    }

private:
    void SetSize();

    bool m_hasLeftSafeArea = false;
    bool m_hasRightSafeArea = false;
    bool m_hasBottomSafeArea = false;
    bool m_hasTopSafeArea = false;
    // Least width of the whole gap, not of each side.
    float m_minHorisontalMargin = 0;
    float m_minVerticalMargin = 0;
};

}  // namespace VSafeAreaHelper
