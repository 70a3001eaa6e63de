/*
 * Asks for a jump through the shared jumpParameters when the opponent is within reach, and uses
 * the stomp at the top. It returns Success on every path, so its effect lies in the shared flags
 * and cooldown.
 */
#include "game/bots/actions/StompAction.h"

#include <cmath>

#include "game/bots/AICommons.h"
#include "game/cars/body/Car.h"
#include "game/cars/moves/Stomp.h"

static const KnownBehaviour<StompAction> known("StompAction");

NodeStatus StompAction::Act() {
    auto& jump = m_context->jumpParameters;
    float& cooldown = m_context->stompParameters.cooldown;
    Stomp* stomp = m_context->botCar->stomp();
    if (!stomp || !stomp->IsUnlocked()) return NodeStatus::Success;
    // A distance set in the tree stays; the default of -1 takes the stomp's radius.
    if (m_distanceToStomp < 0) m_distanceToStomp = stomp->GetRadius();
    // The cooldown stands still while a jump is being asked for.
    if (!jump.shouldContinueJumping && cooldown > 0) {
        cooldown -= m_context->timer.deltaTime;
        m_context->AddDebugOutput("keepaway", "", cooldown);
    }
    if (std::abs(AICommons::SignedDistanceToOpponent(*m_context)) >= m_distanceToStomp)
        return NodeStatus::Success;
    if (!jump.isJumping) {
        m_context->AddDebugOutput("keepaway", "close bot");
        if (cooldown <= 0) {
            m_context->AddDebugOutput("keepaway", "need attack");
            jump.shouldContinueJumping = true;
        }
    }
    if (jump.isInHighJumpPoint && stomp->isMovementAvailableToUse()) {
        m_context->AddDebugOutput("keepaway", "jump");
        stomp->Use();
        jump.shouldContinueJumping = false;
        cooldown = m_context->stompParameters.cooldownMax;
    }
    return NodeStatus::Success;
}
