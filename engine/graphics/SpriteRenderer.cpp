/*
 * Draws one sprite with the object's matrix, in the colour and mode set on the component. Draw
 * fills a mesh in the object's own coordinates through SpriteMesh and hands it to the painter, in
 * two passes where the sprite's parts are drawn one by one. Without a sprite nothing is drawn and
 * the bounds stay empty.
 */
#include "engine/graphics/SpriteRenderer.h"

#include "engine/graphics/SpriteMesh.h"
#include "engine/objects/Known.h"

static const Known<SpriteRenderer> known("SpriteRenderer");

// Needs a sprite; both callers check first. Outside the simple mode the pivot divides m_size: a
// middle pivot and 4 by 2 give (-2, -1) to (2, 1).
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
    // All four corners are needed, since in a turned object any of them may be outermost.
    for (Vector2 corner : {own.min, Vector2{own.min.x, own.max.y}, own.max, Vector2{own.max.x, own.min.y}})
        box.Add(toWorld.Point(corner));
    return box;
}

void SpriteRenderer::Draw(Painter& painter) {
    if (!m_sprite || m_color.a <= 0) return;
    Paint paint = PaintWith(&m_sprite->texture());
    // A translucent colour lets the background through even solid parts, and a material of its own
    // rules out hiding too.
    bool mayHide = m_color.a >= 1 && !material();
    static Mesh mesh;
    auto draw = [&](bool hides) {
        paint.hides = mayHide && hides;
        painter.Draw(mesh, paint, object().toWorld());
        mesh.Clear();
    };
    mesh.Clear();
    float unit = 1 / m_sprite->pixelsPerUnit();
    if (m_mode == Mode::Sliced) {
        SpriteMesh::AddSliced(mesh, *m_sprite, OwnBox(), unit, m_color);
        draw(m_sprite->isSolid());
    } else if (m_mode == Mode::Tiled && m_sprite->texture().repeats()) {
        SpriteMesh::AddTiled(mesh, *m_sprite, OwnBox(), unit, m_color);
        draw(m_sprite->isSolid());
    } else {
        // Hiding parts go first, so that the translucent ones are handed over after them.
        for (bool hides : {true, false}) {
            for (auto& part : m_sprite->parts()) {
                if (part.hides != hides) continue;
                if (m_mode == Mode::Tiled)
                    SpriteMesh::AddTiled(mesh, *m_sprite, OwnBox(), unit, m_color, &part.box);
                else
                    SpriteMesh::AddPart(mesh, *m_sprite, part.box, m_color);
            }
            draw(hides);
        }
    }
}
