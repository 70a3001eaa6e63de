#pragma once

#include "engine/base/Vector.h"
#include "engine/objects/Description.h"

/// Distances from the four sides of a rectangle, inwards. In content one number for all
/// of them, [sides, lower and upper], or [left, bottom, right, top].
struct Sides {
    float left = 0, bottom = 0, right = 0, top = 0;

    constexpr bool operator==(const Sides&) const = default;
    constexpr Vector2 min() const { return {left, bottom}; }
    constexpr Vector2 max() const { return {right, top}; }
    constexpr Vector2 Sum() const { return min() + max(); }
    constexpr Box Inside(const Box& box) const { return {box.min + min(), box.max - max()}; }
};

template <>
const ValueType& TypeOf<Sides>();
