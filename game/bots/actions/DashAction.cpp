/*
 * Carries a requested dash through a reaction delay and then waits until the move is available.
 * The stages take separate runs: one takes the request, the next ones count down, and a later one
 * dashes. The context's two cooldowns run down first, even for a car that can't dash.
 */
#include "game/bots/actions/DashAction.h"

#include "game/cars/body/Car.h"
#include "game/cars/moves/Dash.h"

static const KnownBehaviour<DashAction> known("DashAction");

NodeStatus DashAction::Act() {
    auto& request = m_context->dashParameters;
    float dt = m_context->timer.deltaTime;
    if (request.dashInurgentCooldown > 0) request.dashInurgentCooldown -= dt;
    if (request.dashUrgentCooldown > 0) request.dashUrgentCooldown -= dt;
    Dash* dash = m_context->botCar->dash();
    if (!dash || !dash->IsUnlocked()) return NodeStatus::Success;
    if (m_shouldDash) {
        if (!dash->isMovementAvailableToUse()) return NodeStatus::Running;
        // Also drops a request made during the delay, so one dash doesn't lead straight to
        // another.
        request.shallUseDash = false;
        dash->Use(m_direction);
        m_shouldDash = false;
        request.dashInurgentCooldown = request.maxInurgentCooldown;
        request.dashUrgentCooldown = request.maxUrgentCooldown;
        return NodeStatus::Success;
    }
    if (m_cooldownSinceWantToDash > 0) {
        m_cooldownSinceWantToDash -= dt;
        // Turns true in the run that uses up the delay; the dash itself follows in the next run at
        // the earliest.
        m_shouldDash = m_cooldownSinceWantToDash <= 0;
        return NodeStatus::Running;
    }
    if (request.shallUseDash) {
        m_cooldownSinceWantToDash = m_maxCooldown;
        request.shallUseDash = false;
        // Fixed here, so later changes to the request don't turn a dash that is already pending.
        m_direction = request.dashDirection;
    }
    return NodeStatus::Success;
}
