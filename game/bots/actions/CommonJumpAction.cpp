/*
 * Turns the jump request in the context into a run-up, a take-off and a held button. While
 * shouldContinueJumping is set, Act steers in the locked direction until the run-up is used up,
 * then calls Jump on each run. When the request is withdrawn or the node exits, StopJumping lets
 * go.
 */
#include "game/bots/actions/CommonJumpAction.h"

#include "game/cars/body/Car.h"
#include "game/cars/moves/Jump.h"

static const KnownBehaviour<CommonJumpAction> known("CommonJumpAction");

NodeStatus CommonJumpAction::Act() {
    auto& jump = m_context->jumpParameters;
    if (!jump.shouldContinueJumping) {
        m_context->AddDebugOutput("jumping", "...");
        StopJumping();
        return NodeStatus::Success;
    }
    if (jump.runDurationBeforeJump > 0) {
        m_context->AddDebugOutput("jumping", "run");
        jump.runDurationBeforeJump -= m_context->timer.deltaTime;
        m_context->botCar->movementDirection(static_cast<float>(jump.lockedJumpDirection));
        // The run that uses up the rest takes off at once: with 0.02 s left and a step of 0.03 s
        // it falls through to Jump.
        if (jump.runDurationBeforeJump > 0) return NodeStatus::Running;
        m_context->AddDebugOutput("jumping", "jumping");
    } else {
        m_context->AddDebugOutput("jumping", "jumping still");
    }
    Jump();
    return NodeStatus::Running;
}

void CommonJumpAction::Jump() {
    auto* move = m_context->botCar->jump();
    bool& isJumping = m_context->jumpParameters.isJumping;
    if (!move) return;
    if (isJumping) {
        m_jumpParameters.m_jumpLength += m_context->timer.deltaTime;
        // Both the minimum hold and the move being available again are needed to let go. If the
        // request still stands, a later run starts the next jump.
        if (m_jumpParameters.m_jumpLength >= m_jumpParameters.m_jumpCooldown &&
            move->isMovementAvailableToUse())
            StopJumping();
    } else if (move->isMovementAvailableToUse()) {
        move->StartUsing();
        isJumping = true;
        m_jumpParameters.m_jumpLength = 0;
    }
}

void CommonJumpAction::StopJumping() {
    // m_context is null until the first Act, and OnExit calls this too.
    if (!m_context || !m_context->jumpParameters.isJumping) return;
    if (auto* move = m_context->botCar->jump()) move->StopUsing();
    m_context->jumpParameters.isJumping = false;
}
