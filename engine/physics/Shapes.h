#pragma once

#include <cstddef>
#include <span>

#include "engine/base/Vector.h"

class ColliderState;
class b2Shape;

/// Turns a collider's outline into shapes that Box2D bears.
class Shapes {
public:
    /// The most that a convex piece may have.
    static constexpr size_t corners = 8;

    Shapes(ColliderState& collider, bool isResting) : m_collider(collider), m_isResting(isResting) {}

    /// Resting solid polygons become one closed chain, over which wheels roll without a jolt.
    bool wantsChain() const;

    void AddCircle(Vector2 center, float radius);
    void AddConvex(std::span<const Vector2> points);
    void AddChain(std::span<const Vector2> points);

private:
    void Add(const b2Shape& shape);

    ColliderState& m_collider;
    bool m_isResting;
};
