/*
 * Turns a polygon's points, shifted by the offset, into one closed chain or into convex pieces,
 * whichever the given Shapes wants. The pieces are cut in the object's own coordinates and kept,
 * so a new offset or transform needs no new cut.
 */
#include "engine/physics/PolygonCollider.h"

#include "engine/base/Outline.h"
#include "engine/objects/Known.h"
#include "engine/physics/Shapes.h"

static const Known<PolygonCollider> known("PolygonCollider");

void PolygonCollider::points(std::vector<Vector2> value) {
    m_points = std::move(value);
    // These were cut from the old points, and Shape would use them again if they stayed.
    m_pieces.clear();
    Changed();
}

Box PolygonCollider::bounds() const {
    Box bounds;
    for (Vector2 point : m_points) bounds.Add(object().toWorld().Point(point + offset()));
    return bounds;
}

void PolygonCollider::Shape(const Matrix& toBody, Shapes& shapes) const {
    if (shapes.wantsChain()) {
        std::vector<Vector2> outline;
        for (Vector2 point : m_points) outline.push_back(toBody.Point(point + offset()));
        shapes.AddChain(outline);
        return;
    }
    if (m_pieces.empty()) m_pieces = Outline::ConvexPieces(m_points, Shapes::corners);
    for (auto& piece : m_pieces) {
        std::array<Vector2, Shapes::corners> corners;
        size_t count = 0;
        for (Vector2 corner : piece) corners[count++] = toBody.Point(corner + offset());
        shapes.AddConvex({corners.data(), count});
    }
}
