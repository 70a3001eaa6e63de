/*
 * Records how the own object stands to the connected one, at creation and whenever another body is
 * connected, and passes each later change to the shared World, where the joint is also added and
 * removed.
 */
#include "engine/physics/Joint.h"

#include "engine/physics/World.h"

Body* Joint::body() const {
    BodyState* home = World::HomeOf(object());
    return home ? &home->body : nullptr;
}

void Joint::connected(Body* value) {
    if (m_connected == value) return;
    m_connected = value;
    RememberPlace();
    Changed();
}

void Joint::bodiesCollide(bool value) {
    m_bodiesCollide = value;
    Changed();
}

void Joint::Changed() {
    World::Shared().Changed(*this);
}

void Joint::RememberPlace() {
    if (!m_connected) return;
    Object& other = m_connected->object();
    Vector2 scale = other.scale();
    float turn = AngleBetween(other.angle(), object().angle());
    m_place = other.toWorld().Inverse().Point(object().position().flat());
    // An object mirrored on one axis, such as scale (-1, 1), reverses the sense of turning, so a
    // turn of 30 is kept as -30; mirrored on both, the product is positive and the sign stays.
    m_turn = scale.x * scale.y < 0 ? -turn : turn;
    m_scale = {};  // how an earlier body was mirrored says nothing of this one
}

void Joint::OnCreate() {
    RememberPlace();
}

void Joint::OnEnable() {
    World::Shared().Add(*this);
}

void Joint::OnDisable() {
    World::Shared().Remove(*this);
}

void Joint::OnDoomed() {
    World::Shared().Remove(*this);
}
