/*
 * Gives a circle to the physics world and its bounds to callers, and takes the larger side
 * wherever a scale would make it an ellipse.
 */
#include "engine/physics/CircleCollider.h"

#include "engine/objects/Known.h"
#include "engine/physics/Shapes.h"

static const Known<CircleCollider> known("CircleCollider");

void CircleCollider::radius(float value) {
    m_radius = value;
    Changed();
}

float CircleCollider::worldRadius() const {
    Vector2 scale = object().scale();
    // Mirrored objects have a negative scale, hence the absolute values: a radius of 0.5 under
    // (-3, 2) becomes 1.5.
    return m_radius * std::max(std::abs(scale.x), std::abs(scale.y));
}

Box CircleCollider::bounds() const {
    Vector2 reach = {worldRadius(), worldRadius()};
    return {center() - reach, center() + reach};
}

void CircleCollider::Shape(const Matrix& toBody, Shapes& shapes) const {
    shapes.AddCircle(toBody.Point(offset()),
                     m_radius * std::max(toBody.xAxis.Length(), toBody.yAxis.Length()));
}
