/*
 * Runs a laser's charge on one timer. The first Attack starts it, UpdateLaser advances it and
 * tells when it has run out, and the next Attack ends it and lets the beam go. With a duration of
 * 0 the first Attack fires at once.
 */
#include "game/cars/weapons/LaserBehaviour.h"

#include "engine/objects/Known.h"
#include "game/cars/body/Car.h"
#include "game/cars/weapons/CarPartWeapon.h"
#include "game/core/audio/AudioController.h"

static const Known<LaserBehaviour> known("LaserBehaviour");

LaserBehaviour::LaserState LaserBehaviour::Attack(CarPartWeapon& weapon) {
    if (m_chargeDuration > 0 && !IsCharging()) {
        EventManager::Raise(LaserStartedCharging(&weapon, weapon.Car()->playerNumber()));
        m_chargeTime = 0;
        if (chargeSoundType != AudioIds::None)
            m_chargeSound = AudioController::PlayWithToken(chargeSoundType);
        return LaserState::StartCharging;
    }
    if (m_chargeTime < m_chargeDuration && m_chargeDuration > 0) return LaserState::Charging;
    EventManager::Raise(LaserEndedCharging(&weapon));
    m_chargeTime = -1;
    if (m_chargeSound) AudioController::Stop(std::exchange(m_chargeSound, nullptr));
    return LaserState::Attack;
}

LaserBehaviour::LaserState LaserBehaviour::UpdateLaser(float dt) {
    if (!IsCharging() || m_chargeDuration <= 0) return LaserState::None;
    m_chargeTime += dt;
    // The time must exceed the duration: charging 1 s in steps of 0.25 s, the fourth still says
    // Charging and the fifth Attack.
    return m_chargeDuration < m_chargeTime ? LaserState::Attack : LaserState::Charging;
}
