/*
 * Ties a weapon to the shield that it has released and passes questions on to it. Init names the
 * weapon and forgets any earlier shield, so it must come before SetShield. Without a shield the
 * answers are inactive, full health and no cooldown.
 */
#include "game/cars/weapons/ShieldBehaviour.h"

#include "engine/objects/Known.h"
#include "engine/physics/FixedJoint.h"
#include "game/cars/body/Car.h"
#include "game/cars/shots/GrenadeExplosion.h"
#include "game/cars/weapons/CarPartWeapon.h"

static const Known<ShieldBehaviour> known("ShieldBehaviour");

void ShieldBehaviour::Init(CarPartWeapon* weapon) {
    m_shield = nullptr;
    m_weapon = weapon;
}

void ShieldBehaviour::SetShield(GrenadeExplosion* shield) {
    m_shield = shield;
    FixedJoint* joint = shield ? shield->shieldJoint() : nullptr;
    if (!joint || !m_weapon || !m_weapon->Car()) return;
    // A joint can only drag a dynamic body, so this is needed for the shield to follow the car.
    joint->body()->kind(Body::Kind::Dynamic);
    joint->connected(m_weapon->Car()->mainRigidbody());
}

bool ShieldBehaviour::Toggle() {
    return m_shield && m_shield->Toggle();
}
bool ShieldBehaviour::IsActive() const {
    return m_shield && m_shield->IsActive();
}
float ShieldBehaviour::ShieldPercent() const {
    return m_shield ? m_shield->GetHealthPercent() : 1;
}
float ShieldBehaviour::CooldownPercent() const {
    return m_shield ? m_shield->GetCooldownPercent() : 0;
}
float ShieldBehaviour::CooldownDuration() const {
    return m_shield ? m_shield->GetCooldownDuration() : 0;
}
