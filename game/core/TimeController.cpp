/*
 * Adds engine time, scaled by the simulation speed, to two separate clocks, one for frames and one
 * for fixed steps.
 */
#include "game/core/TimeController.h"

#include "engine/objects/Known.h"
#include "engine/time/Clock.h"

static const Known<TimeController> known("TimeController");

float TimeController::DeltaTime() const {
    return Clock::frameTime() * m_simulationSpeed;
}
float TimeController::FixedDeltaTime() const {
    return Clock::fixedStep * m_simulationSpeed;
}

TimeController::TimeInfo TimeController::Info() const {
    return {m_time, m_fixedTime, DeltaTime(), FixedDeltaTime(), m_simulationSpeed};
}

// At speed 0.5 two steps add one step's length; at 0 the clock stands.
void TimeController::OnFixedStep() {
    m_fixedTime += FixedDeltaTime();
}
void TimeController::OnFrame() {
    m_time += DeltaTime();
}
