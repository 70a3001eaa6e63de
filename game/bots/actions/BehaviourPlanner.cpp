/*
 * Turns the distance to the opponent into a band that the bot should stay in, and writes it to the
 * context, where ContinuousMoveToTargetAction reads it. A close weapon is considered first, then
 * hiding in the bubble, then the band that suits the weapons. Between decisions the last band
 * stays in force, and Act keeps Running throughout.
 */
#include "game/bots/actions/BehaviourPlanner.h"

#include <cmath>

#include "game/bots/AICommons.h"
#include "game/bots/DangerMetaManager.h"
#include "game/cars/body/Car.h"
#include "game/cars/shots/GrenadeExplosion.h"

static const KnownBehaviour<BehaviourPlanner> known("BehaviourPlanner");

NodeStatus BehaviourPlanner::Act() {
    // Zero still counts as waiting, so the very first run only takes the timer below zero and the
    // first decision comes after it.
    if (m_time >= 0) {
        m_time -= m_context->timer.deltaTime;
    } else {
        m_time = m_decisionCooldown;
        DecideAttackPlan();
    }
    return NodeStatus::Running;
}

void BehaviourPlanner::DecideAttackPlan() {
    constexpr float closeNear = 7, closeFar = 10;
    float distance = std::abs(AICommons::SignedDistanceToOpponent(*m_context));
    if (PrefersCloseWeapon(distance)) {
        KeepDistance(closeNear, closeFar);
        m_context->AddDebugOutput("planner", "switching to close");
    } else if (HidesInBubble(distance)) {
        m_context->AddDebugOutput("planner", "hiding");
    } else {
        KeepDistance(m_context->effectiveNearDistance, m_context->effectiveFarDistance);
        m_context->AddDebugOutput("planner", "...");
    }
}

bool BehaviourPlanner::PrefersCloseWeapon(float distance) const {
    // The second case matters for weapons with a long near distance: if that is 60, a distance of
    // 28 is beyond m_closeDistance (26) but below 30, so the close weapon still wins.
    return m_context->hasCloseWeapon &&
           (distance < m_closeDistance ||
            (!m_context->weaponEffectiveAtCloseRange && distance < 0.5f * m_context->effectiveNearDistance));
}

bool BehaviourPlanner::HidesInBubble(float distance) {
    GrenadeExplosion* bubble = m_context->botCar->GetBubble();
    if (!bubble || !bubble->stayWithCar) return false;
    auto* dangers = m_context->dangerMetaManager.get();
    bool areLasersNear =
        dangers && !(dangers->GetChargingLasers().empty() && dangers->GetActiveLasers().empty());
    // Within the far distance the bubble is reason enough to hide; beyond it, only while a laser
    // charges or fires.
    if (distance > m_context->effectiveFarDistance && !areLasersNear) return false;
    float middle = bubble->object().position().x;
    float room = 0.1f * bubble->description().range;
    // From here on near and far are world x positions: a bubble at x 30 with range 20 gives 28 to
    // 32.
    m_context->absoluteLocation = true;
    m_context->targetNearDistance = middle - room;
    m_context->targetFarDistance = middle + room;
    return true;
}

void BehaviourPlanner::KeepDistance(float near, float far) {
    // Must be reset along with the band, or the mover would take these distances for positions.
    m_context->absoluteLocation = false;
    m_context->targetNearDistance = near;
    m_context->targetFarDistance = far;
}
