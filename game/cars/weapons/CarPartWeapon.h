/*
 * Gathers what a weapon's template says, what the weapon keeps track of while it runs, and the
 * calls by which cars and their controls use it. The public numbers describe the shot and the aim,
 * and Describe lists them with the private ones that are authored too. The behaviours are found on
 * the same object at creation and are null where the template lacks them, so the same class serves
 * guns, lasers, drills, shields and healers. Firing, aiming and looks share the timers and flags
 * at the end of the class.
 */
#pragma once

#include <cstdint>
#include <vector>

#include "engine/animation/AnimationId.h"
#include "game/cars/body/CarPart.h"
#include "game/cars/shots/ExplosionDescription.h"
#include "game/cars/weapons/WeaponChargeBehaviour.h"
#include "game/core/Order.h"

class AmmoSystem;
class Animator;
class CarPartCustomization;
class DrillBehaviour;
class HealBehaviour;
class IWeaponPlugin;
class LaserBehaviour;
class ReadyIndicator;
class RotationBehaviour;
class SecondaryWeaponCustomization;
class ShieldBehaviour;
class SpawnController;
class Sprite;
class TrajectoryRenderer;
class UltimateBehaviour;
class VfxPoolObject;
class WeaponProjectile;
// An enum class declared without its values already has a known size, so it can be a member or a
// return value here. Its definition must keep the default underlying type, int.
enum class AudioIds;
enum class AudioSources;

/// A weapon, gadget or ultimate on a car. What it does follows from its template: the behaviours beside it,
/// the shot or area effect that it releases, and the numbers here.
class CarPartWeapon : public CarPart {
public:
    static constexpr int order = Order::weapons;

    // Numbers that can be read and changed by kind. Counts travel as floats too and are rounded
    // when they are set.
    enum class Parameter {
        Damage = 0,
        CooldownCoefficient = 1,
        BulletsCount = 2,
        ExplosionRange = 3,
        BurstsCount = 4,
    };
    // What the animator shall show; the states exclude each other, and None clears both flags.
    enum class AnimationState { PreAttack = 0, Attack = 1, None = 2 };
    // Ids made from the names of the animator's flags, so the texts must match those names
    // exactly.
    struct AnimationProperties {
        int32_t stopped = AnimationId("Stopped");
        int32_t preAttack = AnimationId("PreAttack");
        int32_t attack = AnimationId("Attack");
    };

    // What a shot is
    Ref<WeaponProjectile> projectileTemplate;
    Ref<GrenadeExplosion> explosionTemplate;  // released with the shot, or instead of one
    // How often one attack fires its bullets; it multiplies `_bulletsCount` in bulletsCount(),
    // where less than 1 counts as 1.
    int _burstFireCount = 1;
    float _burstFireTimeBetweenShots = 0.1f;
    int _bulletsCount = 1;
    int _bulletsAngle = 0;  // width of the fan; a single shot is turned by it
    bool additionalBurstRandom = false;
    float accuracyAngle = 0;  // width of the spread of a whole shot
    float _despawnTime = 5;
    bool _useDespawnRadius = false;
    float _despawnRadius = 10;
    float _weaponDrop = 0;  // gravity of a shot; 0 flies straight
    float _startSpeed = 50;
    Vector2 _pushForce;
    // For a drill this is the gain for each second in which it does damage.
    float ultiGain = 0;

    // Aiming, in degrees relative to what it is mounted on
    float _weaponAngle = 0;  // where it shall point
    float _minAngle = 0;
    float _maxAngle = 360;
    float _aimSpeed = 100;
    // Has no effect in the step until `aimTarget` is set as well.
    bool autoAim = false;
    // Set while the game runs, not by the template. The `::` is needed because the method Car()
    // hides the type of that name inside this class.
    Ref<::Car> aimTarget;
    float hitDistance = 40;

    // Read by InitVisuals, so a later change shows only after another call of it.
    bool _displayWeapon = true;
    Ref<Sprite> _bottomSprite;  // its icon

