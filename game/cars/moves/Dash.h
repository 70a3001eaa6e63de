#pragma once

#include "game/cars/effects/AddShake.h"
#include "game/cars/moves/SpecialMovement.h"
#include "game/cars/shots/ExplosionDescription.h"

class Body;
class VfxPoolObject;

namespace Gameplay::Cars::SpecialMovements {

/// Shoots the car along its own axis, as one rigid piece, until its time is up or something stops it hard.
class Dash : public SpecialMovement {
public:
    /// Towards +x for 1, towards -x for -1.
    void Use(int movementDirection);
    /// Where the car is driven now.
    void Use() { Use(nextDirection()); }
    int nextDirection() const;
    /// Ends it in its tracks: a wreck must get its weight back.
    void Cancel();

    bool isMovementExists() const override;
    bool isMovementAvailableToUse() const override;
    bool isMovementControllingByPlayer() const override { return false; }
    bool isMovementUsing() const override { return m_isDashing; }
    /// From 0 at the start of a dash to 1 when the next is ready.
    float cooldownFillPercent() const;

    /// Along the car's body, to where it is seen facing.
    Vector2 carWorldDirection() const;
    float dashWorldHorisontalDirection() const;
    Vector2 dashWorldDirection() const;
    bool isForwardDashing() const;
    float damage() const;

    void OnFixedUpdate(float dt) override;
    void OnDisable() override;

    static void Describe(auto& dash) {
        SpecialMovement::Describe(dash);
        dash("m_velocity", &Dash::m_velocity);
        dash("m_inertiaAfterDashing", &Dash::m_inertiaAfterDashing);
        dash("m_velocityDecelerationForStopDashing", &Dash::m_velocityDecelerationForStopDashing);
        dash("m_massPercentInDashing", &Dash::m_massPercentInDashing);
        dash("m_dashDuration", &Dash::m_dashDuration);
        dash("m_cooldownDuration", &Dash::m_cooldownDuration);
        dash("m_shakeAmountOnCollision", &Dash::m_shakeAmountOnCollision);
        dash("m_effectOnCollision", &Dash::m_effectOnCollision);
        dash("m_effectOnCollisionSettings", &Dash::m_effectOnCollisionSettings);
        dash("m_clash", &Dash::m_clash);
        dash("m_trailEffect", &Dash::m_trailEffect);
    }

private:
    struct PhysicalPartData {
        Ref<Body> body;
        float mass = 0;
        float gravityScale = 0;
    };

    static bool IsSurface(const Object& object);
    void Prepare();
    void Restore(Vector2 velocity);
    bool TryStopDashing();
    void StartEffect();
    void CollisionEffect();
    void End(Vector2 velocity);

    float m_velocity = 0;
    float m_inertiaAfterDashing = 0;
    float m_velocityDecelerationForStopDashing = 0;  // below this part of the speed it has hit something
    float m_massPercentInDashing = 0;
    float m_dashDuration = 0;
    float m_cooldownDuration = 0;
    AddShake::ShakeAmount m_shakeAmountOnCollision = AddShake::ShakeAmount::None;
    Ref<GrenadeExplosion> m_effectOnCollision;
    ExplosionSerializedDescription m_effectOnCollisionSettings =
        ExplosionSerializedDescription::defaultValues();
    Ref<VfxPoolObject> m_clash;  // where the car's end has hit something
    Ref<Object> m_trailEffect;
    std::vector<PhysicalPartData> m_physicalCache;
    bool m_isDashing = false;
    float m_dashTime = 0;
    bool m_isFirstDashingFrame = false;
    float m_cooldown = 0;
    int m_worldMovementDirection = 0;
};

}  // namespace Gameplay::Cars::SpecialMovements

using Gameplay::Cars::SpecialMovements::Dash;
