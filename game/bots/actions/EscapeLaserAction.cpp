/*
 * Gets the bot out of the line of lasers by shield or jump. Beams that are already firing come
 * first, with no time left, then lasers that will soon finish charging. EscapeFrom measures how
 * far the car is from the line of fire and asks for a shield if one is usable; otherwise it locks
 * the decision to jump until OnExit. The shield request is cleared at the start of each run and
 * has to be made again while the threat lasts.
 */
#include "game/bots/actions/EscapeLaserAction.h"

#include "game/bots/AICommons.h"
#include "game/bots/DangerMetaManager.h"
#include "game/cars/body/Car.h"
#include "game/cars/shots/WeaponProjectile.h"
#include "game/cars/weapons/CarPartWeapon.h"
#include "game/cars/weapons/LaserBehaviour.h"

static const KnownBehaviour<EscapeLaserAction> known("EscapeLaserAction");

NodeStatus EscapeLaserAction::Escape() {
    m_context->shieldParameters.needShieldsAgainstLaser = false;
    // After a jump is decided, the request is renewed for this long without looking at the lasers,
    // since a request that nobody renews is withdrawn.
    if (m_shootCooldown > 0) {
        m_shootCooldown -= m_context->timer.deltaTime;
        AICommons::Jump(*m_context);
        return NodeStatus::Running;
    }
    if (!m_context->dangerMetaManager) return NodeStatus::Success;
    for (WeaponProjectile* beam : m_context->dangerMetaManager->GetActiveLasers()) {
        if (!beam || beam->playerNumber() == m_context->botCar->playerNumber()) continue;
        if (EscapeFrom(beam->object(), 0) == NodeStatus::Running) return NodeStatus::Running;
    }
    for (CarPartWeapon* laser : m_context->dangerMetaManager->GetChargingLasers()) {
        if (!laser || !laser->laserBehaviour()) continue;
        float timeLeft = laser->laserBehaviour()->TimeLeftToCharge();
        // Lasers that still have long to charge are no concern yet.
        if (timeLeft > m_timeToProtectFromLaser) continue;
        if (EscapeFrom(laser->object(), timeLeft) == NodeStatus::Running) return NodeStatus::Running;
    }
    return NodeStatus::Success;
}

void EscapeLaserAction::OnExit(BehaviourAgent&) {
    m_shootCooldown = 0;
    m_jumpDecisionLocked = false;
}

NodeStatus EscapeLaserAction::EscapeFrom(const Object& source, float timeLeft) {
    // Once locked, a laser that reaches this point keeps the bot jumping without being measured
    // again.
    if (m_jumpDecisionLocked) {
        AICommons::Jump(*m_context);
        return NodeStatus::Running;
    }
    Vector2 toCar = AICommons::PredictedSelfPosition(*m_context) - source.position().flat();
    // Takes away the part along the beam and leaves the distance to its line: toCar (6, 2) with
    // right (1, 0) leaves (0, 2), squared 4. This needs right() to have length 1.
    Vector2 aside = toCar - source.right() * Dot(toCar, source.right());
    float distanceSqr = aside.SquaredLength();
    // Both limits must hold, so the smaller one decides.
    if (distanceSqr > m_noteRadiusSq || distanceSqr >= m_safeDistanceSq) return NodeStatus::Success;
    if (AICommons::HasUsableShield(*m_context)) {
        m_context->shieldParameters.needShieldsAgainstLaser = true;
        return NodeStatus::Success;
    }
    // A shield is asked for as soon as the laser is noticed, but a jump made too early would be
    // over before the shot, so it waits.
    if (timeLeft > m_timeToJump) return NodeStatus::Success;
    m_jumpDecisionLocked = true;
    AICommons::Jump(*m_context);
    m_shootCooldown = m_betweenShootCooldown;
    return NodeStatus::Running;
}
