#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Vector.h"

/// The shape of a graphic: corners in its object's own coordinates, three to a triangle.
struct GraphicMesh {
    struct Corner {
        Vector2 place;
        Vector2 texture;  // 0 to 1, from the texture's upper left
        Color color;
    };

    std::vector<Corner> corners;
    std::vector<uint16_t> triangles;

    bool isEmpty() const { return triangles.empty(); }
    void Clear();
    /// `texture` has its min at the lower left corner of the picture.
    void AddQuad(const Box& box, const Box& texture, const Color& color);
    /// From the last four corners, given around the shape.
    void CloseQuad();
};
