#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Color.h"
#include "engine/objects/Component.h"
#include "game/cars/body/IGameplayElement.h"
#include "game/cars/body/WeaponCache.h"
#include "game/core/Order.h"

class AnimatedCar;
class Body;
class CarPart;
class CarPartCustomization;
class CarPartWheel;
class CircleCollider;
class DamageFlashing;
class FreezeEffect;
class GrenadeExplosion;
class Material;
class ParticleSystem;
class RotationBehaviour;
class SecondaryWeaponCustomization;
class Slot;
struct CarKilled;
enum class AudioSources;
namespace Gameplay::Cars::SpecialMovements {
class Dash;
class Jump;
class SpecialMovement;
class Stomp;
}  // namespace Gameplay::Cars::SpecialMovements
namespace VModules::GameConfiguration::ConfigLoader {
struct MachinePresets;
}

/// A fighting car: what it consists of, how it drives, and what weapons, moves, players and bots can do with
/// it. Built from data alone; in menus the same car only poses.
class Car : public Component, public IGameplayElement {
public:
    static constexpr int order = Order::cars;

    enum class DamageType { Instantaneous = 0, Continuous = 1 };
    enum class DamageReason { Opponent = 0, DangerZone = 1 };
    enum class Parameter {
        MaxHealth = 0,
        Health = 1,
        JumpForce = 2,
        DangerZoneResistance = 3,
        HealthRecoveryMultiplier = 4,
    };

    /// What is counted for the report of a fight; -1 for what the car doesn't have.
    struct CarAnalytics {
        int stunned = 0;
        int frozen = 0;
        int dash = 0;
        int stomp = 0;
        int powershot = 0;
        int continuousShot = 0;
        int start_health = 0;
        int freeze_used = 0;
        int stun_used = 0;
        int opponent_frozen = 0;
        int opponent_stunned = 0;
        int gadget_used = 0;
        int gadget_ammo_left = 0;
        int shield_used = 0;

        bool operator==(const CarAnalytics&) const = default;
    };

    /// What the car's steps ask of a wheel again and again.
    struct WheelCache {
        explicit WheelCache(CarPartWheel* wheel);
        bool IsValid() const { return part; }

        Ref<CarPartWheel> part;
        Ref<Object> transform;
        Ref<CircleCollider> collider;
        Ref<Object> physicalWheelTransform;
        float radius = 0;  // unscaled
    };
    using WeaponCache = ::WeaponCache;
    using Jump = Gameplay::Cars::SpecialMovements::Jump;
    using Dash = Gameplay::Cars::SpecialMovements::Dash;
    using Stomp = Gameplay::Cars::SpecialMovements::Stomp;
    using SpecialMovement = Gameplay::Cars::SpecialMovements::SpecialMovement;
    using MachinePresets = VModules::GameConfiguration::ConfigLoader::MachinePresets;

    // Who it is
    const std::string& _carId() const { return m_carId; }
    void SetCarId(const std::string& id) { m_carId = id; }
    const std::string& bodyId() const { return m_bodyId; }
    /// Counted from 0; decides which moves are unlocked.
    int level() const { return m_level; }
    void level(int value);
    /// 1 or 2, and -1 before a fight. Moves the car to the physics layers of its side.
    int playerNumber() const { return m_playerNumber; }
    void playerNumber(int value);
    bool isMirrorOpponent() const { return m_isMirrorMode; }
    void isMirrorOpponent(bool value) { m_isMirrorMode = value; }
    GameplayElementMode mode() const override { return m_mode; }
    void mode(GameplayElementMode value) override;
    bool isInUI() const override { return m_mode == GameplayElementMode::UI; }
    bool isInGameplay() const override { return m_mode == GameplayElementMode::Gameplay; }

    // From spawning to the end of the fight
    /// A new car has no health: it must get some before its first step.
    void Init(const MachinePresets& carConfig, float initialHealth, float damageReduction, bool isFlipped,
              bool alternativeGravity, bool turnoverActive);
    void OnSpawn();
    void SetIsInGame();
    void InitMovementLocks();
    void InitAnalytics();
    void onRoundStarted();
    void onRoundFinished();

    // What it consists of
    CarPart* _bodyPart() const { return m_bodyPart; }
    /// The body part's object, or none.
    Object* body() const;
    /// The body part's object, or the car's own when there is no body part.
    Object& CarTransform() const;
    Body* mainRigidbody() const;
    Vector3 position() const;
    /// The body part's bodies: its own first, then the wheels'.
    std::vector<Body*> bodies() const;
    std::vector<CarPartWheel*> wheels() const;
    const std::vector<Ref<CarPart>>& Parts() const { return m_parts; }
    const std::vector<Ref<Slot>>& Slots() const { return m_slots; }
    AnimatedCar* animatedCar() const { return m_animatedCar; }