    // Mounting
    void SetCar(::Car* car) override;
    void SetWeaponDamage(float value);
    // Sets the time before the booster's factor. The time since the last attack stays as it is.
    void SetReloadTime(float value) { m_reloadTime = value; }
    // Only sets the flag; InitVisuals must run afterwards to hide or show the picture.
    void SetIsUltimate(bool value) { m_isUltimate = value; }
    void SetExplosion(Ref<GrenadeExplosion> value) { explosionTemplate = value; }
    void InitVisuals();
    // Ranges and the cooldown factor are kept at 0 or above, counts are rounded first, and damage
    // is taken as it comes.
    void SetParameter(Parameter parameter, float value);
    float GetParameter(Parameter parameter) const;
    /// Factor of the reload time.
    float boosterCooldownCoefficient() const { return m_boosterCooldownCoefficient; }
    // Below 0 it is taken as 0, so the reload time can't turn negative through the factor.
    void boosterCooldownCoefficient(float value);

    // What it is
    ::Car* Car() const { return _car; }
    // False without a car, too.
    bool isCarAlive() const;
    bool isUltimate() const { return m_isUltimate; }
    /// A drill, which hurts what it touches.
    bool IsCloseWeapon() const;
    // A weapon with a shield or a healing behaviour.
    bool IsGadget() const;
    // Read from the template of the shot, like the two effects below, so it can be asked before
    // anything was fired. Without a template the answer is no.
    bool HasHomingBehaviour() const;
    bool HasFreezingEffect() const;
    bool HasStunEffect() const;
    /// Shots of one attack.
    int bulletsCount() const;
    // Null when the template has no such component, as with the behaviours below, and also before
    // OnCreate has looked for them.
    AmmoSystem* ammo() const { return m_ammo; }
    ShieldBehaviour* shieldBehaviour() const { return m_shieldBehaviour; }
    LaserBehaviour* laserBehaviour() const { return m_laserBehaviour; }
    HealBehaviour* healBehaviour() const { return m_healBehaviour; }
    UltimateBehaviour* ultimateBehaviour() const { return m_ultimateBehaviour; }
    WeaponChargeBehaviour* chargeBehaviour() const { return m_chargeBehaviour; }
    // Gathered from the object and what is below it when the template is authored, not searched
    // for at each call.
    const std::vector<Ref<SecondaryWeaponCustomization>>& GetWeaponCustomization() const {
        return m_weaponCustomization;
    }
    const std::vector<Ref<CarPartCustomization>>& GetPartCustomization() const { return m_partCustomization; }

    // Firing
    void Attack(bool fromBurst);
    bool IsReadyToUse() const;
    bool IsChargingTheAttack() const;
    // The time that counts for firing: 2 s with a factor of 0.5 make 1 s, and a factor of 0 leaves
    // no wait.
    float GetReloadTime() const { return m_reloadTime * m_boosterCooldownCoefficient; }
    float ReloadTimeLeft() const;
    /// How long it is at work as an ultimate; -1 without an end.
    float GetUltimateCooldown() const;
    /// Goes on firing while its button is held.
    bool ContinuousShoot() const { return m_continuousShoot; }
    void OnContinuousAttack();
    void OnBulletHit() { ++m_bulletHits; }
    void OnDespawn(WeaponProjectile* projectile);
    Vector3 GetFirePoint() const;

    // Aiming
    void SetWeaponAngle(Vector3 globalPosition);
    /// Points where `_weaponAngle` says, seen from the world, and stops turning.
    void SetWeaponAngle();
    /// The same, seen from what it is mounted on.
    void SetWeaponLocalAngle();
    // This and the two distances below are worked out when the weapon is created and are 0 before
    // that.
    float AIEffectiveDistance() const { return m_suggestedEffectiveDistance; }
    float MaxEffectiveDistance() const { return m_maxEffectiveDistance; }
    float MinEffectiveDistance() const { return m_minEffectiveDistance; }

    // Looks
    void SetChargeFill(float fill);
    // The step sets the state anew each time, so one set from elsewhere lasts until the next step
    // at most while the step runs.
    void SetAnimationState(AnimationState state);
    AudioSources GetCloseWeaponAudioSource() const;

    // Counted for the report of a fight
    int UsedInFightCount() const { return m_usedInFight; }
    int TurnedOnInFight() const { return m_turnedOnInFight; }
    int BulletHitsInRound() const { return m_bulletHits; }
    /// -1 for weapons that don't fire continuously.
    int ContinuousShotUsedNumber() const { return m_continuousShotUsedNumber; }

    // Fills lists that Describe covers, so it belongs to the making of the template. What Describe
    // leaves out, such as the behaviours, is looked up in OnCreate.
    void OnAuthored() override;
    void OnCreate() override;
    void OnFirstRun() override;
    void OnFixedStep() override;
    void OnTriggerStay(const Contact& contact) override;

