#pragma once

#include "engine/objects/Component.h"
#include "game/core/Order.h"

/// The fight's own clock: engine time at a simulation speed, so that a fight can be slowed, stopped or
/// paused.
class TimeController : public Component {
public:
    static constexpr int order = Order::clock;

    struct TimeInfo {
        float time = 0;
        float fixedTime = 0;
        float deltaTime = 0;
        float fixedDeltaTime = 0;
        float simulationSpeed = 0;
    };

    float DeltaTime() const;
    float FixedDeltaTime() const;
    float SimulationSpeed() const { return m_simulationSpeed; }
    void SimulationSpeed(float value) { m_simulationSpeed = value > 0 ? value : 0; }
    /// Seconds of match time, counted by frames and by physics steps.
    float Time() const { return m_time; }
    float FixedTime() const { return m_fixedTime; }
    bool IsPaused() const { return m_simulationSpeed <= 0; }
    void Play(float speed) { m_simulationSpeed = speed; }
    void Pause() { m_simulationSpeed = 0; }
    /// Only between two fights, when nobody remembers a time.
    void Rewind() { m_time = m_fixedTime = 0; }

    TimeInfo Info() const;

    void OnFixedStep() override;
    void OnFrame() override;

    static void Describe(auto& clock) { clock("m_simulationSpeed", &TimeController::m_simulationSpeed); }

private:
    float m_simulationSpeed = 0;
    float m_time = 0;
    float m_fixedTime = 0;
};