    // Health and damage
    float _health() const { return m_health; }
    float GetCurrentHealth() const { return m_health; }
    void SetCurrentHealth(float value) { m_health = value; }
    void SetInitialHealth(float value);
    float _maxHealth() const { return m_maxHealth; }
    float GetRemainingHealthRatio() const;
    void ApplyDamage(float damage, DamageType damageType, DamageReason reason);
    void ApplyDamageFromOpponent(float damage, DamageType damageType);
    void ApplyHeal(float amount, DamageType healType);
    /// A part touches a thing that hurts as long as it is touched; `contact` is none inside of triggers.
    void InDangerZone(Object& collidingObject, const Contact* contact);
    void EnterKillZone();
    void OnDebugKill();
    bool isInvulnerable() const { return false; }
    /// Factor of all damage.
    float damageReduction() const { return m_damageReduction; }
    void damageReduction(float value) { m_damageReduction = value; }
    bool ReceivedDamage() const { return m_receivedDamage; }
    /// "opponent", "walls", "wall", "danger_zone" or "debug".
    const std::string& lastHitBy() const { return m_lastHitBy; }
    void lastHitBy(std::string_view value) { m_lastHitBy = value; }
    /// Throws the car to one side and away from the ground it stands on.
    void PushByForce(Vector2 force, int direction);
    CarAnalytics analytics();

    // Death, which is final
    bool IsDead() const { return _dead; }
    void Kill();
    void ForceKill() { Kill(); }

    // Stun and freeze, in seconds that replace what was left
    void Stun(float length) { m_stunTime = length; }
    void Freeze(float length) { m_freezeTime = length; }
    bool isStunned() const { return m_isStunned; }
    bool isFrozen() const { return m_isFrozen; }

    // Area effects that belong to the car report themselves
    void OnShieldSpawned(GrenadeExplosion* shield);
    void OnShieldDisappeared(GrenadeExplosion* shield);
    void OnSyphonStarted(GrenadeExplosion* syphon);
    void OnSyphonEnded(GrenadeExplosion* syphon);
    void OnOverchargeStarted(GrenadeExplosion* overcharge);
    void OnOverchargeEnded(GrenadeExplosion* overcharge);
    bool IsShieldOn() const;
    GrenadeExplosion* GetBubble() const;
    bool IsInsideShield() const;
    bool IsCarProtectedFromExplosion(Vector3 origin, float radius) const;
    bool IsWheelProtectedFromExplosion(Vector3 origin, float radius, CircleCollider* wheel) const;
    bool HasSyphonsActive() const { return !m_activeSyphons.empty(); }
    /// Seconds until the last of them ends.
    float SyphonTimeLeft() const;
    GrenadeExplosion* GetActiveOvercharge() const;

    // Driving
    /// -1 drives towards -x, 1 towards +x, whichever way the car faces.
    float movementDirection() const { return m_movementDirection; }
    void movementDirection(float value);
    /// 0 when nobody has written the direction lately.
    float movementDirectionInLastFrames() const;
    bool isStopped() const;
    void SetMoveMultiplier(float multiplier) { m_movementDirection *= multiplier; }
    void AddSlowdown(float value) { m_selfSlowdown += value; }
    float GetSpeedMultiplier() const { return Clamp01(1 - m_selfSlowdown); }
    /// A wheel that left the ground a moment ago still counts as standing on it.
    bool isInTheAir();
    bool isInTheAirWithoutHysteresis();
    /// Where the ground below the wheels is, or straight down.
    Vector2 _downVector() const { return m_downVector; }
    /// Length of the car's last step; 0 while stunned.
    float CarDeltaTime() const { return m_carDeltaTime; }
    bool _pitchActive() const { return m_pitchActive; }
    bool IsCarOverturned() const;
    /// From a point to the nearest ground around it, 5 at most.
    float MinDistance(Vector2 pos) const;
    static Vector2 RadianToVector2(float radians);
    static Vector2 DegreeToVector2(float degrees);

    // Facing
    /// The car faces left.
    bool isFlipped() const { return m_isFlipped; }
    void isFlipped(bool value) { m_isFlipped = value; }
    /// 1 when it is seen facing right, -1 facing left.
    int direction() const;
    bool CanTurn();
    void Turn();
    /// Starts the turn animation, which turns the car when it shows its narrow side.
    void Flip();
    void UpdateFlipScale();
    /// A wall that sends cars back was touched.
    void ChangeDirection(int direction);

