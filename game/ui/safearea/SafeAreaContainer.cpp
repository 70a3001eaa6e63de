/*
 * Insets a content object by margins that join a least value with the covered screen edges. Screen
 * changes, enabling and the layout's own calls all end in `UpdateAnchors`, which takes the margins
 * from `offsets()` and remembers them for the next pass. Only `SetDirty` also reports a change to
 * the layout.
 */
#include "game/ui/safearea/SafeAreaContainer.h"

#include <algorithm>

#include "engine/device/Screen.h"
#include "engine/objects/Known.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Rectangle.h"

namespace VSafeAreaHelper {

static const Known<SafeAreaContainer> known("SafeAreaContainer");

void SafeAreaContainer::OnEnable() {
    Screen::changed.Add(this, &SafeAreaContainer::SetDirty);
    SetDirty();
}

void SafeAreaContainer::OnDisable() {
    Screen::changed.Remove(this, &SafeAreaContainer::SetDirty);
}

void SafeAreaContainer::SetDirty() {
    if (!isOn()) return;
    UpdateAnchors();
    Layout::Changed(object());
}

SafeAreaOffsets SafeAreaContainer::offsets() {
    SafeAreaOffsets area;
    if (auto* canvas = object().GetAbove<Canvas>())
        area = Utils::GetScaledSafeAreaOffsets(object(), canvas->root());
    auto margin = [](float least, bool follows, float covered) {
        return follows ? std::max(least, covered) : least;
    };
    return {margin(m_minLeftMargin, m_hasLeftSafeArea, area.left),
            margin(m_minBottomMargin, m_hasBottomSafeArea, area.bottom),
            margin(m_minRightMargin, m_hasRightSafeArea, area.right),
            margin(m_minTopMargin, m_hasTopSafeArea, area.top)};
}

void SafeAreaContainer::UpdateAnchors() {
    if (!object().GetAbove<Canvas>()) return;
    if (!m_content) {
        m_content = &CreateObject("Content", &object());
        // New content has no margins around it yet, so the container's present size counts wholly
        // as inner size.
        m_previousArea = {};
    }
    Rectangle& own = object().MakeRect();
    // Takes off the margins of the last pass, or the container would grow with each one: 140 wide
    // with 40 remembered is 100 inside, and new margins of 30 and 20 make it 150.
    Vector2 inner = own.size() - m_previousArea.Sum();
    SafeAreaOffsets area = offsets();
    // Equal anchors mean a fixed length on this axis; a stretched axis follows the parent and is
    // left alone.
    if (own.anchorMin().x == own.anchorMax().x) own.width(std::max(inner.x, 0.0f) + area.left + area.right);
    if (own.anchorMin().y == own.anchorMax().y) own.height(std::max(inner.y, 0.0f) + area.bottom + area.top);

    Rectangle& content = m_content->MakeRect();
    content.anchorMin({0, 0});
    content.anchorMax({1, 1});
    content.offsetMin(area.min());
    // Negative because this corner is moved inwards from the upper right.
    content.offsetMax(-area.max());
    m_previousArea = area;
}

}  // namespace VSafeAreaHelper
