#include "game/arena/props/Ball.h"

#include "engine/objects/Known.h"
#include "engine/physics/Body.h"
#include "game/cars/shots/WeaponProjectile.h"

static const Known<Ball> known("Ball");
static const Known<BallSpawner> knownSpawner("BallSpawner");
static const Known<GoalGate> knownGate("GoalGate");

void Ball::OnCollision(WeaponProjectile& projectile) {
    auto* shot = projectile.Get<Body>();
    if (!shot || !m_body) return;
    m_body->AddImpulseAt(shot->velocity() * (shot->mass() * m_projectilesForceRatio), shot->position());
}
