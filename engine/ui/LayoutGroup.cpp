/*
 * Marks its object for layout when a setting, its rectangle or its children change, and gives
 * derived groups the tools for their passes: who takes part, how much room there is, and how to
 * put one child along one axis.
 */
#include "engine/ui/LayoutGroup.h"

#include <algorithm>

#include "engine/ui/Layout.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/Rectangle.h"

void LayoutGroup::padding(Sides value) {
    if (m_padding == value) return;
    m_padding = value;
    Changed();
}

void LayoutGroup::alignment(Alignment value) {
    if (m_alignment == value) return;
    m_alignment = value;
    Changed();
}

void LayoutGroup::OnEnable() {
    Changed();
}

void LayoutGroup::OnRectChanged() {
    // Layout itself resizes groups; marking them then would make each layout ask for another one.
    if (!Layout::isRunning()) Changed();
}

void LayoutGroup::OnChildrenChanged() {
    Changed();
}

void LayoutGroup::Changed() {
    if (isOn()) Layout::Changed(object());
}

const std::vector<Rectangle*>& LayoutGroup::Children() const {
    // One list for all groups, so a call on another group overwrites it too.
    static std::vector<Rectangle*> children;
    children.clear();
    for (Object* child : object().children()) {
        if (!child->isAlive() || !child->active() || !child->rect()) continue;
        auto* element = child->Get<LayoutElement>();
        if (!element || !element->isIgnored()) children.push_back(child->rect());
    }
    return children;
}

Vector2 LayoutGroup::Room() const {
    Vector2 room = object().rect()->size() - m_padding.Sum();
    return {std::max(room.x, 0.0f), std::max(room.y, 0.0f)};
}

void LayoutGroup::Place(Rectangle& child, int axis, float position, float size) const {
    Vector2 min = child.anchorMin(), max = child.anchorMax();
    Vector2 delta = child.sizeDelta(), place = child.anchoredPosition();
    Vector2 pivot = child.pivot();
    // Both anchors go to the same edge, so `sizeDelta` is the size itself and the position is that
    // of the pivot. With padding 10, position 20, size 40 and pivot 0.5 it is 50 from the left, or
    // -50 from the top, as y points up.
    if (axis == 0) {
        min.x = max.x = 0;
        delta.x = size;
        place.x = m_padding.left + position + size * pivot.x;
    } else {
        min.y = max.y = 1;
        delta.y = size;
        place.y = -(m_padding.top + position + size * (1 - pivot.y));
    }
    child.anchorMin(min);
    child.anchorMax(max);
    child.sizeDelta(delta);
    child.anchoredPosition(place);
}
