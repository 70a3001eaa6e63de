/*
 * Sets the car's movement direction to zero, notes it for debugging and succeeds at once.
 */
#include "game/bots/actions/IdleMoveAction.h"

#include "game/cars/body/Car.h"

static const KnownBehaviour<IdleMoveAction> known("IdleMoveAction");

NodeStatus IdleMoveAction::Act() {
    m_context->botCar->movementDirection(0);
    m_context->AddDebugOutput("move", "idle...");
    return NodeStatus::Success;
}
