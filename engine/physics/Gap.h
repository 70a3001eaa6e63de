#pragma once

#include <box2d/b2_distance.h>
#include <box2d/box2d.h>

#include <optional>

#include "engine/base/Vector.h"

/// How the outlines of two convex pieces stand to each other.
struct Gap {
    float distance = 0;  // below zero as far as they overlap
    Vector2 normal;      // from the second piece to the first
    Vector2 point;       // on the second piece
};

struct Meeting {
    float time = 0;  // share of the step
    Gap gap;
};

/// Measures the gap between two pieces of shapes as they move.
class GapMeter {
public:
    /// Pieces this near to each other count as touching.
    static constexpr float touching = 0.001f;

    GapMeter(const b2Shape* first, int firstChild, const b2Shape* second, int secondChild);

    Gap At(const b2Transform& first, const b2Transform& second);
    /// When the two first touch on their ways through a step.
    std::optional<Meeting> FirstTouch(const b2Sweep& first, const b2Sweep& second);

private:
    Gap Overlap() const;

    const b2Shape* m_first;
    const b2Shape* m_second;
    int m_firstChild;
    int m_secondChild;
    float m_firstRadius;
    float m_secondRadius;
    b2DistanceInput m_input;
    b2SimplexCache m_cache;
};
