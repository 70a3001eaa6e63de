/*
 * Works out the wishes of a row or column from those of its children and divides the room among
 * them. Measure() stores the result for each axis in `m_wishes`, where the getters, and through
 * them an outer group, find it. Set() runs later, asks the children again and places them. Along
 * `m_axis` sizes add up; across it the largest counts.
 */
#include "engine/ui/LineLayout.h"

#include <algorithm>

#include "engine/objects/Known.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Rectangle.h"

namespace {

float Along(int axis, Vector2 vector) {
    return axis == 0 ? vector.x : vector.y;
}

}  // namespace

void LineLayout::spacing(float value) {
    if (m_spacing == value) return;
    m_spacing = value;
    Changed();
}

void LineLayout::expandsWidth(bool value) {
    if (m_expandsWidth == value) return;
    m_expandsWidth = value;
    Changed();
}

void LineLayout::expandsHeight(bool value) {
    if (m_expandsHeight == value) return;
    m_expandsHeight = value;
    Changed();
}

void LineLayout::isReversed(bool value) {
    if (m_isReversed == value) return;
    m_isReversed = value;
    Changed();
}

LineLayout::Wish LineLayout::WishOf(const Rectangle& child, int axis) const {
    bool expands = axis == 0 ? m_expandsWidth : m_expandsHeight;
    float min = Along(axis, Layout::MinSize(child.object()));
    float preferred = Along(axis, Layout::PreferredSize(child.object()));
    float flexible = Along(axis, Layout::FlexibleSize(child.object()));
    // A child without any opinion would otherwise get a minimum and preferred size of 0. When the
    // group expands that is what it gets, and it lives from its share of the rest, with a weight
    // of 1.
    if (min < 0 && preferred < 0 && flexible < 0 && !expands) min = preferred = Along(axis, child.size());
    min = std::max(min, 0.0f);
    return {min, std::max(preferred, min), std::max(flexible, expands ? 1.0f : 0.0f)};
}

void LineLayout::Measure(int axis) {
    Wish sum;
    auto& children = Children();
    for (Rectangle* child : children) {
        Wish wish = WishOf(*child, axis);
        if (axis == m_axis)
            sum = {sum.min + wish.min, sum.preferred + wish.preferred, sum.flexible + wish.flexible};
        else
            sum = {std::max(sum.min, wish.min), std::max(sum.preferred, wish.preferred),
                   std::max(sum.flexible, wish.flexible)};
    }
    float more = Along(axis, padding().Sum());
    // Without children, size() - 1 would wrap round to a huge number.
    if (axis == m_axis && !children.empty()) more += m_spacing * static_cast<float>(children.size() - 1);
    m_wishes[axis] = {sum.min + more, sum.preferred + more, sum.flexible};
}

void LineLayout::Set(int axis) {
    float room = Along(axis, Room());
    Vector2 point = PointOf(alignment());
    // Place() counts from the top, while the alignment's y counts from the bottom.
    float share = axis == 0 ? point.x : 1 - point.y;
    auto& children = Children();
    if (children.empty()) return;

    if (axis != m_axis) {
        for (Rectangle* child : children) {
            Wish wish = WishOf(*child, axis);
            // clamp() needs a minimum no larger than the preferred size, which WishOf() ensures.
            float size =
                wish.flexible > 0 ? std::max(room, wish.min) : std::clamp(room, wish.min, wish.preferred);
            Place(*child, axis, (room - size) * share, size);
        }
        return;
    }

    Wish sum;
    for (Rectangle* child : children) {
        Wish wish = WishOf(*child, axis);
        sum = {sum.min + wish.min, sum.preferred + wish.preferred, sum.flexible + wish.flexible};
    }
    room -= m_spacing * static_cast<float>(children.size() - 1);
    // Two children with minimum 50 and preferred size 100 in a room of 150: (150 - 100) / (200 -
    // 100) = 0.5, so each gets 75. With less room than the minimum it is 0 and they stick out.
    // Equal sums would divide by zero, hence the 1.
    float granted = sum.preferred > sum.min ? Clamp01((room - sum.min) / (sum.preferred - sum.min)) : 1;
    float rest = std::max(room - sum.preferred, 0.0f);
    // Flexible children use up the rest, which leaves nothing to align.
    float at = sum.flexible > 0 ? 0 : (room - Lerp(sum.min, sum.preferred, granted)) * share;
    for (size_t i = 0; i < children.size(); ++i) {
        Rectangle& child = *children[m_isReversed ? children.size() - 1 - i : i];
        Wish wish = WishOf(child, axis);
        float size = Lerp(wish.min, wish.preferred, granted);
        // A rest of 60 with weights 1 and 2 gives 20 and 40.
        if (sum.flexible > 0) size += rest * wish.flexible / sum.flexible;
        Place(child, axis, at, size);
        at += size + m_spacing;
    }
}

static const Known<RowLayout> row("RowLayout");
static const Known<ColumnLayout> column("ColumnLayout");
