/*
 * Handles the jump button of a car that can slam down out of a jump. A press goes to Jump while no
 * jump is running and to StartStomp while one is. From then on OnFixedUpdate adds downward speed
 * step by step until the ground is met, and LandEffect ends the jump, blocks it for a while and
 * spawns the blast. Continuous collision mode is switched on with the stomp and stays on for a set
 * time after landing.
 */
#include "game/cars/moves/Stomp.h"

#include "engine/objects/Known.h"
#include "engine/physics/Body.h"
#include "game/arena/ArenaController.h"
#include "game/cars/body/AnimatedCar.h"
#include "game/cars/body/Car.h"
#include "game/cars/body/CarPartWheel.h"
#include "game/cars/moves/Jump.h"
#include "game/cars/shots/GrenadeExplosion.h"
#include "game/cars/shots/SpawnController.h"
#include "game/configuration/Config.h"
#include "game/core/audio/AudioController.h"

namespace Gameplay::Cars::SpecialMovements {

static const Known<Stomp> known("Stomp");

void Stomp::OnAuthored() {
    // A negative force would push the car against its own down direction; 0 makes isMovementExists
    // report that there is no stomp.
    m_force = std::max(m_force, 0.0f);
    m_jumpCooldownAfterStomping = std::max(m_jumpCooldownAfterStomping, 0.0f);
}

bool Stomp::isMovementExists() const {
    return isOn() && m_force > 0;
}

bool Stomp::isMovementAvailableToUse() const {
    Jump* jump = car()->jump();
    // A stomp needs a running jump, and either one the player no longer controls or one whose
    // cooldown has filled up to 1.
    return SpecialMovement::isMovementAvailableToUse() && jump && jump->isMovementUsing() &&
           (!jump->isMovementControllingByPlayer() || jump->cooldownFillPercent() >= 1);
}

float Stomp::damage() const {
    const auto* moves = Config::specialMovements();
    // The damage comes from the shared configuration, not from m_landEffectSettings, and is 0
    // without a configuration.
    return moves ? GetProgressionValue(moves->stompDamageProgression, 0.0f) : 0;
}

float Stomp::GetDamageAtLevel(int level) {
    const auto* moves = Config::specialMovements();
    if (!moves || moves->stompDamageProgression.empty()) return 0;
    int last = static_cast<int>(moves->stompDamageProgression.size()) - 1;
    // The level is an index from 0 and is clamped: with five entries, level 7 reads entry 4 and
    // level -1 reads entry 0.
    return moves->stompDamageProgression[static_cast<size_t>(std::clamp(level, 0, last))];
}

void Stomp::StartUsing() {
    Jump* jump = car()->jump();
    if (!jump) return;
    if (jump->isMovementUsing())
        StartStomp();
    else
        jump->StartUsing();
}

void Stomp::StopUsing() {
    // Only the jump is told of the release; a stomp that has begun runs on until it lands.
    if (Jump* jump = car()->jump()) jump->StopUsing();
}

void Stomp::Use() {
    Jump* jump = car()->jump();
    if (!jump) return;
    if (jump->isMovementUsing())
        StartStomp();
    else
        jump->Use();
}

void Stomp::StartStomp() {
    if (!isMovementAvailableToUse()) return;
    m_isStomping = true;
    // Stays on past the landing; OnFixedUpdate switches it off again.
    isContinuousCollisionMode(true);
    IncreaseUsageCount();
    car()->animatedCar()->OnStompingStarted();
}

void Stomp::OnFixedUpdate(float dt) {
    if (m_isStomping) {
        // The floor check on the body part also ends a stomp that comes down on the roof, where
        // the car may still count as being in the air.
        if (!car()->isInTheAir() || car()->_bodyPart()->HasFloorCollision()) {
            m_timeAfterStomping = 0;
            m_isStomping = false;
            LandEffect();
            car()->animatedCar()->OnStompingEnded();
        }
        Body& body = *car()->mainRigidbody();
        constexpr float fastest = 80;  // physics carries nothing faster than 100
        // The speed is checked before the push is added, so it can end a little above the limit:
        // at 79, a force of 300 and a step of 0.02 s add 6 and give 85.
        if (body.velocity().Length() < fastest)
            body.velocity(body.velocity() + car()->_downVector() * dt * m_force);
    } else if (isContinuousCollisionMode()) {
        m_timeAfterStomping += dt;
        // The time counts from the landing, so a duration of 0 ends the mode in the next step that
        // takes time.
        if (m_timeAfterStomping > m_durationAfterStompingWithContinuousCollisionMode)
            isContinuousCollisionMode(false);
    }
}

void Stomp::LandEffect() {
    if (Jump* jump = car()->jump()) {
        jump->End();  // on its roof a car may be in the air for a while yet
        jump->DisableForTime(m_jumpCooldownAfterStomping);
    }
    EventManager::Raise(AddShake(m_shakeAmount));
    AudioController::Play(AudioIds::Stomp);
    ArenaController* arena = ArenaController::m_instance;
    if (!m_landEffect || !arena) return;
    auto blow = ExplosionDescription::GetPrepared(m_landEffect, car()->playerNumber());
    // Writes the damage of the settings too, so the line that sets damage() has to come after it.
    blow.SetSerializedDescription(m_landEffectSettings);
    blow.position = Vector3(LandedCenter());
    blow.damage = damage();
    arena->m_spawnController->Spawn(blow);
}

// Averages the wheels that touch the ground, so wheels at x 2 and 4 give 3. With no wheel down, as
// on the roof, the car's own position is used.
Vector2 Stomp::LandedCenter() const {
    Vector2 sum;
    float count = 0;
    for (CarPartWheel* wheel : car()->wheels())
        if (!wheel->InAir(false)) {
            sum += wheel->_rigidbody->position();
            ++count;
        }
    return count > 0 ? sum / count : car()->position().flat();
}

}  // namespace Gameplay::Cars::SpecialMovements
