#pragma once

#include <vector>

#include "engine/physics/BodyState.h"

class Collider;

/// Keeps a collider's shapes in Box2D's world in line with it.
class ColliderState {
public:
    explicit ColliderState(Collider& collider) : collider(collider) {}

    static ColliderState& Of(b2Fixture* fixture) {
        return *reinterpret_cast<ColliderState*>(fixture->GetUserData().pointer);
    }

    Collider& collider;
    unsigned order = 0;  // moment of entering the world; 0 outside
    bool isStale = false;
    bool isTrigger = false;
    int layer = 0;
    BodyState* home = nullptr;
    b2Body* box = nullptr;  // the home's, or an own one for scenery
    std::vector<b2Fixture*> fixtures;

    // Resting outlines are hollow for Box2D; what lies inside is answered from these.
    std::vector<Vector2> outline;
    Box outlineBounds;

    /// Takes over what code has written.
    void TakePlace();
    /// Makes the shapes anew on `box`.
    void Build();
    void RemoveShapes();

    /// How its body moved in the last step.
    b2Sweep way() const;
    /// Resting solid polygons have an inside only by their outline.
    bool HasInside(b2Vec2 point) const;

private:
    Matrix ToBody() const;

    unsigned m_version = 0;
    Pose m_seen;
    Matrix m_toBody;
};
