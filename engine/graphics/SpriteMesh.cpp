/*
 * Builds the quads for pictures that are shown plainly, sliced into nine fields or tiled, and
 * splits finished shapes into what hides the background and what doesn't. Positions are worked out
 * in picture units, scaled to the target and paired with texture coordinates. The functions only
 * append to the mesh they are given, so clearing it is up to the caller. AddShownParts relies on
 * the quad layout that IsUpright checks.
 */
#include "engine/graphics/SpriteMesh.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/graphics/Sprite.h"

namespace {

/// Four lines along one axis: where they stand and where they lie on the texture.
struct Lines {
    std::array<float, 4> place;
    std::array<float, 4> texture;
};

// With borders of 30 on both sides, a unit of 1 and a length of 120, a box from 0 to 100 gets
// lines at 0, 30, 70 and 100, and the texture is cut at a quarter and three quarters. A box only
// 30 wide halves the borders: 0, 15, 15, 30. The texture cuts stay where they are, so narrow
// borders are squeezed rather than cropped.
Lines LinesAlong(float from, float to, float low, float high, float length, float unit, float textureFrom,
                 float textureTo) {
    float borders = (low + high) * unit;
    float shrink = borders > to - from && borders > 0 ? (to - from) / borders : 1;
    float perUnit = (textureTo - textureFrom) / length;
    return {{from, from + low * unit * shrink, to - high * unit * shrink, to},
            {textureFrom, textureFrom + low * perUnit, textureTo - high * perUnit, textureTo}};
}

// More tiles than this can't be meant.
constexpr float mostTiles = 100;

}  // namespace

void SpriteMesh::AddPart(Mesh& mesh, const Sprite& sprite, const Box& part, const Color& color) {
    Vector2 pivot = sprite.pivot() * sprite.size();
    mesh.AddQuad({(part.min - pivot) / sprite.pixelsPerUnit(), (part.max - pivot) / sprite.pixelsPerUnit()},
                 {sprite.ToTexture(part.min), sprite.ToTexture(part.max)}, color);
}

void SpriteMesh::AddSliced(Mesh& mesh, const Sprite& sprite, const Box& box, float unit, const Color& color,
                           bool hasCenter) {
    Box texture = sprite.onTexture();
    const Box& border = sprite.border();
    Vector2 size = sprite.drawn().Size();
    Lines x = LinesAlong(box.min.x, box.max.x, border.min.x, border.max.x, size.x, unit, texture.min.x,
                         texture.max.x);
    Lines y = LinesAlong(box.min.y, box.max.y, border.min.y, border.max.y, size.y, unit, texture.min.y,
                         texture.max.y);
    for (size_t row = 0; row < 3; ++row)
        for (size_t column = 0; column < 3; ++column) {
            if (row == 1 && column == 1 && !hasCenter) continue;
            Box part = {{x.place[column], y.place[row]}, {x.place[column + 1], y.place[row + 1]}};
            // Fields without extent drop out here: borders of zero, or the middle when the borders
            // had to shrink.
            if (part.Size().x <= 0 || part.Size().y <= 0) continue;
            mesh.AddQuad(part,
                         {{x.texture[column], y.texture[row]}, {x.texture[column + 1], y.texture[row + 1]}},
                         color);
        }
}

void SpriteMesh::AddTiled(Mesh& mesh, const Sprite& sprite, const Box& box, float unit, const Color& color,
                          const Box* onlyPart) {
    // The box measured in picture units, then in tiles: 2.5 units at a unit of 0.01 are 250
    // picture units, or 2.5 tiles of 100.
    Vector2 tile = sprite.size(), room = box.Size() / unit, count = room / tile;
    // One quad is enough where the texture repeats by itself: its coordinates simply run on past
    // 1. The wish for a single part has no effect here.
    if (sprite.texture().repeats()) {
        Box texture = sprite.onTexture();
        return mesh.AddQuad(box, {texture.min, texture.min + texture.Size() * count}, color);
    }
    const Box& part = onlyPart ? *onlyPart : sprite.drawn();
    for (float y = 0; y < std::min(count.y, mostTiles); ++y)
        for (float x = 0; x < std::min(count.x, mostTiles); ++x) {
            Vector2 corner = Vector2{x, y} * tile;
            // In the example above the third tile starts at 200, so only 50 of its 100 units fit.
            // A part that begins at 60 within the tile is then skipped altogether.
            Vector2 end = {std::min(part.max.x, room.x - corner.x), std::min(part.max.y, room.y - corner.y)};
            if (end.x <= part.min.x || end.y <= part.min.y) continue;
            mesh.AddQuad({box.min + (corner + part.min) * unit, box.min + (corner + end) * unit},
                         {sprite.ToTexture(part.min), sprite.ToTexture(end)}, color);
        }
}

bool SpriteMesh::IsUpright(const Mesh& mesh) {
    // Each quad has four corners and six entries in the triangle list. An empty mesh passes.
    if (mesh.corners.size() * 6 != mesh.triangles.size() * 4) return false;
    for (size_t i = 0; i + 3 < mesh.corners.size(); i += 4) {
        const Corner* quad = &mesh.corners[i];
        // Place and texture must both grow from corner 0 to corner 2, so mirrored, turned or flat
        // quads fail. AddShownParts divides by the texture extent and would go wrong with them.
        for (Vector2 Corner::* side : {&Corner::place, &Corner::texture}) {
            const Vector2 min = quad[0].*side, max = quad[2].*side;
            if (min.x >= max.x || min.y >= max.y || quad[1].*side != Vector2{min.x, max.y} ||
                quad[3].*side != Vector2{max.x, min.y})
                return false;
        }
        if (std::any_of(quad, quad + 4, [quad](const Corner& one) { return one.color != quad->color; }))
            return false;
    }
    return true;
}

// Expects a shape that IsUpright accepts. Each quad is cut along the borders of the sprite's
// parts, and one call takes only the parts of one kind, so the full picture needs a call for each
// value of `hides`.
void SpriteMesh::AddShownParts(Mesh& mesh, const Sprite& sprite, const Mesh& shape, bool hides) {
    for (size_t i = 0; i + 3 < shape.corners.size(); i += 4) {
        const Corner &low = shape.corners[i], &high = shape.corners[i + 2];
        const Box whole = {low.texture, high.texture};
        // Exact at both ends, so that neighbours leave no crack.
        auto placeOf = [&](Vector2 texture) {
            // If the quad spans 0.2 to 0.6 on the texture and 0 to 8 in place, a part ending at
            // 0.3 has a share of a quarter and ends at 2.
            const Vector2 share = (texture - whole.min) / whole.Size();
            return Vector2{std::lerp(low.place.x, high.place.x, share.x),
                           std::lerp(low.place.y, high.place.y, share.y)};
        };
        for (const Sprite::Part& part : sprite.parts()) {
            if (part.hides != hides) continue;
            const Box shown = {whole.Nearest(sprite.ToTexture(part.box.min)),
                               whole.Nearest(sprite.ToTexture(part.box.max))};
            if (shown.Size().x > 0 && shown.Size().y > 0)
                mesh.AddQuad({placeOf(shown.min), placeOf(shown.max)}, shown, low.color);
        }
    }
}
