/*
 * Use throws the car against its down vector and starts the cooldown, and StartUsing adds a hold
 * that pushes on for a limited time. OnFixedUpdate runs the timers, applies the push and lets
 * FollowFlight detect take-off and landing. m_isFlying covers any flight, m_isJumping only one
 * that a jump or push began.
 */
#include "game/cars/moves/Jump.h"

#include "engine/objects/Known.h"
#include "engine/physics/Body.h"
#include "game/cars/body/AnimatedCar.h"
#include "game/cars/body/Car.h"
#include "game/core/audio/AudioController.h"

namespace Gameplay::Cars::SpecialMovements {

static const Known<Jump> known("Jump");

void Jump::OnAuthored() {
    // Negative authored values become zero, which switches that part off.
    m_pressInAirCoefficient = std::max(m_pressInAirCoefficient, 0.0f);
    m_maxUseInAirTime = std::max(m_maxUseInAirTime, 0.0f);
    m_maxLandCooldown = std::max(m_maxLandCooldown, 0.0f);
}

bool Jump::isMovementAvailableToUse() const {
    return SpecialMovement::isMovementAvailableToUse() && car()->_bodyPart() && m_cooldown <= 0 &&
           !car()->isInTheAir();
}

float Jump::cooldownFillPercent() const {
    if (!isMovementExists()) return 0;
    if (m_currentCooldownDuration <= 0) return 1;
    return 1 - Clamp01(m_cooldown / m_currentCooldownDuration);
}

bool Jump::Use() {
    if (!isMovementAvailableToUse()) return false;
    AudioController::Play(AudioIds::MachineJump);
    DisableForTime(m_cooldownDuration);
    Body& body = *car()->mainRigidbody();
    // Added to the present velocity, so a falling car rises less.
    body.velocity(body.velocity() - car()->_downVector() * m_force);
    m_isFlying = m_isJumping = true;
    m_landCooldown = m_maxLandCooldown;
    car()->animatedCar()->OnJumpStarted();
    IncreaseUsageCount();
    return true;
}

void Jump::StartUsing() {
    if (Use()) StartHolding();
}

void Jump::StartHolding() {
    m_isUsedNow = true;
    m_useInAirTime = m_maxUseInAirTime;
}

void Jump::DisableForTime(float cooldownDuration) {
    // The full length is stored beside the countdown so that cooldownFillPercent measures against
    // the cooldown actually running.
    m_cooldown = m_currentCooldownDuration = cooldownDuration;
}

void Jump::OnFixedUpdate(float dt) {
    m_cooldown = std::max(0.0f, m_cooldown - dt);
    m_landCooldown = std::max(0.0f, m_landCooldown - dt);
    if (m_isUsedNow && m_useInAirTime <= 0) {
        m_isUsedNow = false;
        return;
    }
    if (m_isUsedNow) PushWhileHeld(dt);
    FollowFlight();
}

void Jump::PushWhileHeld(float dt) {
    m_useInAirTime = std::max(0.0f, m_useInAirTime - dt);
    Body& body = *car()->mainRigidbody();
    // With a force of 10, a coefficient of 1.3 and a step of 0.02, each step adds 0.26.
    body.velocity(body.velocity() - car()->_downVector() * dt * m_force * m_pressInAirCoefficient);
    m_isFlying = m_isJumping = true;
}

/// A car that drives off an edge flies as well.
void Jump::FollowFlight() {
    if (car()->isInTheAir()) {
        // Only the change from ground to air starts the timer; restarting it in each step would
        // put off the landing.
        if (!m_isFlying) m_landCooldown = m_maxLandCooldown;
        m_isFlying = true;
    }
    // Just after take-off the car may still touch the ground. Without the timer that would count
    // as a landing and end the jump.
    if (car()->isInTheAirWithoutHysteresis() || m_landCooldown > 0) return;
    m_isJumping = false;
    // The flag is cleared right after, so a car resting on the ground doesn't repeat the sound.
    if (m_isFlying) AudioController::Play(AudioIds::MachineLand);
    m_isFlying = false;
}

}  // namespace Gameplay::Cars::SpecialMovements
