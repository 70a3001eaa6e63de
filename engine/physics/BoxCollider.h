/*
 * A rectangular outline around the collider's offset, whose size is held in the object's own
 * coordinates and meets scale and angle only through a matrix.
 */
#pragma once

#include <array>

#include "engine/physics/Collider.h"

class BoxCollider : public Collider {
public:
    Vector2 size() const { return m_size; }
    void size(Vector2 value);

    Box bounds() const override;

    static void Describe(auto& box) {
        Collider::Describe(box);
        box("size", &BoxCollider::size, &BoxCollider::size);
    }

private:
    void Shape(const Matrix& toBody, Shapes& shapes) const override;
    std::array<Vector2, 4> Corners(const Matrix& matrix) const;

    Vector2 m_size = {1, 1};
};