    // Moves
    void Register(SpecialMovement* movement);
    void Unregister(SpecialMovement* movement);
    Jump* jump() const { return m_jump; }
    Stomp* stomp() const { return m_stomp; }
    Dash* dash() const { return m_dash; }
    /// The wheels are carried by the body instead of rolling.
    bool isFixedJointWheels() const;
    void isFixedJointWheels(bool value);

    // Weapons
    /// Mounts a copy of a template into a slot, or on the body for slots below 0.
    CarPartWeapon* AddWeaponElement(CarPartWeapon* weaponTemplate, const std::string& weaponId, int slotId,
                                    bool ultimate, bool isGadget);
    CarPartWeapon* AddPart(CarPartWeapon* weaponTemplate, const std::string& weaponId, int slotId,
                           bool isGadget);
    CarPartWeapon* AddUltimate(CarPartWeapon* weaponTemplate, const std::string& weaponId);
    void ReplaceSecondaryWeapon(const std::string& newSecondaryWeaponId, int newSlotId);
    void RemoveSecondaryWeapon();
    CarPartWeapon* mainWeapon() const { return m_weapons.main(); }
    CarPartWeapon* ultimateWeapon() const { return m_weapons.ultimate(); }
    const WeaponCache::Weapons& Weapons() const { return m_weapons.all(); }
    const WeaponCache::Weapons& closeWeapons() const { return m_weapons.close(); }
    const WeaponCache::Weapons& gadgets() const { return m_weapons.gadgets(); }
    const WeaponCache::Weapons& rangeWeapons() const { return m_weapons.ranged(); }
    const WeaponCache::Weapons& rangeWeaponsVisible() const { return m_weapons.rangedVisible(); }
    const WeaponCache::Weapons& buttonWeapons() const { return m_weapons.buttons(); }
    /// Shows ranged weapons (0), close ones (1), either (2) or both (3).
    void SelectWeapon(int weapon);
    AudioSources GetCloseWeaponAudioSource() const;

    // Opponents
    std::vector<Ref<Car>> opponents;
    Car* opponentCar() const { return m_opponentCar; }
    void SelectTargetOpponent();
    void SetWeaponsAimTarget(Car* car);
    void OnCarKilled(const CarKilled& killed);

    // Looks
    Color GetSecondaryColor(bool mirrorMode) const;
    const std::vector<Ref<SecondaryWeaponCustomization>>& GetWeaponCustomization() const {
        return m_weaponCustomization;
    }
    const std::vector<Ref<CarPartCustomization>>& GetPartCustomization() const { return m_partCustomization; }
    void SetMaterial(Ref<Material> material);
    void EnableShadow();
    void InitRotationElements();
    /// In menus the wheels turn as the car is pushed along.
    void RotateWheels(float horisontalPosition);
    bool isAnimated() const;
    void isAnimated(bool value);
    // Called by the turn and jump clips
    void OnFlipEnded();
    void OnJumpAnimationEnded();

    // One way to read and write numbers of a car
    void SetParameter(Parameter parameter, float value);
    float GetParameter(Parameter parameter) const;

    // Set for each side or by whoever drives
    bool _allowAirControl = false;
    float _rotation = 0;  // wanted pitch: -1, 0 or 1
    bool _autoMove = false;
    float _airMovementSpeed = 40;
    float _maxAirMovementSpeed = 15;  // air control ends at this horizontal speed
    float turnoverAngle = 25;         // tilt below which the car helps itself no longer
    float turnoverForce = 5000;
    float turnDelay = 3;             // between two turns towards the opponent
    float dangerZonePenalty = 0.1f;  // part of the maximum health lost in a second

    void OnAuthored() override;
    void OnCreate() override;
    void OnEnable() override;
    void OnFixedStep() override;

    static void Describe(auto& car) {
        car("m_bodyId", &Car::m_bodyId);
        car("m_parts", &Car::m_parts);
        car("m_slots", &Car::m_slots);
        car("_airMovementSpeed", &Car::_airMovementSpeed);
        car("_maxAirMovementSpeed", &Car::_maxAirMovementSpeed);
        car("_maxSpeed", &Car::_maxSpeed);
        car("_maxPower", &Car::_maxPower);
        car("turnoverAngle", &Car::turnoverAngle);
        car("turnoverForce", &Car::turnoverForce);
        car("turnDelay", &Car::turnDelay);
        car("dangerZonePenalty", &Car::dangerZonePenalty);
        car("m_damageFlashing", &Car::m_damageFlashing);
        car("m_freezeEffect", &Car::m_freezeEffect);
        car("m_weaponCustomization", &Car::m_weaponCustomization);
        car("m_partCustomization", &Car::m_partCustomization);
        car("m_rotationBehaviourList", &Car::m_rotationBehaviourList);
        car("m_secondaryWeaponColors", &Car::m_secondaryWeaponColors);
        car("m_destroyedMaterial", &Car::m_destroyedMaterial);
        car("m_shadow", &Car::m_shadow);
        car("m_stunVFX", &Car::m_stunVFX);
        car("m_icePartFx", &Car::m_icePartFx);
        car("m_animatedCar", &Car::m_animatedCar);
        car("m_smokeFx", &Car::m_smokeFx);
        car("m_healthThreshold", &Car::m_healthThreshold);
        car("m_maxEmissionRate", &Car::m_maxEmissionRate);
        car("m_minEmissionRate", &Car::m_minEmissionRate);
        car("UpdateFlipScale", &Car::UpdateFlipScale);
        car("OnFlipEnded", &Car::OnFlipEnded);
        car("OnJumpAnimationEnded", &Car::OnJumpAnimationEnded);
    }

private:
    using Air = std::optional<bool>;

