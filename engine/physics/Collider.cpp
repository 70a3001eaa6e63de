/*
 * Holds what colliders of any outline share and reports each change, entry and exit to the world,
 * which keeps the Box2D shapes. Setters store the value before they call `Changed`, so the world
 * finds the new one.
 */
#include "engine/physics/Collider.h"

#include "engine/physics/World.h"

Collider::Collider() : m_state(std::make_unique<ColliderState>(*this)) {}
Collider::~Collider() = default;

void Collider::isTrigger(bool value) {
    if (m_isTrigger == value) return;
    m_isTrigger = value;
    Changed();
}

void Collider::friction(float value) {
    m_friction = value;
    Changed();
}

void Collider::bounce(float value) {
    m_bounce = value;
    Changed();
}

void Collider::offset(Vector2 value) {
    m_offset = value;
    Changed();
}

Body* Collider::body() const {
    BodyState* home = World::HomeOf(object());
    return home ? &home->body : nullptr;
}

void Collider::Changed() {
    World::Shared().Changed(*this);
}

void Collider::OnEnable() {
    World::Shared().Add(*this);
}

void Collider::OnDisable() {
    World::Shared().Remove(*this);
}

void Collider::OnDoomed() {
    World::Shared().Remove(*this);
}

void Collider::OnDestroy() {
    // The touches know the collider by its state, which dies with it, so they have to let go of it
    // here.
    World::Shared().touches().Forget(*m_state);
}
