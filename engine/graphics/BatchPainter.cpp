/*
 * Collects corners, triangles and batches from `Draw` until `Finish` hands them all to the driver
 * and empties the lists. A draw joins the batch before it if texture and material allow. Under a
 * clip, `Draw` drops what lies outside the box, passes on what lies wholly inside, and leaves the
 * rest to `DrawClipped`. `Begin` ends clipping and fading, so both have to be set after it.
 */
#include "engine/graphics/BatchPainter.h"

#include <array>

#include "engine/graphics/Material.h"

namespace {

/// Premultiplied, red in the lowest byte.
uint32_t Packed(const Color& color, bool adds) {
    // Adding 0.5 rounds to the nearest: red 1 at alpha 0.5 gives 127.5 + 0.5 = 128, in the red
    // byte and the alpha byte alike. When it adds, alpha is 0 instead, which in premultiplied
    // blending leaves what lies behind at full strength.
    auto byte = [](float value) { return static_cast<uint32_t>(Clamp01(value) * 255 + 0.5f); };
    uint32_t alpha = adds ? 0 : byte(color.a);
    return byte(color.r * color.a) | byte(color.g * color.a) << 8 | byte(color.b * color.a) << 16 |
           alpha << 24;
}

bool LookAlike(const Material* a, const Material* b) {
    return a == b || (a && b && a->LooksLike(*b));
}

Corner Between(const Corner& a, const Corner& b, float t) {
    return {Lerp(a.place, b.place, t), Lerp(a.texture, b.texture, t), Lerp(a.color, b.color, t),
            Lerp(a.extra, b.extra, t)};
}

/// A triangle that loses a piece at each side of a box.
struct Polygon {
    // Eight are enough: a cut adds at most one corner to a convex shape, so four cuts make at most
    // 3 + 4 = 7.
    std::array<Corner, 8> corners;
    size_t count = 0;

    /// Keeps what has a positive distance.
    template <class F>
    void Cut(F distance) {
        Polygon rest;
        for (size_t i = 0; i < count; ++i) {
            const Corner& from = corners[i];
            const Corner& to = corners[(i + 1) % count];
            float start = distance(from.place), end = distance(to.place);
            // A corner on the edge itself, at distance 0, counts as inside.
            if (start >= 0) rest.corners[rest.count++] = from;
            // The side changes along this edge, so a new corner goes where the distance is 0: from
            // 1 to -3 that is 1 / (1 + 3) = 0.25 of the way. One end is negative and the other
            // isn't, so the divisor can't be 0.
            if ((start >= 0) != (end >= 0))
                rest.corners[rest.count++] = Between(from, to, start / (start - end));
        }
        *this = rest;
    }
};

}  // namespace

void BatchPainter::Begin(const Camera* camera, const Matrix& toPicture) {
    m_camera = camera;
    m_toPicture = toPicture;
    m_isClipping = false;
    m_fade = 1;
}

void BatchPainter::Finish() {
    Gpu::Draw(m_vertices, m_triangles, m_batches);
    m_calls += static_cast<int>(m_batches.size());
    m_cornersDrawn += static_cast<int>(m_vertices.size());
    m_vertices.clear();
    m_triangles.clear();
    m_batches.clear();
}

void BatchPainter::Clip(const Box* box, const Matrix& axes) {
    m_isClipping = box != nullptr;
    if (!box) return;
    m_clip = *box;
    m_clipAxes = axes;
    // Turned round once here, as every clipped `Draw` needs it to bring corners into the box's own
    // axes.
    m_toClip = axes.Inverse();
}

void BatchPainter::BeginBatch(const Paint& paint) {
    // Tint or fade below 1 lets the background through, so such a draw no longer counts as hiding
    // and may join the batch before it.
    bool hides = paint.hides && paint.tint.a >= 1 && m_fade >= 1;
    // What hides goes out front to back, so it can't join what lies behind.
    if (!hides && !m_batches.empty() && !m_batches.back().hides &&
        m_batches.back().texture == paint.texture && LookAlike(m_batches.back().material, paint.material))
        return;
    // The count starts at 0; whoever called adds to the last batch as it appends triangles, so
    // both must happen before another batch begins.
    m_batches.push_back({paint.texture, paint.material, hides, static_cast<uint32_t>(m_triangles.size()), 0});
}

void BatchPainter::Add(const Corner& corner, const Matrix& toPicture, const Paint& paint) {
    Color color = corner.color * paint.tint;
    // Fading alpha is enough to dim the colours as well, because `Packed` multiplies them by it
    // afterwards.
    color.a *= m_fade;
    m_vertices.push_back(
        {toPicture.Point(corner.place), corner.texture, Packed(color, paint.adds), corner.extra});
}

void BatchPainter::Draw(std::span<const Corner> corners, std::span<const uint16_t> triangles,
                        const Paint& paint, const Matrix& place) {
    if (triangles.empty()) return;
    if (m_isClipping) {
        Matrix toBox = m_toClip * place;
        Box box;
        for (auto& corner : corners) box.Add(toBox.Point(corner.place));
        if (!box.Overlaps(m_clip)) return;
        // With both ends of the bounding box inside, no corner can lie outside, and the cutting is
        // spared.
        if (!m_clip.Contains(box.min) || !m_clip.Contains(box.max))
            return DrawClipped(corners, triangles, paint, toBox);
    }
    BeginBatch(paint);
    auto first = static_cast<uint32_t>(m_vertices.size());
    Matrix toPicture = m_toPicture * place;
    for (auto& corner : corners) Add(corner, toPicture, paint);
    // Triangles count from the mesh's own first corner. If 4 corners were there before, 0, 1, 2
    // become 4, 5, 6.
    for (uint32_t corner : triangles) m_triangles.push_back(first + corner);
    m_batches.back().count += static_cast<uint32_t>(triangles.size());
}

void BatchPainter::DrawClipped(std::span<const Corner> corners, std::span<const uint16_t> triangles,
                               const Paint& paint, const Matrix& toBox) {
    BeginBatch(paint);
    // The corners are moved into the box's axes before they are cut, so the way to the picture
    // starts from there and no longer from `place`.
    Matrix toPicture = m_toPicture * m_clipAxes;
    for (size_t i = 0; i + 2 < triangles.size(); i += 3) {
        Polygon polygon;
        for (polygon.count = 0; polygon.count < 3; ++polygon.count) {
            Corner& corner = polygon.corners[polygon.count] = corners[triangles[i + polygon.count]];
            corner.place = toBox.Point(corner.place);
        }
        // Left, right, bottom and top in turn; each distance is positive on the inner side.
        polygon.Cut([this](Vector2 place) { return place.x - m_clip.min.x; });
        polygon.Cut([this](Vector2 place) { return m_clip.max.x - place.x; });
        polygon.Cut([this](Vector2 place) { return place.y - m_clip.min.y; });
        polygon.Cut([this](Vector2 place) { return m_clip.max.y - place.y; });
        if (polygon.count < 3) continue;
        auto first = static_cast<uint32_t>(m_vertices.size());
        for (size_t corner = 0; corner < polygon.count; ++corner)
            Add(polygon.corners[corner], toPicture, paint);
        // A fan round the first corner, which works because a cut triangle stays convex: five
        // corners give 0 1 2, 0 2 3 and 0 3 4.
        for (uint32_t corner = 2; corner < polygon.count; ++corner) {
            m_triangles.insert(m_triangles.end(), {first, first + corner - 1, first + corner});
            m_batches.back().count += 3;
        }
    }
}
