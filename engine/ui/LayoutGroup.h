#pragma once

#include <span>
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

    void OnEnable() override;
    void OnDisable() override;
    void OnRectChanged() override;

    static void Describe(auto& group) {
        group("padding", &LayoutGroup::padding, &LayoutGroup::padding);
        group("alignment", &LayoutGroup::alignment, &LayoutGroup::alignment);
    }

protected:
    void Changed();
    /// The active children that take part, in their order.
    std::vector<Rectangle*> Children() const;
    /// Puts a child between these lengths from the lower or left edge.
    static void Place(Rectangle& child, int axis, float position, float size);

private:
    Sides m_padding;
    Alignment m_alignment = Alignment::UpperLeft;
};
