/*
 * Slants a mesh by shifting each corner in proportion to its distance from the box's lower left
 * corner, and reports a changed shape only when the angles differ.
 */
#include "engine/ui/Shear.h"

#include "engine/objects/Known.h"

void Shear::angles(Vector2 value) {
    if (m_angles == value) return;
    m_angles = value;
    ShapeChanged();
}

void Shear::Lean(Mesh& mesh, const Box& box, Vector2 angles) {
    Vector2 size = box.Size();
    if (size.x <= 0 || size.y <= 0) return;
    Vector2 slope = {std::tan(angles.x * toRadians), std::tan(angles.y * toRadians)};
    for (Corner& corner : mesh.corners) {
        // Measured before the corner moves, so neither shift feeds into the other; at 45 degrees a
        // corner 10 up goes 10 sideways.
        Vector2 from = corner.place - box.min;
        corner.place += {from.y * slope.x, from.x * slope.y};
    }
}

static const Known<Shear> known("Shear");
