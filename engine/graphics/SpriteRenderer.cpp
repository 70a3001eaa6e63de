#include "engine/graphics/SpriteRenderer.h"

#include <array>

#include "engine/graphics/SpriteMesh.h"
#include "engine/objects/Known.h"

static const Known<SpriteRenderer> known("SpriteRenderer");

Box SpriteRenderer::OwnBox() const {
    if (m_mode == Mode::Simple) return {m_sprite->corners()[0], m_sprite->corners()[2]};
    Vector2 low = -m_sprite->pivot() * m_size;
    return {low, low + m_size};
}

Box SpriteRenderer::bounds() const {
    Box box;
    if (!m_sprite) return box;
    Box own = OwnBox();
    auto& toWorld = object().toWorld();
    for (Vector2 corner : {own.min, Vector2{own.min.x, own.max.y}, own.max, Vector2{own.max.x, own.min.y}})
        box.Add(toWorld.Point(corner));
    return box;
}

void SpriteRenderer::Draw(Painter& painter) {
    if (!m_sprite || m_color.a <= 0) return;
    Paint paint = PaintWith(&m_sprite->texture());
    if (m_mode == Mode::Simple) {
        std::array<Corner, 4> corners;
        for (size_t i = 0; i < 4; ++i)
            corners[i] = {m_sprite->corners()[i], m_sprite->textureCorners()[i], m_color, {}};
        static constexpr std::array<uint16_t, 6> triangles = {0, 1, 2, 2, 3, 0};
        painter.Draw(corners, triangles, paint, object().toWorld());
        return;
    }
    static Mesh mesh;
    mesh.Clear();
    float unit = 1 / m_sprite->pixelsPerUnit();
    if (m_mode == Mode::Sliced)
        SpriteMesh::AddSliced(mesh, *m_sprite, OwnBox(), unit, m_color);
    else
        SpriteMesh::AddTiled(mesh, *m_sprite, OwnBox(), unit, m_color);
    painter.Draw(mesh, paint, object().toWorld());
}
