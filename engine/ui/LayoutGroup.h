#pragma once

#include <vector>

#include "engine/objects/Component.h"
#include "engine/ui/Alignment.h"
#include "engine/ui/LayoutValues.h"
#include "engine/ui/Sides.h"

class Rectangle;

/// Base of all components that place the children of their object.
class LayoutGroup : public Component, public LayoutValues, public LayoutSetter {
public:
    Sides padding() const { return m_padding; }
    void padding(Sides value);
    /// Where the children go when they don't fill the room.
    Alignment alignment() const { return m_alignment; }
    void alignment(Alignment value);

    bool setsItself() const override { return false; }

    void OnEnable() override;
    void OnRectChanged() override;
    void OnChildrenChanged() override;

    static void Describe(auto& group) {
        group("padding", &LayoutGroup::padding, &LayoutGroup::padding);
        group("alignment", &LayoutGroup::alignment, &LayoutGroup::alignment);
    }

protected:
    /// To be called when a setting is another one.
    void Changed();
    /// The active children that take part, in their order. Good until the next call.
    const std::vector<Rectangle*>& Children() const;
    /// Size of the room within the padding.
    Vector2 Room() const;
    /// Gives a child its place along an axis: 0 from the left, 1 from the top, both within the padding.
    void Place(Rectangle& child, int axis, float position, float size) const;

private:
    Sides m_padding;
    Alignment m_alignment = Alignment::UpperLeft;
};
