#pragma once

#include "game/cars/effects/AddShake.h"
#include "game/cars/moves/SpecialMovement.h"
#include "game/cars/shots/ExplosionDescription.h"

namespace Gameplay::Cars::SpecialMovements {

/// Drives a jumping car back down to the ground, where it lands with a blow. Cars that have it route their
/// jump button through it: the first press jumps, the next one stomps.
class Stomp : public SpecialMovement {
public:
    /// The button goes down: jumps, or stomps out of a jump.
    void StartUsing();
    void StopUsing();
    /// The same without pushing the jump on.
    void Use();

    bool isMovementExists() const override;
    bool isMovementAvailableToUse() const override;
    bool isMovementControllingByPlayer() const override { return false; }
    bool isMovementUsing() const override { return m_isStomping; }

    float damage() const;
    float GetRadius() const { return m_landEffectSettings.range; }
    static float GetDamageAtLevel(int level);

    void OnFixedUpdate(float dt) override;
    void OnAuthored() override;

    static void Describe(auto& stomp) {
        SpecialMovement::Describe(stomp);
        stomp("m_force", &Stomp::m_force);
        stomp("m_durationAfterStompingWithContinuousCollisionMode",
              &Stomp::m_durationAfterStompingWithContinuousCollisionMode);
        stomp("m_jumpCooldownAfterStomping", &Stomp::m_jumpCooldownAfterStomping);
        stomp("m_shakeAmount", &Stomp::m_shakeAmount);
        stomp("m_landEffect", &Stomp::m_landEffect);
        stomp("m_landEffectSettings", &Stomp::m_landEffectSettings);
    }

private:
    void StartStomp();
    void LandEffect();
    Vector2 LandedCenter() const;

    float m_force = 300;
    float m_durationAfterStompingWithContinuousCollisionMode = 0;
    float m_jumpCooldownAfterStomping = 0;
    AddShake::ShakeAmount m_shakeAmount = AddShake::ShakeAmount::None;
    Ref<GrenadeExplosion> m_landEffect;
    ExplosionSerializedDescription m_landEffectSettings = ExplosionSerializedDescription::defaultValues();
    bool m_isStomping = false;
    float m_timeAfterStomping = 0;
};

}  // namespace Gameplay::Cars::SpecialMovements

using Gameplay::Cars::SpecialMovements::Stomp;
