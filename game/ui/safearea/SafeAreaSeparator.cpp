/*
 * Sizes a gap from the covered screen edges. Enabling and screen changes go through `SetDirty`,
 * which sets the rectangle and then reports to the layout. `size()` works from the canvas afresh
 * at each call, so there is no stored result to keep up to date.
 */
#include "game/ui/safearea/SafeAreaSeparator.h"

#include <algorithm>

#include "engine/device/Screen.h"
#include "engine/objects/Known.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Rectangle.h"

namespace VSafeAreaHelper {

static const Known<SafeAreaSeparator> known("SafeAreaSeparator");

void SafeAreaSeparator::OnEnable() {
    Screen::changed.Add(this, &SafeAreaSeparator::SetDirty);
    SetDirty();
}

void SafeAreaSeparator::OnDisable() {
    Screen::changed.Remove(this, &SafeAreaSeparator::SetDirty);
}

void SafeAreaSeparator::SetDirty() {
    if (!isOn()) return;
    SetSize();
    Layout::Changed(object());
}

Vector2 SafeAreaSeparator::size() const {
    SafeAreaOffsets area;
    if (auto* canvas = object().GetAbove<Canvas>())
        area = Utils::GetScaledSafeAreaOffsets(object(), canvas->root());
    // The chosen sides are added before the least margin is compared: left 30 and right 20 with a
    // least of 40 give 50, but the right side alone gives 40.
    return {std::max(m_minHorisontalMargin,
                     (m_hasLeftSafeArea ? area.left : 0) + (m_hasRightSafeArea ? area.right : 0)),
            std::max(m_minVerticalMargin,
                     (m_hasBottomSafeArea ? area.bottom : 0) + (m_hasTopSafeArea ? area.top : 0))};
}

void SafeAreaSeparator::SetSize() {
    if (!object().GetAbove<Canvas>()) return;
    Rectangle& rect = object().MakeRect();
    // Both anchors meet in one point, so the size no longer depends on the parent's.
    rect.anchorMax(rect.anchorMin());
    rect.size(size());
}

}  // namespace VSafeAreaHelper
