#pragma once

#include <optional>

#include "game/cars/moves/SpecialMovement.h"

namespace Gameplay::Cars::SpecialMovements {

/// Throws the car off the ground and pushes it on while the button is held.
class Jump : public SpecialMovement {
public:
    /// The take-off's change of velocity, never negative.
    float force() const { return m_force; }
    void force(float value) { m_force = std::max(value, 0.0f); }

    /// Takes off, when it can.
    bool Use();
    /// The button goes down: takes off and goes on pushing until `StopUsing`.
    void StartUsing();
    void StopUsing() { m_isUsedNow = false; }
    /// Something has ended it before its landing.
    void End() { m_isUsedNow = m_isJumping = false; }
    /// Goes on pushing without taking off.
    void StartHolding();
    void DisableForTime(float cooldownDuration);

    bool isMovementExists() const override { return isOn() && m_force > 0; }
    bool isMovementAvailableToUse() const override;
    bool isMovementControllingByPlayer() const override { return m_isUsedNow; }
    bool isMovementUsing() const override { return m_isJumping; }
    bool isAvailable() const { return isMovementExists() && m_countLimit.value_or(1) > 0; }
    bool isFlying() const { return m_isFlying; }
    /// From 0 after a jump to 1 when it is ready.
    float cooldownFillPercent() const;

    void OnFixedUpdate(float dt) override;
    void OnAuthored() override;

    static void Describe(auto& jump) {
        SpecialMovement::Describe(jump);
        jump("m_pressInAirCoefficient", &Jump::m_pressInAirCoefficient);
        jump("m_cooldownDuration", &Jump::m_cooldownDuration);
        jump("m_maxUseInAirTime", &Jump::m_maxUseInAirTime);
        jump("m_maxLandCooldown", &Jump::m_maxLandCooldown);
        jump("m_countLimit", &Jump::m_countLimit);
    }

private:
    void PushWhileHeld(float dt);
    void FollowFlight();

    float m_pressInAirCoefficient = 1.3f;
    float m_cooldownDuration = 0.25f;
    float m_maxUseInAirTime = 1;
    float m_maxLandCooldown = 0.4f;  // after take-off, before a landing can count
    std::optional<int> m_countLimit;
    float m_cooldown = 0;
    float m_currentCooldownDuration = 0;
    float m_force = 0;
    bool m_isUsedNow = false;  // the button is held and still pushes
    float m_useInAirTime = 0;
    float m_landCooldown = 0;
    bool m_isFlying = false;
    bool m_isJumping = false;
};

}  // namespace Gameplay::Cars::SpecialMovements

using Gameplay::Cars::SpecialMovements::Jump;
