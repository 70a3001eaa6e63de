/*
 * Advances the physics world by match time in each fixed step, and not at all while there is no
 * time controller.
 */
#include "game/arena/PhysicsController.h"

#include "engine/objects/Known.h"
#include "engine/physics/Physics.h"
#include "engine/time/Clock.h"
#include "game/core/GameComponentsLocator.h"
#include "game/core/TimeController.h"

static const Known<PhysicsController> known("PhysicsController");

void PhysicsController::OnFixedStep() {
    TimeController* clock = GameComponentsLocator::Get<TimeController>();
    if (!clock) return;
    float step = clock->FixedDeltaTime();
    // With a fixedStep of 0.02, a step of 0.05 runs as 0.02, 0.02 and 0.01.
    for (; step >= Clock::fixedStep; step -= Clock::fixedStep) Physics::Step(Clock::fixedStep);
    Physics::Step(step);
}
