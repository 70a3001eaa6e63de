/*
 * Keeps a body's settings in members and hands them to its double in Box2D, `m_state->box`, while
 * there is one. Setters store the value first, so that `BodyState::Definition` finds it when no
 * double exists yet. Places are written to the object instead, and their getters call `Refresh`
 * before they read the double. Forces and impulses are not stored: without a double they are
 * dropped.
 */
#include "engine/physics/Body.h"

#include "engine/base/Log.h"
#include "engine/objects/Known.h"
#include "engine/physics/World.h"

static const Known<Body> known("Body");

/// A single broken number would spread to everything it touches.
bool Body::IsNumber(float value) const {
    // Callers with several components pass their sum, so one check covers them: NaN or an infinity
    // survives the addition, and opposite infinities add up to NaN.
    if (std::isfinite(value)) return true;
    Log::Error("{0} was to move by something that is no number", object().path());
    return false;
}

Body::Body() : m_state(std::make_unique<BodyState>(*this)) {}
Body::~Body() = default;

void Body::OnEnable() {
    World::Shared().Follow(*this);
}

void Body::OnDisable() {
    World::Shared().Follow(*this);
}

void Body::OnDoomed() {
    World::Shared().Remove(*this);
}

void Body::kind(Kind value) {
    if (m_kind == value) return;
    m_kind = value;
    World::Shared().KindChanged(*this);
}

void Body::simulated(bool value) {
    if (m_simulated == value) return;
    m_simulated = value;
    if (isOn()) World::Shared().Follow(*this);
}

// The mass

void Body::mass(float value) {
    m_mass = value;
    World::Shared().MassChanged(*this);
}

Vector2 Body::centerOfMass() const {
    if (m_centerOfMass || !m_state->box) return m_centerOfMass.value_or(Vector2{});
    World::Shared().Refresh();
    Vector2 scale = m_state->scale;
    // The double has no scale of its own, its shapes have it built in. A centre at 3 under a scale
    // of 2 is 1.5 in the object's coordinates. A side of 0 can't be divided by and gives the
    // origin.
    return scale.x == 0 || scale.y == 0 ? Vector2{} : FromBox(m_state->box->GetLocalCenter()) / scale;
}

void Body::centerOfMass(Vector2 value) {
    m_centerOfMass = value;
    World::Shared().MassChanged(*this);
}

Vector2 Body::worldCenterOfMass() const {
    if (!m_state->box) return object().toWorld().Point(centerOfMass());
    World::Shared().Refresh();
    return FromBox(m_state->box->GetWorldCenter());
}

// How it moves by itself

void Body::gravityScale(float value) {
    m_gravityScale = value;
    if (m_state->box) m_state->box->SetGravityScale(value);
}

void Body::drag(float value) {
    m_drag = value;
    if (m_state->box) m_state->box->SetLinearDamping(value);
}

void Body::angularDrag(float value) {
    m_angularDrag = value;
    if (m_state->box) m_state->box->SetAngularDamping(value);
}

void Body::fixedRotation(bool value) {
    m_fixedRotation = value;
    // Box2D recomputes the mass from the fixtures when this flag changes, so the body has to be
    // weighed again afterwards.
    if (m_state->box) m_state->box->SetFixedRotation(value);
    World::Shared().MassChanged(*this);
}

void Body::detection(Detection value) {
    m_detection = value;
    if (m_state->box) m_state->box->SetBullet(value == Detection::Continuous);
}

// Place and motion

Vector2 Body::position() const {
    if (!m_state->box) return object().position().flat();
    World::Shared().Refresh();
    return m_state->exact().position;
}

void Body::position(Vector2 value) {
    // Goes to the object, not to the double; `BodyState::TakePlace` notices the new place version
    // and carries it over.
    object().position(value);
}

float Body::angle() const {
    if (!m_state->box) return object().angle();
    World::Shared().Refresh();
    return Turn(m_state->exact().angle);
}

void Body::angle(float degrees) {
    object().angle(degrees);
}

Vector2 Body::velocity() const {
    // In the world the double knows the velocity; `m_velocity` holds what was last set, not what
    // impacts made of it.
    return m_state->box ? FromBox(m_state->box->GetLinearVelocity()) : m_velocity;
}

void Body::velocity(Vector2 value) {
    if (!IsNumber(value.x + value.y)) return;
    m_velocity = value;
    if (m_state->box) m_state->box->SetLinearVelocity(ToBox(value));
}

float Body::angularVelocity() const {
    return m_state->box ? m_state->box->GetAngularVelocity() * toDegrees : m_angularVelocity;
}

void Body::angularVelocity(float value) {
    if (!IsNumber(value)) return;
    m_angularVelocity = value;
    if (m_state->box) m_state->box->SetAngularVelocity(value * toRadians);
}

void Body::AddForce(Vector2 force) {
    if (m_state->box && IsNumber(force.x + force.y)) m_state->box->ApplyForceToCenter(ToBox(force), true);
}

void Body::AddForceAt(Vector2 force, Vector2 point) {
    if (!m_state->box || !IsNumber(force.x + force.y + point.x + point.y)) return;
    // Box2D takes the torque from the way between the point and the centre of mass, so the double
    // has to be up to date first.
    World::Shared().Refresh();
    m_state->box->ApplyForce(ToBox(force), ToBox(point), true);
}

void Body::AddTorque(float torque) {
    if (m_state->box && IsNumber(torque)) m_state->box->ApplyTorque(torque, true);
}

void Body::AddImpulse(Vector2 impulse) {
    // A push through the centre of mass changes the velocity but not the spin.
    AddImpulseAt(impulse, worldCenterOfMass());
}

void Body::AddImpulseAt(Vector2 impulse, Vector2 point) {
    if (!m_state->box || !IsNumber(impulse.x + impulse.y + point.x + point.y)) return;
    World::Shared().Refresh();
    m_state->box->ApplyLinearImpulse(ToBox(impulse), ToBox(point), true);
}

void Body::MoveTo(Vector2 position) {
    if (!IsNumber(position.x + position.y)) return;
    // With a double the target waits in the state until `BeginStep` makes a velocity of it;
    // without one the object is simply placed.
    if (m_state->box)
        m_state->MoveTo(position);
    else
        object().position(position);
}
