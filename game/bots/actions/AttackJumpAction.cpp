/*
 * Asks for a jump, with a run-up of random length, for as long as an attack action keeps a shot
 * for the top of one, and withdraws the request once both flags are down.
 */
#include "game/bots/actions/AttackJumpAction.h"

#include <cmath>

#include "engine/base/Random.h"
#include "game/bots/AICommons.h"

static const KnownBehaviour<AttackJumpAction> known("AttackJumpAction");

NodeStatus AttackJumpAction::Act() {
    auto& jump = m_context->jumpParameters;
    if (!jump.hasAutoaimWeaponReadyForJump && !jump.hasRangedWeaponReadyForJump) {
        jump.shouldContinueJumping = false;
        jump.runDurationBeforeJump = 0;
        m_context->AddDebugOutput("attackJump", "...");
        return NodeStatus::Success;
    }
    // Length and direction are drawn together and stay locked until the run is used up and the car
    // isn't jumping, so it doesn't change its mind halfway.
    if (jump.runDurationBeforeJump <= 0 && !jump.isJumping) {
        jump.runDurationBeforeJump = Random::Game().Range(0.01f, m_maxRunBeforeJumpTime);
        jump.lockedJumpDirection = ChooseRunUp();
    }
    jump.shouldContinueJumping = true;
    return NodeStatus::Running;
}

/// On the spot near a death wall, otherwise so that the opponent is neither too near nor too far.
int AttackJumpAction::ChooseRunUp() const {
    constexpr float nearWall = 20, nearOpponent = 20;
    if (std::abs(AICommons::SignedDistanceToNearestDeathWall(*m_context)) < nearWall) return 0;
    float toOpponent = AICommons::SignedDistanceToOpponent(*m_context);
    // At a distance of 12 the run goes away from the opponent, at 35 towards it.
    return std::abs(toOpponent) < nearOpponent ? -Side(toOpponent) : Side(toOpponent);
}
