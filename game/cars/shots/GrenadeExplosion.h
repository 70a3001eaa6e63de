#pragma once

#include <cstdint>
#include <vector>

#include "game/cars/shots/ExplosionDescription.h"
#include "game/core/EventManager.h"
#include "game/core/Order.h"
#include "game/core/Pool.h"

class Body;
class Car;
class CircleCollider;
class Collider;
class FixedJoint;
class PolygonCollider;
class VfxPoolObject;
struct MatchEnded;
enum class AudioIds;

/// An area effect in the arena: blast, cloud, healing field, shield, syphon or overcharge. A blast hurts the
/// car parts that enter it once; everything else happens here, step by step.
class GrenadeExplosion : public Component, public IPoolObjectController {
public:
    static constexpr int order = Order::areaEffects;

    enum class LogicType { Normal = 0, BubbleShield = 1, WallShield = 2 };

    // What it is, given by its template
    bool isDamageOverTime = false;  // damage and healing are spread over the window
    bool stayWithCar = false;       // moves along with the weapon that made it
    bool isSyphon = false;          // damage heals its owner
    float cooldownCoefficient = 0;  // above 0 an overcharge: factor of the owner's reload times

    int playerId = 0;
    /// A blast hurts one part of a car, not each of them.
    bool _damageDoneThisFrame = false;

    void Init(const ExplosionDescription& description);
    /// Off when on; on again when any durability is left. False when neither can be.
    bool Toggle();
    void TurnOff();
    void ApplyDamage(float value);
    /// What a shot looks like that ends on this shield; none for what it looks like anywhere.
    VfxPoolObject* hitVfx() const { return m_hitVfx.empty() ? nullptr : OfOwnSide(m_hitVfx); }

    /// What clings to ground, a machine or the shield before it starts nowhere else: it would hang in the
    /// air.
    bool CanStartOn(const Object* touched) const;
    /// The machine under this bubble; none when it has driven off.
    Car* CarInside() const;

    /// What it was spawned with.
    const ExplosionDescription& description() const { return m_description; }
    ExplosionDescription& description() { return m_description; }
    PoolObject* poolObject() const { return m_poolObject; }
    FixedJoint* shieldJoint() const { return m_shieldJoint; }
    LogicType logicType() const { return m_logicType; }
    bool IsShield() const { return m_logicType != LogicType::Normal; }
    bool IsActive() const { return m_isEnabled; }
    /// Of its life.
    float timeLeft() const { return _time; }
    bool IsStuckToTarget() const { return m_stuckToTarget; }
    bool ShouldStayWithSpawningCar() const { return stayWithCar; }
    float GetDamagePerSecond() const;
    /// Of a shield, from 0 to 1; 0 without a limit.
    float GetHealthPercent() const;
    float GetCooldownPercent() const;
    float GetCooldownDuration() const { return m_description.rechargeCooldownAfterDestroy; }

    // Whether this shield stands between an explosion and a car
    bool ProtectsWheelFromExplosion(Vector3 explosionLocation, float radius, CircleCollider* wheel) const;
    bool ProtectsCarFromExplosion(Vector3 explosionLocation, float radius) const;

    void SetupVisuals(int newPlayerId) { playerId = newPlayerId; }
    void SetupVFX() { AddVfx(m_vfx); }
    void OnMatchEnded(const MatchEnded& record);

    void OnCreateInPool(PoolObject& poolObject) override { m_poolObject = &poolObject; }
    void OnGetFromPool() override { m_alreadyPushed = false; }
    void OnRemoveToPool() override;
    void RemoveToPool() override;

    void OnAuthored() override;
    void OnCreate() override;
    void OnEnable() override;
    void OnFixedStep() override;
    void OnFrame() override;
    void OnTriggerEnter(const Contact& contact) override;
    void OnTriggerStay(const Contact& contact) override;

