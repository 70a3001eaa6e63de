#pragma once

#include "engine/base/Vector.h"

/// The four corners of a rectangle that may be turned or leaned.
struct Corners {
    Vector2 a, b, c, d;

    constexpr explicit Corners(const Box& box)
        : a(box.min), b{box.max.x, box.min.y}, c(box.max), d{box.min.x, box.max.y} {}
    constexpr Corners(Vector2 a, Vector2 b, Vector2 c, Vector2 d) : a(a), b(b), c(c), d(d) {}

    constexpr Corners Transform(const Matrix& by) const {
        return {by.Point(a), by.Point(b), by.Point(c), by.Point(d)};
    }
    /// The smallest upright box around them.
    constexpr Box aabb() const {
        Box box;
        for (Vector2 corner : {a, b, c, d}) box.Add(corner);
        return box;
    }
};