    // Takes the base class's fields first. Each text is a key of its own, apart from the C++ name,
    // so renaming a field needn't change it. State of a running fight, such as `_time` or
    // `_burstFireLeft`, isn't listed.
    static void Describe(auto& weapon) {
        CarPart::Describe(weapon);
        weapon("_displayWeapon", &CarPartWeapon::_displayWeapon);
        weapon("m_continuousShoot", &CarPartWeapon::m_continuousShoot);
        weapon("m_weaponVisual", &CarPartWeapon::m_weaponVisual);
        weapon("_burstFireCount", &CarPartWeapon::_burstFireCount);
        weapon("_burstFireTimeBetweenShots", &CarPartWeapon::_burstFireTimeBetweenShots);
        weapon("_bulletsCount", &CarPartWeapon::_bulletsCount);
        weapon("_bulletsAngle", &CarPartWeapon::_bulletsAngle);
        weapon("additionalBurstRandom", &CarPartWeapon::additionalBurstRandom);
        weapon("accuracyAngle", &CarPartWeapon::accuracyAngle);
        weapon("m_reloadTime", &CarPartWeapon::m_reloadTime);
        weapon("m_weaponDamage", &CarPartWeapon::m_weaponDamage);
        weapon("projectileTemplate", &CarPartWeapon::projectileTemplate);
        weapon("m_firePointElement", &CarPartWeapon::m_firePointElement);
        weapon("_ricochetActive", &CarPartWeapon::_ricochetActive);
        weapon("_ricochetHits", &CarPartWeapon::_ricochetHits);
        weapon("_ricochetDamagePercent", &CarPartWeapon::_ricochetDamagePercent);
        weapon("explosionTemplate", &CarPartWeapon::explosionTemplate);
        weapon("m_explosionDescription", &CarPartWeapon::m_explosionDescription);
        weapon("_despawnTime", &CarPartWeapon::_despawnTime);
        weapon("_useDespawnRadius", &CarPartWeapon::_useDespawnRadius);
        weapon("_despawnRadius", &CarPartWeapon::_despawnRadius);
        weapon("_weaponDrop", &CarPartWeapon::_weaponDrop);
        weapon("_startSpeed", &CarPartWeapon::_startSpeed);
        weapon("_acceleration", &CarPartWeapon::_acceleration);
        weapon("_pushForce", &CarPartWeapon::_pushForce);
        weapon("_attackPaticles", &CarPartWeapon::_attackPaticles);
        weapon("_bottomSprite", &CarPartWeapon::_bottomSprite);
        weapon("m_readinessIndicator", &CarPartWeapon::m_readinessIndicator);
        weapon("_weaponAngle", &CarPartWeapon::_weaponAngle);
        weapon("_minAngle", &CarPartWeapon::_minAngle);
        weapon("_maxAngle", &CarPartWeapon::_maxAngle);
        weapon("_aimSpeed", &CarPartWeapon::_aimSpeed);
        weapon("autoAim", &CarPartWeapon::autoAim);
        weapon("hitDistance", &CarPartWeapon::hitDistance);
        weapon("_shootSoundType", &CarPartWeapon::_shootSoundType);
        weapon("m_muzzleFlashTemplates", &CarPartWeapon::m_muzzleFlashTemplates);
        weapon("_muzzleFlashSpawn", &CarPartWeapon::_muzzleFlashSpawn);
        weapon("m_firstPlayerVisual", &CarPartWeapon::m_firstPlayerVisual);
        weapon("m_secondPlayerVisual", &CarPartWeapon::m_secondPlayerVisual);
        weapon("m_animator", &CarPartWeapon::m_animator);
        weapon("ultiGain", &CarPartWeapon::ultiGain);
        weapon("m_recoil", &CarPartWeapon::m_recoil);
        weapon("m_weaponCustomization", &CarPartWeapon::m_weaponCustomization);
        weapon("m_partCustomization", &CarPartWeapon::m_partCustomization);
        weapon("m_rotationParts", &CarPartWeapon::m_rotationParts);
    }

private:
    using ChargeType = WeaponChargeBehaviour::ParameterType;
    /// What the projectiles of one attack share, and how one of them starts.
    struct Shot {
        int layer = 0;
        int explosionLayer = -1;
        bool isBeam = false;
        float angle = 0;
        Vector2 offset;
    };

