#pragma once

#include <span>
#include <vector>

#include "engine/base/Vector.h"

/// Work on closed outlines that do not cross themselves, hollow ones included, in either direction.
class Outline {
public:
    /// Above zero for a counter-clockwise outline.
    static float Area(std::span<const Vector2> points);
    static bool Contains(std::span<const Vector2> points, Vector2 point);

    /// Leaves out points that lie closer than `least` to the one before.
    static std::vector<Vector2> Thinned(std::span<const Vector2> points, float least);

    /// Counter-clockwise triangles that fill the outline: three indices of points each.
    static std::vector<int> Triangles(std::span<const Vector2> points);
    /// Counter-clockwise convex pieces that fill it, with few corners each. Crossings are cut apart first.
    static std::vector<std::vector<Vector2>> ConvexPieces(std::span<const Vector2> points, size_t corners);
};
