/*
 * Turns a rocket's velocity step by step toward a remembered point. Init resets the clock and
 * looks up the opponent, PluginUpdate renews the point at intervals, and Steer does the turning.
 */
#include "game/cars/shots/SeekerMissile.h"

#include <algorithm>

#include "engine/objects/Known.h"
#include "game/arena/ArenaController.h"
#include "game/cars/body/Car.h"
#include "game/cars/shots/WeaponProjectile.h"

static const Known<SeekerMissile> known("SeekerMissile");

void SeekerMissile::Init() {
    m_time = m_lastAimingTime = 0;
    m_hasAimed = false;
    Ref<ArenaController>& arena = ArenaController::m_instance;
    m_opponentCar = arena ? arena->GetOpponentCar(m_controller->playerNumber()) : nullptr;
}

void SeekerMissile::RemoveToPool() {
    m_time = m_lastAimingTime = 0;
}

void SeekerMissile::PluginUpdate(float dt) {
    m_time += dt;
    if (m_time < m_initializationDuration || !m_opponentCar) return;
    // The first look comes as soon as the delay is over; until the next one the rocket heads for
    // the old point.
    if (!m_hasAimed || m_time >= m_lastAimingTime + m_aimingDuration) {
        m_hasAimed = true;
        m_lastAimingTime = m_time;
        m_target = m_opponentCar->position().flat();
    }
    Steer(dt);
}

void SeekerMissile::Steer(float dt) {
    Vector2 direction = m_controller->velocity();
    // A velocity near zero gives no usable angle.
    if (direction.SquaredLength() < 0.0001f) direction = m_controller->object().right();
    Vector2 toTarget = m_target - m_controller->object().position().flat();
    float most = m_rotationPerSecond * dt;
    // At 90 per second and a dt of 0.02, most is 1.8, so a difference of -40 is cut to -1.8.
    float turn = std::clamp(AngleBetween(direction.Angle(), toTarget.Angle()), -most, most);
    m_controller->velocity(direction.Normalized().Turned(turn) * m_seekerSpeed);
}
