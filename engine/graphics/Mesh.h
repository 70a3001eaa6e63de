#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Vector.h"

/// A corner of a shape.
struct Corner {
    Vector2 place;
    Vector2 texture;  ///< From 0 to 1, from the texture's lower left corner.
    Color color;
    Vector2 extra;  ///< For the shader.
};

/// A shape made of triangles, three numbers of corners to each.
struct Mesh {
    std::vector<Corner> corners;
    std::vector<uint16_t> triangles;

    bool isEmpty() const { return triangles.empty(); }
    /// Keeps its memory.
    void Clear();
    /// `texture` has its min at the lower left corner of the picture.
    void AddQuad(const Box& box, const Box& texture, const Color& color);
    /// Makes two triangles of the last four corners, given around the shape.
    void CloseQuad();
};
