#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Vector.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Contact.h"
#include "engine/physics/Layers.h"

/// What a ray met first; tests false when it met nothing.
struct RayHit {
    Collider* collider = nullptr;
    Vector2 point;
    Vector2 normal;
    float distance = 0;

    explicit operator bool() const { return collider != nullptr; }
};

/// The one world in which all bodies and colliders stand. It moves only when the game steps it.
/// Queries see everything as it stands now, triggers too.
class Physics {
public:
    /// Moves the world on by any length, then tells components what touched. Nothing happens at 0 or less.
    static void Step(float seconds);

    static Vector2 gravity();
    static void gravity(Vector2 value);

    /// A start inside a collider is a hit at distance 0 with the normal against the ray.
    static RayHit Ray(Vector2 start, Vector2 direction, float length = INFINITY,
                      uint32_t layers = Layers::all);
    static RayHit Line(Vector2 from, Vector2 to, uint32_t layers = Layers::all);

    /// Fills `found` with all colliders that reach into the circle, those switched on first leading.
    static void InCircle(Vector2 center, float radius, uint32_t layers, std::vector<Collider*>& found);

    /// How two colliders stand to each other, touching or not: nearest point on the other, normal, distance.
    static Contact Between(Collider& own, Collider& other);

    /// Fills `found` with what a collider touched in the last step.
    static void ContactsOf(const Collider& collider, std::vector<Contact>& found, size_t most = 10);
};
