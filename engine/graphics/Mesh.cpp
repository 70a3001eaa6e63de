/*
 * Builds quads from corners and the triangle indices that join them.
 */
#include "engine/graphics/Mesh.h"

void Mesh::Clear() {
    corners.clear();
    triangles.clear();
}

void Mesh::AddQuad(const Box& box, const Box& texture, const Color& color) {
    corners.push_back({box.min, texture.min, color, {}});
    corners.push_back({{box.min.x, box.max.y}, {texture.min.x, texture.max.y}, color, {}});
    corners.push_back({box.max, texture.max, color, {}});
    corners.push_back({{box.max.x, box.min.y}, {texture.max.x, texture.min.y}, color, {}});
    CloseQuad();
}

void Mesh::CloseQuad() {
    // Needs at least four corners. With eight, first is 4 and the triangles are 4, 5, 6 and 6, 7,
    // 4.
    auto first = static_cast<uint16_t>(corners.size() - 4);
    for (int corner : {0, 1, 2, 2, 3, 0}) triangles.push_back(static_cast<uint16_t>(first + corner));
}