    // The step, in its order
    void UpdateWheels();
    bool UpdateStun(float dt);
    bool UpdateFreeze(float dt);
    void CalculateDownVector();
    void HelpOntoWheels();
    void FaceOpponent();
    void SteerInTheAir();
    void Pitch();
    bool CheckIsInTheAir(Air& cache, bool withHysteresis);

    void OnStunStarted();
    void OnStunEnded();
    void OnFreezeStarted();
    void OnFreezeEnded();
    void EnableFreezeVfx(bool enable);
    void Grind(float now);
    void UpdateSmoke();
    void DetachWheels();
    void DetachSecondaryWeapons();

    CarAnalytics m_analytics;
    std::string m_carId;
    float m_carDeltaTime = 0;
    Ref<Car> m_opponentCar;
    float m_movementDirection = 0;
    float m_movementDirectionLastTime = 0;
    std::string m_bodyId;
    bool _carOverturned = false;
    int _carOverturnDirection = 0;
    bool _dead = false;
    float m_maxHealth = 0;
    float _maxSpeed = 1200;
    float _maxPower = 800;
    float _turnReloadTime = 0;
    float m_health = 0;
    float m_healthRecoveryMultiplier = 1;
    Ref<CarPart> m_bodyPart;
    float _pitchForce = 0;
    float _pitchSpeed = 0;
    bool m_pitchActive = false;
    bool _turnoverActive = false;
    Vector2 m_downVector = {0, -1};
    bool _alternativeGravity = false;
    uint32_t _raycastMask = 0;
    bool _roundEnded = false;
    GameplayElementMode m_mode = GameplayElementMode::Gameplay;
    float m_damageReduction = 1;
    Ref<Material> m_destroyedMaterial;
    Air m_cachedIsInTheAir;
    Air m_cachedIsInTheAirWithoutHysteresis;
    Ref<Jump> m_jump;
    Ref<Stomp> m_stomp;
    float m_stunTime = 0;
    bool m_isStunned = false;
    float m_freezeTime = 0;
    bool m_isFrozen = false;
    Ref<Dash> m_dash;
    std::vector<Ref<SpecialMovement>> m_specialMovements;
    std::vector<Ref<SecondaryWeaponCustomization>> m_weaponCustomization;
    std::vector<Ref<CarPartCustomization>> m_partCustomization;
    std::vector<Ref<RotationBehaviour>> m_rotationBehaviourList;
    float m_dangerZoneResistance = 0;
    WeaponCache m_weapons;
    int m_level = 0;
    bool m_isFlipped = false;
    Ref<DamageFlashing> m_damageFlashing;
    Ref<FreezeEffect> m_freezeEffect;
    std::vector<Ref<CarPart>> m_parts;
    std::vector<Ref<Slot>> m_slots;
    std::vector<WheelCache> m_wheels;
    int m_playerNumber = -1;
    bool m_receivedDamage = false;
    bool m_isMirrorMode = false;
    std::vector<Color> m_secondaryWeaponColors;
    Ref<Object> m_shadow;
    Ref<Object> m_stunVFX;
    Ref<Object> m_icePartFx;
    Ref<AnimatedCar> m_animatedCar;
    Ref<ParticleSystem> m_smokeFx;
    float m_healthThreshold = 0.5f;
    float m_maxEmissionRate = 50;
    float m_minEmissionRate = 10;
    std::string m_lastHitBy;
    float m_nextGrindTime = 0;
    std::vector<Ref<GrenadeExplosion>> m_activeShields;
    std::vector<Ref<GrenadeExplosion>> m_activeSyphons;
    std::vector<Ref<GrenadeExplosion>> m_activeOvercharges;
    float m_selfSlowdown = 0;
};
