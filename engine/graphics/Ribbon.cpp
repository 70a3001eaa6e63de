/*
 * Turns a line of points into a strip of quads, two corners to a point, and appends it to a mesh;
 * fewer than two points add nothing.
 */
#include "engine/graphics/Ribbon.h"

#include "engine/graphics/Sprite.h"

void AddRibbon(Mesh& mesh, std::span<const RibbonPoint> points, const Sprite* sprite) {
    if (points.size() < 2) return;
    Box texture = sprite ? sprite->onTexture() : Box{{0, 0}, {1, 1}};
    for (size_t i = 0; i < points.size(); ++i) {
        const RibbonPoint& point = points[i];
        Vector2 in = i > 0 ? (point.place - points[i - 1].place).Normalized() : Vector2{};
        Vector2 out = i + 1 < points.size() ? (points[i + 1].place - point.place).Normalized() : Vector2{};
        // At the ends one direction is zero, so the other decides alone.
        Vector2 side = (in + out).Normalized().Left() * (point.width / 2);
        float x = Lerp(texture.min.x, texture.max.x, point.along);
        mesh.corners.push_back({point.place - side, {x, texture.min.y}, point.color, {}});
        mesh.corners.push_back({point.place + side, {x, texture.max.y}, point.color, {}});
        if (i == 0) continue;
        auto last = static_cast<uint16_t>(mesh.corners.size() - 1);
        // Counted back from the newest corner, so the mesh may already hold others: with `last` 3
        // this gives 0, 1, 3 and 3, 2, 0.
        for (int back : {3, 2, 0, 0, 1, 3}) mesh.triangles.push_back(static_cast<uint16_t>(last - back));
    }
}
