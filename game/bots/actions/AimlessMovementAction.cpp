/*
 * Gives the car a random speed to alternating sides, so that it doesn't stand still.
 */
#include "game/bots/actions/AimlessMovementAction.h"

#include "engine/base/Random.h"
#include "game/cars/body/Car.h"
#include "game/configuration/Config.h"

static const KnownBehaviour<AimlessMovementAction> known("AimlessMovementAction");

NodeStatus AimlessMovementAction::Act() {
    Car& car = *m_context->botCar;
    // Inside a shield the car gets no new movement, and the side for the next time stays the same.
    if (car.IsInsideShield()) return NodeStatus::Success;
    float speed = Random::Game().Range(0.0f, m_context->settings->aimlessMovementMaxSpeed);
    car.movementDirection(static_cast<float>(m_direction) * speed);
    // Draws of 3 and then 2 give +3 and -2.
    m_direction = -m_direction;
    m_context->AddDebugOutput("move", "wandering");
    return NodeStatus::Success;
}
