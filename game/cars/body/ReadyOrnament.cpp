/*
 * Each frame moves m_readiness towards 0 or 1, as isReady answers, and poses the object between
 * the rest pose and the one OnCreate remembered.
 */
#include "game/cars/body/ReadyOrnament.h"

#include "engine/objects/Known.h"
#include "engine/time/Clock.h"
#include "game/cars/body/Car.h"
#include "game/cars/weapons/CarPartWeapon.h"

static const Known<ReadyOrnament> known("ReadyOrnament");

void ReadyOrnament::OnCreate() {
    m_place = object().localPosition().flat();
    m_angle = object().localAngle();
}

/// A car that only poses shows itself at its best.
bool ReadyOrnament::isReady() const {
    Car* car = object().GetAbove<Car>();
    if (!car || car->isInUI()) return true;
    return !car->IsDead() && car->mainWeapon() && car->mainWeapon()->IsReadyToUse();
}

void ReadyOrnament::OnFrame() {
    bool ready = isReady();
    // Once the blend has arrived, the pose and m_glow are left alone until readiness changes.
    if (m_readiness == (ready ? 1 : 0)) return;
    // With a duration of 0.15 and a frame of 0.03 seconds, a frame adds or takes 0.2; a duration
    // of 0 jumps at once.
    float change = m_duration > 0 ? Clock::frameTime() / m_duration : 1;
    m_readiness = Clamp01(m_readiness + (ready ? change : -change));
    float rest = 1 - m_readiness;
    object().localPosition(m_place + m_restOffset * rest);
    object().localAngle(m_angle + m_restAngle * rest);
    float scale = Lerp(m_restScale, 1, m_readiness);
    object().localScale({scale, scale});
    if (m_glow) m_glow->active(m_readiness == 1);
}
