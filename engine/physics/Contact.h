#pragma once

#include <array>
#include <span>

#include "engine/base/Vector.h"

class Collider;

/// Two colliders that touch, as one of them sees it.
struct Contact {
    Collider* own = nullptr;
    Collider* other = nullptr;
    /// From the other towards the own collider, of length 1. Zero in the end of a contact, which has no
    /// points.
    Vector2 normal;
    /// Of the own collider as the other one sees it, before the impact changed it.
    Vector2 relativeVelocity;
    /// Between their outlines; below zero when they overlap.
    float distance = 0;

    std::span<const Vector2> points() const { return {m_points.data(), m_count}; }
    /// The first point.
    Vector2 point() const { return m_points[0]; }
    void AddPoint(Vector2 point) {
        if (m_count < m_points.size()) m_points[m_count++] = point;
    }

private:
    std::array<Vector2, 4> m_points;
    size_t m_count = 0;
};
