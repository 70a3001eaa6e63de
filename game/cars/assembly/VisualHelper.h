#pragma once

#include "engine/base/Vector.h"
#include "engine/ui/Alignment.h"

class Car;
class Rectangle;

/// Boxes around what is seen, and machines fitted into them.
class VisualHelper {
public:
    /// Around all that is drawn of a machine but its particles, in the world.
    static Box FindCommonRect(const Car& car);
    /// Makes a machine as large as fits into the rectangle. One without size changes nothing.
    static void ScaleCarToFitSize(Car& car, const Rectangle& rect, bool flipped,
                                  Alignment anchor = Alignment::MiddleCenter);
    /// From the middle of a rectangle to the anchor, as parts of its size.
    static Vector2 AnchorToOffset(Alignment anchor);

    // Boxes of interface objects in the world
    static Box CalculateBounds(const Rectangle& rect);
    static Box CalculateBoundsWithChildren(const Rectangle& rect, bool onlyActive = false);
    /// Without the rectangle itself; at the origin when it has no children.
    static Box CalculateChildrenBounds(const Rectangle& rect, bool onlyActive = false);
};
