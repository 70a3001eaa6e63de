/*
 * Shots push the ball by an impulse, and a car resting on it for too long makes it slide out
 * sideways. Contact reports only raise a flag, which the fixed step turns into a running time.
 * Past the limit the ball changes layer and gets a sideways speed, and later fixed steps do
 * nothing but test whether it can return to its usual layer.
 */
#include "game/arena/props/Ball.h"

#include "engine/objects/Known.h"
#include "engine/physics/Body.h"
#include "engine/physics/CircleCollider.h"
#include "engine/physics/Contact.h"
#include "engine/physics/Layers.h"
#include "engine/physics/Physics.h"
#include "game/cars/shots/WeaponProjectile.h"
#include "game/core/GameComponentsLocator.h"
#include "game/core/TimeController.h"

static const Known<Ball> known("Ball");
static const Known<BallSpawner> knownSpawner("BallSpawner");
static const Known<GoalGate> knownGate("GoalGate");

void Ball::OnCollision(WeaponProjectile& projectile) {
    auto* shot = projectile.Get<Body>();
    if (!shot || !m_body) return;
    // The impulse is the shot's momentum times the ratio: mass 2 at speed 30 with ratio 0.5 gives
    // 30. Applied at the shot's position, an off-centre hit also turns the ball.
    m_body->AddImpulseAt(shot->velocity() * (shot->mass() * m_projectilesForceRatio), shot->position());
}

void Ball::OnContactStay(const Contact& contact) {
    constexpr float fromAbove = -0.5f;
    if (contact.normal.y < fromAbove && contact.other->object().tag() == "Car") m_isSatOn = true;
}

void Ball::OnFixedStep() {
    auto* clock = GameComponentsLocator::Get<TimeController>();
    if (!clock || !m_body) return;
    if (m_isSlipping) return Reappear();
    m_timeSatOn = m_isSatOn ? m_timeSatOn + clock->FixedDeltaTime() : 0;
    // Cleared once it has been counted, so a contact has to raise it again; a single step without
    // one puts the time back to 0.
    m_isSatOn = false;
    constexpr float patience = 0.4f;
    if (m_timeSatOn > patience) SlipAway();
}

void Ball::SlipAway() {
    constexpr float speed = 12;
    m_isSlipping = true;
    object().layer(Layers::Named("GhostToys"));
    // Towards the middle there is room.
    m_body->velocity({m_body->position().x > 0 ? -speed : speed, 0});
}

void Ball::Reappear() {
    static const uint32_t cars = Layers::Mask({"Player1Body", "Player1Wheel", "Player2Body", "Player2Wheel"});
    Physics::InCircle(m_body->position(), Get<CircleCollider>()->radius(), cars, m_carsAround);
    // While a car still overlaps the ball's circle, the state stays as it is and the next step
    // asks again.
    if (!m_carsAround.empty()) return;
    m_isSlipping = false;
    m_timeSatOn = 0;
    object().layer(Layers::Named("Toys"));
}
