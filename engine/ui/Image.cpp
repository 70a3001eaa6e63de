/*
 * Turns a sprite into a mesh, whole, sliced, tiled or partly filled, and draws large pictures in
 * separate parts. The setters mark the shape as stale when a value really changes; Build then
 * picks one way of making it from the type, and Draw works on the finished mesh. A cover replaces
 * the own sprite in shape and texture alike, but not in nativeSize.
 */
#include "engine/ui/Image.h"

#include <algorithm>
#include <array>

#include "engine/graphics/Painter.h"
#include "engine/graphics/SpriteMesh.h"
#include "engine/objects/Known.h"
#include "engine/ui/Rectangle.h"

namespace {

/// Canvas units to a picture unit.
float UnitOf(const Sprite& sprite) {
    return 100 / sprite.pixelsPerUnit();
}

/// A shape with up to six corners: a rectangle that was cut twice.
struct Piece {
    // A cut through a convex shape adds at most one corner, so two cuts of a rectangle stay within
    // this room.
    std::array<Vector2, 8> corners;
    size_t count = 0;

    explicit Piece(const Box& box)
        : corners{box.min, Vector2{box.min.x, box.max.y}, box.max, Vector2{box.max.x, box.min.y}}, count(4) {}

    /// Keeps what lies to the left of a direction.
    void Cut(Vector2 from, Vector2 direction) {
        Piece whole = *this;
        count = 0;
        for (size_t i = 0; i < whole.count; ++i) {
            Vector2 a = whole.corners[i], b = whole.corners[(i + 1) % whole.count];
            // The sign tells the side and the size the distance from the line: with 3 at a and -1
            // at b, the new corner lies 3 / 4 of the way to b. A corner exactly on the line is
            // kept once and starts no crossing, so it is not doubled.
            float start = Cross(direction, a - from), end = Cross(direction, b - from);
            if (start >= 0) corners[count++] = a;
            if ((start > 0 && end < 0) || (start < 0 && end > 0))
                corners[count++] = Lerp(a, b, start / (start - end));
        }
    }
};

}  // namespace

void Image::sprite(Ref<Sprite> value) {
    if (m_sprite.SameAs(value)) return;
    m_sprite = value;
    ShapeChanged();
}

void Image::cover(Ref<Sprite> value) {
    if (m_cover.SameAs(value)) return;
    m_cover = value;
    ShapeChanged();
}

void Image::type(Type value) {
    if (m_type == value) return;
    m_type = value;
    ShapeChanged();
}

void Image::fill(Fill value) {
    if (m_fill == value) return;
    m_fill = value;
    ShapeChanged();
}

void Image::amount(float value) {
    // Clamped before the comparison, so 1.5 on an image that is already full changes nothing.
    value = Clamp01(value);
    if (m_amount == value) return;
    m_amount = value;
    ShapeChanged();
}

void Image::startAngle(float value) {
    if (m_startAngle == value) return;
    m_startAngle = value;
    ShapeChanged();
}

void Image::keepsAspect(bool value) {
    if (m_keepsAspect == value) return;
    m_keepsAspect = value;
    ShapeChanged();
}

void Image::fillsCenter(bool value) {
    if (m_fillsCenter == value) return;
    m_fillsCenter = value;
    ShapeChanged();
}

Vector2 Image::nativeSize() const {
    return m_sprite ? m_sprite->size() * UnitOf(*m_sprite) : Vector2{};
}

void Image::SetNativeSize() {
    if (m_sprite) object().MakeRect().size(nativeSize());
}

Texture* Image::texture() const {
    Sprite* sprite = Shown();
    return sprite ? &sprite->texture() : nullptr;
}

void Image::Draw(Painter& painter, const Matrix& place) {
    constexpr float large = 250 * 250;
    const Vector2 size = object().rect() ? object().rect()->size() : Vector2();
    // Without a rectangle the size is zero, so that case takes the plain way too. An own material
    // also does, since the draws below pass none.
    if (size.x * size.y < large || material()) return Graphic::Draw(painter, place);

    const Sprite* sprite = Shown();
    const Mesh& shape = mesh();
    const bool isOpaque = std::ranges::all_of(shape.corners, [](auto& one) { return one.color.a >= 1; });
    if (!sprite || sprite->isSolid())
        return painter.Draw(shape, {.texture = texture(), .tint = tint(), .hides = isOpaque}, place);

    // Turned, its parts would leave cracks between them.
    const bool isUpright = place.xAxis.y == 0 && place.yAxis.x == 0 && SpriteMesh::IsUpright(shape);
    if (!isUpright || sprite->texture().repeats()) return Graphic::Draw(painter, place);
    // One mesh serves both passes and all images, so it is cleared before each filling.
    static Mesh parts;
    for (bool hides : {true, false}) {
        parts.Clear();
        SpriteMesh::AddShownParts(parts, *sprite, shape, hides);
        painter.Draw(parts, {.texture = texture(), .tint = tint(), .hides = hides && isOpaque}, place);
    }
}

