/*
 * Checks the opponent's grenades in the manager's order, and the first that needs an escape steers
 * the car. EscapeFrom sizes up the threat, prefers a usable shield, and otherwise lets Decide
 * choose a direction and a time for the jump. The choice is made anew on each run until a jump
 * over the grenade locks it; the lock and the escape time last until the next OnEnter. The shield
 * request is cleared on each run, so it holds only while a threat renews it.
 */
#include "game/bots/actions/EscapeGrenadesAction.h"

#include <algorithm>
#include <cmath>

#include "engine/physics/Body.h"
#include "game/bots/AICommons.h"
#include "game/bots/DangerMetaManager.h"
#include "game/cars/body/Car.h"
#include "game/cars/shots/WeaponProjectile.h"
#include "game/configuration/Config.h"

static const KnownBehaviour<EscapeGrenadesAction> known("EscapeGrenadesAction");

void EscapeGrenadesAction::OnEnter(BehaviourAgent&) {
    m_escapeTime = 0;
    m_decisionLocked = false;
}

NodeStatus EscapeGrenadesAction::Escape() {
    Car& car = *m_context->botCar;
    m_context->shieldParameters.needShieldsAgainstGrenades = false;
    m_selfRigidBody = car.mainRigidbody();
    if (car.HasSyphonsActive() || !m_context->dangerMetaManager) return NodeStatus::Success;
    auto& grenades = m_context->dangerMetaManager->GetGrenades();
    int limit = std::min(m_context->settings->maxGrenadesInAttention, static_cast<int>(grenades.size()));
    int examined = 0;
    for (WeaponProjectile* grenade : grenades) {
        // Skipped before counting, so the bot's own grenades don't use up its attention.
        if (grenade && grenade->playerNumber() == car.playerNumber()) continue;
        if (grenade && EscapeFrom(*grenade) == NodeStatus::Running) return NodeStatus::Running;
        if (++examined > limit) break;
    }
    return NodeStatus::Success;
}

NodeStatus EscapeGrenadesAction::EscapeFrom(const WeaponProjectile& grenade) {
    constexpr float resting = 0.01f, rushing = 7;
    if (grenade.stickToCar && grenade.stuck()) return NodeStatus::Success;
    auto& own = m_context->grenadesEscapeParameters;
    Vector2 toGrenade = grenade.object().position().flat() - AICommons::PredictedSelfPosition(*m_context);
    float distanceSqr = toGrenade.SquaredLength();
    if (distanceSqr >= own.grenadeEstimationRadiusSqr) return NodeStatus::Success;
    float speed = grenade.body()->velocity().x;
    float relative = speed - m_selfRigidBody->velocity().x;
    Threat threat;
    threat.side = Sign(toGrenade.x);
    // The modifier scales the squared radius: with 100 and a modifier of 0.5, close means a
    // squared distance below 50, or about 7 units.
    threat.isClose = distanceSqr < own.grenadeEscapeRadiusSqr * m_context->estimationModifier;
    threat.isStationary = std::abs(speed) < resting;
    // They approach when the relative speed points against the grenade's side. A grenade on the
    // right (1) at -5 and a car at 4 give -9: fast enough, and the signs differ.
    threat.isRushing = std::abs(relative) > rushing && threat.side != Sign(relative);

    // A locked jump is carried through, even if a shield becomes usable meanwhile.
    if (!m_decisionLocked) {
        if ((threat.isClose || threat.isRushing) && AICommons::HasUsableShield(*m_context)) {
            m_context->shieldParameters.needShieldsAgainstGrenades = true;
            return NodeStatus::Success;
        }
        Decide(threat);
    }
    // A grenade at rest outside the escape radius can be left alone.
    if (!threat.isClose && threat.isStationary) return NodeStatus::Success;

    Car& car = *m_context->botCar;
    car.movementDirection(static_cast<float>(m_escapeDirection));
    // Noticed, but neither close nor rushing: backing off at half speed is enough.
    if (!threat.isClose && !threat.isRushing && !m_decisionLocked) car.SetMoveMultiplier(0.5f);
    m_escapeTime += m_context->timer.deltaTime;
    bool isAboutToExplode = threat.isClose && grenade.timeLeft() < m_grenadeTimeLeftToJump;
    // A locked jump waits only for its start time. Otherwise the grenade must also be close and
    // about to explode: by default after 0.5 s of escape (times the modifier) with less than 0.4 s
    // left.
    if (m_escapeTime > m_jumpStartTime && (m_decisionLocked || isAboutToExplode)) AICommons::Jump(*m_context);
    if (m_context->jumpParameters.isJumping && (threat.isClose || m_decisionLocked))
        AICommons::Dash(*m_context, true, -Side(static_cast<float>(m_escapeDirection)));
    return NodeStatus::Running;
}

/// Away from it, or over it when it can't be outrun.
void EscapeGrenadesAction::Decide(const Threat& threat) {
    m_jumpStartTime = m_normalJumpStartTime;
    m_escapeDirection = -threat.side;
    if (threat.isClose && threat.isRushing) {
        // Locked because the grenade changes sides as the car passes over it; a fresh decision
        // would then turn the car round.
        m_decisionLocked = true;
        // A grenade at rest can only count as rushing because the car drives at it, and then the
        // jump comes later.
        m_jumpStartTime = threat.isStationary ? m_jumpOverStationaryTime : m_jumpOverStartTime;
        m_escapeDirection = threat.side;
        m_context->AddDebugOutput("move", "jump over grenade");
    } else {
        AICommons::Dash(*m_context, true, Side(static_cast<float>(m_escapeDirection)));
        m_context->AddDebugOutput("move", "escape from grenade");
    }
    // Applies to whichever time was chosen: 0.25 s with a modifier of 1.2 becomes 0.3 s.
    m_jumpStartTime *= m_context->estimationModifier;
}
