#pragma once

#include "engine/physics/Collider.h"

/// Stays round under any scale: the larger side counts.
class CircleCollider : public Collider {
public:
    float radius() const { return m_radius; }
    void radius(float value);
    /// Place and size in the world.
    Vector2 center() const { return object().toWorld().Point(offset()); }
    float worldRadius() const;

    Box bounds() const override;

    static void Describe(auto& circle) {
        Collider::Describe(circle);
        circle("radius", &CircleCollider::radius, &CircleCollider::radius);
    }

private:
    void Shape(const Matrix& toBody, Shapes& shapes) const override;

    float m_radius = 0.5f;
};