void Image::Build(Mesh& mesh) {
    Sprite* sprite = Shown();
    if (!sprite) return Graphic::Build(mesh);
    Rectangle& rect = *object().rect();
    Box box = rect.box();
    Vector2 room = box.Size();
    if (room.x <= 0 || room.y <= 0) return;

    bool isSliced = m_type == Type::Sliced || (m_type == Type::Natural && sprite->hasBorder());
    if (isSliced) return SpriteMesh::AddSliced(mesh, *sprite, box, UnitOf(*sprite), color(), m_fillsCenter);
    if (m_type == Type::Tiled) return SpriteMesh::AddTiled(mesh, *sprite, box, UnitOf(*sprite), color());

    // Reached only by simple and filled pictures, as the sliced and tiled ones have returned. A 50
    // by 50 picture in a room of 200 by 100 has ratios 4 and 2 and becomes 100 by 100; a pivot of
    // 0.5 then moves it 50 to the right.
    if (m_keepsAspect) {
        Vector2 ratio = room / sprite->size();
        Vector2 size = sprite->size() * std::min(ratio.x, ratio.y);
        box.min += (room - size) * rect.pivot();
        box.max = box.min + size;
    }
    if (m_type == Type::Filled && m_amount < 1) return BuildFilled(mesh, *sprite, box);
    // The drawn part is given in picture units and may be smaller than the picture, so it is
    // scaled into the box.
    Vector2 scale = box.Size() / sprite->size();
    const Box& drawn = sprite->drawn();
    mesh.AddQuad({box.min + drawn.min * scale, box.min + drawn.max * scale}, sprite->onTexture(), color());
}

void Image::BuildFilled(Mesh& mesh, const Sprite& sprite, const Box& box) const {
    if (m_amount <= 0) return;
    Vector2 scale = box.Size() / sprite.size();
    const Box& drawn = sprite.drawn();
    // The cuts below are measured on the whole box, not on this drawn part, so that half an amount
    // means half the picture, empty edges included.
    Box shown = {box.min + drawn.min * scale, box.min + drawn.max * scale};
    auto add = [&](const Piece& piece) {
        if (piece.count < 3) return;
        auto first = static_cast<uint16_t>(mesh.corners.size());
        for (size_t i = 0; i < piece.count; ++i) {
            Vector2 place = piece.corners[i];
            mesh.corners.push_back({place, sprite.ToTexture((place - box.min) / scale), color(), {}});
        }
        // A fan around the first corner, which needs a convex piece: five corners give 0 1 2, 0 2
        // 3 and 0 3 4.
        for (uint16_t i = 2; i < piece.count; ++i)
            for (int corner : {0, i - 1, static_cast<int>(i)})
                mesh.triangles.push_back(static_cast<uint16_t>(first + corner));
    };

    if (m_fill == Fill::Clockwise || m_fill == Fill::CounterClockwise) {
        float sweep = m_amount * 360;
        // Always seen as clockwise, in pieces that stay convex.
        float start = m_fill == Fill::Clockwise ? m_startAngle : m_startAngle - sweep;
        // Two cuts can leave only a wedge narrower than half a turn, so 216 degrees become 0 to
        // 90, 90 to 180 and 180 to 216.
        for (float done = 0; done < sweep; done += 90) {
            float end = std::min(done + 90, sweep);
            Piece piece(shown);
            // Taking the angle from 90 turns clockwise from the top into counterclockwise from the
            // right. The first cut drops what lies before the piece, the second what lies after
            // it.
            piece.Cut(box.Center(), -Vector2::FromAngle(90 - start - done));
            piece.Cut(box.Center(), Vector2::FromAngle(90 - start - end));
            add(piece);
        }
        return;
    }
    Vector2 part = box.Size() * m_amount;
    Piece piece(shown);
    switch (m_fill) {
        case Fill::FromLeft:
            // Left of an upward line is the smaller x: a box from 0 to 200 with amount 0.25 keeps
            // x up to 50. The 0 has no effect, since the line runs along that axis.
            piece.Cut({box.min.x + part.x, 0}, {0, 1});
            break;
        case Fill::FromRight:
            piece.Cut({box.max.x - part.x, 0}, {0, -1});
            break;
        case Fill::FromBottom:
            piece.Cut({0, box.min.y + part.y}, {-1, 0});
            break;
        default:
            piece.Cut({0, box.max.y - part.y}, {1, 0});
            break;
    }
    add(piece);
}

static const Known<Image> known("Image");
