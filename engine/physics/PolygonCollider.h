#pragma once

#include <vector>

#include "engine/physics/Collider.h"

/// Any simple outline, hollows included, in either direction.
class PolygonCollider : public Collider {
public:
    /// As they were given, in the object's own coordinates, without the offset.
    const std::vector<Vector2>& points() const { return m_points; }
    void points(std::vector<Vector2> value);

    Box bounds() const override;

    static void Describe(auto& polygon) {
        Collider::Describe(polygon);
        polygon("points", &PolygonCollider::points, &PolygonCollider::points);
    }

private:
    void Shape(const Matrix& toBody, Shapes& shapes) const override;

    std::vector<Vector2> m_points = {{-0.5f, -0.5f}, {0.5f, -0.5f}, {0.5f, 0.5f}, {-0.5f, 0.5f}};
    mutable std::vector<std::vector<Vector2>> m_pieces;  // made when first needed
};
