#pragma once

#include "engine/base/Vector.h"

/// Nine places in a rectangle.
enum class Alignment {
    UpperLeft,
    UpperCenter,
    UpperRight,
    MiddleLeft,
    MiddleCenter,
    MiddleRight,
    LowerLeft,
    LowerCenter,
    LowerRight,
};

/// The place as a point of the unit square, y upwards.
constexpr Vector2 PointOf(Alignment alignment) {
    int index = static_cast<int>(alignment);
    return {static_cast<float>(index % 3) * 0.5f, 1 - static_cast<float>(index / 3) * 0.5f};
}