    static void Describe(auto& effect) {
        effect("_timeToLive", &GrenadeExplosion::_timeToLive);
        effect("_explosionTime", &GrenadeExplosion::_explosionTime);
        effect("m_logicType", &GrenadeExplosion::m_logicType);
        effect("m_explosionCollider", &GrenadeExplosion::m_explosionCollider);
        effect("isDamageOverTime", &GrenadeExplosion::isDamageOverTime);
        effect("stayWithCar", &GrenadeExplosion::stayWithCar);
        effect("m_stayWithTargetCar", &GrenadeExplosion::m_stayWithTargetCar);
        effect("isSyphon", &GrenadeExplosion::isSyphon);
        effect("cooldownCoefficient", &GrenadeExplosion::cooldownCoefficient);
        effect("m_vfx", &GrenadeExplosion::m_vfx);
        effect("m_endingVfx", &GrenadeExplosion::m_endingVfx);
        effect("m_hitVfx", &GrenadeExplosion::m_hitVfx);
        effect("_vfxSpawn", &GrenadeExplosion::_vfxSpawn);
        effect("stopFXSpawnOnExplosionEnd", &GrenadeExplosion::stopFXSpawnOnExplosionEnd);
        effect("m_removeFXOnExplosionEnd", &GrenadeExplosion::m_removeFXOnExplosionEnd);
        effect("hideOnExplosionEnd", &GrenadeExplosion::hideOnExplosionEnd);
        effect("offsetVertically", &GrenadeExplosion::offsetVertically);
        effect("deactivateSound", &GrenadeExplosion::deactivateSound);
        effect("m_shieldJoint", &GrenadeExplosion::m_shieldJoint);
        effect("m_poolObject", &GrenadeExplosion::m_poolObject);
    }

private:
    void Init();
    Collider* damageCollider() const;
    void SlowDown(float value);

    // The step, in its order
    void CloseWindow();
    void HurtTouched(float dt);
    void Heal(float dt, bool isWindowOpen);
    void UpdateHealth(float dt);
    void OnZeroHealth();
    void UpdatePush(float dt);

    static Body* BodyToStickTo(Collider& other, const GrenadeExplosion* effect);
    void StickTo(Body* body);
    uint32_t PushedLayers() const;
    float WorldRadius() const;
    bool ProtectsPoint(Vector2 explosion, Vector2 point) const;
    bool IsBehindWall(Vector2 explosion, Vector2 point) const;

    VfxPoolObject* OfOwnSide(const std::vector<Ref<VfxPoolObject>>& effects) const;
    void AddVfx(const std::vector<Ref<VfxPoolObject>>& effects);
    void RemoveVfx();

    float _timeToLive = 0.5f;     // 0 or less has no end
    float _explosionTime = 0.1f;  // the window: the beginning of its life, in which it hurts
    LogicType m_logicType = LogicType::Normal;
    Ref<CircleCollider> m_explosionCollider;
    bool m_stayWithTargetCar = false;  // sticks to the first thing that it touches
    std::vector<Ref<VfxPoolObject>> m_vfx;
    std::vector<Ref<VfxPoolObject>> m_endingVfx;
    std::vector<Ref<VfxPoolObject>> m_hitVfx;
    Ref<Object> _vfxSpawn;
    bool stopFXSpawnOnExplosionEnd = false;
    bool m_removeFXOnExplosionEnd = false;
    bool hideOnExplosionEnd = false;
    bool offsetVertically = false;
    AudioIds deactivateSound{};
    Ref<FixedJoint> m_shieldJoint;

    // The template's, which every use starts from
    float m_ownTimeToLive = 0;
    float m_ownExplosionTime = 0;

    bool m_isEnabled = false;
    float m_slowdown = 0;  // of the owner's car, by this shield
    float m_healingDone = 0;
    float _time = 0;  // of its life that is left
    float m_currentDurability = 0;
    float m_cooldown = 0;
    bool m_shouldDisappear = false;
    bool m_damageColliderEnabled = false;
    Ref<Car> m_car;  // in the cloud in the last step
    std::vector<Ref<GrenadeExplosion>> m_shieldsCollisions;
    Ref<Car> m_selfCar;
    Ref<PolygonCollider> m_selfCarCollider;
    Ref<FixedJoint> m_attachmentJoint;
    bool m_stuckToTarget = false;
    bool m_isOnCar = false;
    std::vector<Ref<VfxPoolObject>> m_spawnedVfx;
    Ref<PoolObject> m_poolObject;
    ExplosionDescription m_description;
    bool m_alreadyPushed = false;
};
