/*
 * Derives four corners from size and offset and uses them twice: carried into the world for the
 * bounds, and into the body's coordinates for the shape.
 */
#include "engine/physics/BoxCollider.h"

#include "engine/objects/Known.h"
#include "engine/physics/Shapes.h"

static const Known<BoxCollider> known("BoxCollider");

void BoxCollider::size(Vector2 value) {
    m_size = value;
    Changed();
}

// Counter-clockwise from the lower left, unless the matrix mirrors. A size of 2 by 1 without
// offset gives (-1, -0.5), (1, -0.5), (1, 0.5) and (-1, 0.5).
std::array<Vector2, 4> BoxCollider::Corners(const Matrix& matrix) const {
    Vector2 half = m_size / 2;
    return {matrix.Point(offset() - half), matrix.Point(offset() + Vector2{half.x, -half.y}),
            matrix.Point(offset() + half), matrix.Point(offset() + Vector2{-half.x, half.y})};
}

Box BoxCollider::bounds() const {
    Box bounds;
    for (Vector2 corner : Corners(object().toWorld())) bounds.Add(corner);
    return bounds;
}

void BoxCollider::Shape(const Matrix& toBody, Shapes& shapes) const {
    shapes.AddConvex(Corners(toBody));
}