    void InitAnimator();
    void UpdateCharging(float dt);
    void UpdateDrill(float dt);

    // An attack
    bool HasAmmo() const;
    bool MayShoot() const;
    void ToggleShield();
    void StartUltimate();
    bool PassLaser();
    void CountShot();
    void Recoil();
    void AttackWithBullet(WeaponProjectile* shot);
    void ShootProjectile(const Shot& shot);
    void AttackWithExplosion(GrenadeExplosion* effect);
    void PlayFX();
    float Charged(ChargeType type, float usual) const;
    static SpawnController* Spawns();

    // Aiming
    void SetWeaponLocalAngleLerp();
    float GetWorldScaledRotation(float angle) const;
    /// Where a piece of the weapon is without the squash that a turn gives the car's picture.
    Matrix Steady(const Object& piece) const;
    void CalculateDistances();
    void UpdateTrajectory();
    void UpdateInitialRotations();

    // Also decides whether OnCreate starts the count of continuous shots at 0.
    bool m_continuousShoot = false;
    Ref<Object> m_weaponVisual;
    // Follow-up shots that the current burst still owes; the step calls Attack(true) while it is
    // above 0.
    int _burstFireLeft = 0;
    // Pause before the next of them. It falls in each step, below 0 as well, and the shot may
    // leave from 0 down.
    float _burstFireReload = 0;
    float m_reloadTime = 0;
    // For a drill this is damage per second: 30 at a step of 0.02 s takes 0.6.
    float m_weaponDamage = 0;
    bool m_isUltimate = false;
    // 1 leaves the reload time as it is.
    float m_boosterCooldownCoefficient = 1;
    Ref<AmmoSystem> m_ammo;
    Ref<UltimateBehaviour> m_ultimateBehaviour;
    Ref<LaserBehaviour> m_laserBehaviour;
    Ref<ShieldBehaviour> m_shieldBehaviour;
    Ref<HealBehaviour> m_healBehaviour;
    Ref<DrillBehaviour> m_drillBehaviour;
    Ref<WeaponChargeBehaviour> m_chargeBehaviour;
    Ref<TrajectoryRenderer> m_trajectory;
    // Plain pointers that own nothing. They are gathered once in OnCreate, so a plugin added later
    // isn't in the list.
    std::vector<IWeaponPlugin*> m_plugins;  // on the same object
    float _time = 0;                        // since the last attack started
    // If the template names none, the child "FirePoint" is taken, and failing that the weapon's
    // own object.
    Ref<Object> m_firePointElement;
    bool _ricochetActive = false;
    int _ricochetHits = 1;
    float _ricochetDamagePercent = 100;
    ExplosionSerializedDescription m_explosionDescription;
    float _acceleration = 10;
    Ref<Object> _attackPaticles;
    // Holds for one step: cleared early in it and applied to `_attackPaticles` near its end.
    bool _showParticles = false;
    Ref<ReadyIndicator> m_readinessIndicator;
    std::vector<Ref<SecondaryWeaponCustomization>> m_weaponCustomization;
    std::vector<Ref<CarPartCustomization>> m_partCustomization;
    std::vector<Ref<RotationBehaviour>> m_rotationParts;
    // While this is set, each step turns the weapon a bit further.
    bool _slowMoveToAngle = false;
    float _oldAngle = 0;
    // Grows with the car's time and starts over in each step that follows a target.
    float _aimTime = 0;
    float m_suggestedEffectiveDistance = 0;
    float m_maxEffectiveDistance = 0;
    float m_minEffectiveDistance = 0;
    AudioIds _shootSoundType{};
    Ref<Object> m_chargeFill;
    std::vector<Ref<VfxPoolObject>> m_muzzleFlashTemplates;  // one for each player
    Ref<Object> _muzzleFlashSpawn;
    Ref<VfxPoolObject> m_muzzleFlashPool;
    // SetCar shows one of these two: this one unless the car is the mirrored opponent.
    Ref<Object> m_firstPlayerVisual;
    Ref<Object> m_secondPlayerVisual;
    // May come from the template, but is replaced by that of the active picture when it is off.
    Ref<Animator> m_animator;
    AnimationProperties m_animationProperties;
    float m_recoil = 0;
    int m_usedInFight = 0;
    int m_turnedOnInFight = 0;
    int m_bulletHits = 0;
    int m_continuousShotUsedNumber = -1;
};
