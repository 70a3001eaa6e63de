/*
 * Queues shots and explosions and turns them into pooled objects when HandleRequests runs. Bullets
 * come first and explosions second, however they were mixed when filed, and both queues are then
 * emptied. Pool and cars are looked up through the arena at that moment, so a request that finds
 * no arena is dropped, not kept for later.
 */
#include "game/cars/shots/SpawnController.h"

#include <cmath>

#include "engine/objects/Known.h"
#include "game/arena/ArenaController.h"
#include "game/cars/body/Car.h"
#include "game/cars/shots/GrenadeExplosion.h"
#include "game/cars/shots/WeaponProjectile.h"

static const Known<SpawnController> known("SpawnController");

void SpawnController::Spawn(BulletDescription description) {
    // Keeps only the size of the speed: -12 is queued as 12.
    description.startSpeed = std::abs(description.startSpeed);
    m_bulletRequests.push_back(std::move(description));
}

void SpawnController::Spawn(ExplosionDescription description) {
    m_explosionRequests.push_back(std::move(description));
}

void SpawnController::HandleRequests() {
    for (auto& request : m_bulletRequests) SpawnBullet(request);
    for (auto& request : m_explosionRequests) SpawnExplosion(request);
    ResetState();
}

void SpawnController::ResetState() {
    m_bulletRequests.clear();
    m_explosionRequests.clear();
}

Pool* SpawnController::pool() const {
    return ArenaController::m_instance ? ArenaController::m_instance->m_pool.get() : nullptr;
}

Car* SpawnController::GetCarById(int playerNumber) const {
    return ArenaController::m_instance ? ArenaController::m_instance->GetOwnCar(playerNumber) : nullptr;
}

void SpawnController::SpawnBullet(const BulletDescription& description) {
    Car* car = GetCarById(description.playerNumber);
    if (!description.template_ || !car || !pool()) return;
    auto* shot = pool()->Get<WeaponProjectile>(description.template_->poolObject());
    if (!shot) return;
    bool isMirrorMode = car->isMirrorOpponent();
    // The shot gets the car's body only when it is to be attached; otherwise it gets null.
    shot->Init(description, description.attachToBody ? car->body() : nullptr, shot->GetInitialBulletScale(),
               isMirrorMode, car->GetSecondaryColor(isMirrorMode));
    // What flies to the left shall not hang upside down.
    float angle = Turn(shot->object().angle());
    Vector2 scale = shot->object().localScale();
    // Taking the absolute value first lets the angle alone decide the sign, whatever the scale was
    // before: -1 becomes 1 at 30 degrees and stays -1 at 180. Exactly 90 and 270 count as upright.
    scale.y = std::abs(scale.y) * (angle > 90 && angle < 270 ? -1.0f : 1.0f);
    shot->object().localScale(scale);
}

void SpawnController::SpawnExplosion(const ExplosionDescription& description) {
    if (!description.explosionTemplate || !pool()) return;
    auto* effect = pool()->Get<GrenadeExplosion>(description.explosionTemplate->poolObject());
    if (effect) effect->Init(description);
}
