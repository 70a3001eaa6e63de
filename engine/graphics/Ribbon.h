#pragma once

#include <span>

#include "engine/graphics/Mesh.h"

class Sprite;

/// A point of a ribbon's middle line.
struct RibbonPoint {
    Vector2 place;
    float width;
    Color color;
    float along;  ///< Share of the picture's length that lies before it.
};

/// Lays a picture along a line; without one the ribbon is plain.
void AddRibbon(Mesh& mesh, std::span<const RibbonPoint> points, const Sprite* sprite);
