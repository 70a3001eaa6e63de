#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Color.h"
#include "game/cars/shots/BulletDescription.h"
#include "game/cars/shots/IWeaponProjectilePlugin.h"
#include "game/core/EventManager.h"
#include "game/core/Pool.h"

class BeamRenderer;
class Body;
class BulletChargeVisual;
class Car;
class Collider;
class FixedJoint;
class SecondaryWeaponCustomization;
class Sprite;
class SpriteRenderer;
class TrailCleaner;
class VfxPoolObject;
struct MatchEnded;

/// A shot in the arena: bullet, pellet, rocket, grenade, mine or beam. The physics world moves it; it counts
/// its life, answers to what it touches and goes back to its pool. What hits a car's trigger is dealt with by
/// the part that was hit.
class WeaponProjectile : public Component, public IPoolObjectController {
public:
    using PluginAction = ProjectilePluginAction;

    // What it is, given by its template
    bool isGrenade = false;        // grenade or mine: not turned to its flight
    bool collideWithCars = false;  // else it flies through them
    bool stickToCar = false;
    bool noDamageOnImpact = false;
    bool explodeOnImpact = false;
    bool explodeOnCarImpact = false;
    bool damageOverTime = false;  // its damage is spread over its life
    float _gravityScale = 0;      // by which bots reckon its flight

    bool _damageDone = false;

    /// Brings it into play.
    void Init(const BulletDescription& description, Object* parent, Vector2 localScale, bool isMirrorMode,
              Color secondaryColor);
    /// The scale on its template, whatever it was since.
    Vector2 GetInitialBulletScale();

    int playerNumber() const { return m_description.playerNumber; }
    void playerNumber(int value) { m_description.playerNumber = value; }
    const std::optional<AirStrikeSettings>& AirStrikeSettings() const {
        return m_description.airStrikeSettings;
    }
    float startSpeed() const { return m_description.startSpeed; }
    float despawnTime() const { return m_description.despawnTime; }
    /// Of its life.
    float timeLeft() const { return _time; }
    float damage() const { return m_description.damage; }
    Vector2 pushForce() const { return m_description.pushForce; }
    float ultimateGain() const { return m_description.ultimateGain; }
    /// 0 without an explosion.
    float explosionRange() const;
    float GetDamagePerSecond() const;
    bool UseExplosionSound() const { return explosionRange() > 2; }
    PoolObject* poolObject() const { return m_poolObject; }

    bool beam() const { return _beam; }
    bool stuck() const { return _stuck; }
    Body* body() const { return _rigidbody; }
    Collider* collider() const { return m_collider; }
    Vector2 velocity() const;
    void velocity(Vector2 value);
    /// -1 when its object is mirrored.
    int sourceDirection() const;
    uint32_t BeamCollisionMask() const;
    void BeamLength(float value);
    bool HasHomingBehaviour() const;
    bool IsFixedHoming() const;

    /// Ends it, unless it is a beam: effect, explosion, back to the pool.
    void DestroyProjectile(bool hitSomething, Vector3 point);
    /// Releases its explosion, once.
    void Explode();
    /// Tells the weapon that it hit.
    void OnBulletHit();
    void OnMatchEnded(const MatchEnded& record);

    void OnCreateInPool(PoolObject& poolObject) override { m_poolObject = &poolObject; }
    void OnGetFromPool() override;
    void OnRemoveToPool() override;
    void RemoveToPool() override;

    void OnAuthored() override;
    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;
    void OnTriggerEnter(const Contact& contact) override;
    void OnTriggerStay(const Contact& contact) override;
    void OnTriggerExit(const Contact& contact) override;
    void OnContactBegin(const Contact& contact) override;
    void OnContactStay(const Contact& contact) override;

    static void Describe(auto& projectile) {
        projectile("m_firstPlayerVisual", &WeaponProjectile::m_firstPlayerVisual);
        projectile("m_secondPlayerVisual", &WeaponProjectile::m_secondPlayerVisual);
        projectile("m_varianceVisual", &WeaponProjectile::m_varianceVisual);
        projectile("m_playerSprite", &WeaponProjectile::m_playerSprite);
        projectile("m_mirrorSprite", &WeaponProjectile::m_mirrorSprite);
        projectile("m_trailCleaner", &WeaponProjectile::m_trailCleaner);
        projectile("_rigidbody", &WeaponProjectile::_rigidbody);
        projectile("_gravityScale", &WeaponProjectile::_gravityScale);
        projectile("_beam", &WeaponProjectile::_beam);
        projectile("m_beamRenderer", &WeaponProjectile::m_beamRenderer);
        projectile("m_firstPlayerBeamCollisionMask", &WeaponProjectile::m_firstPlayerBeamCollisionMask);
        projectile("m_secondPlayerBeamCollisionMask", &WeaponProjectile::m_secondPlayerBeamCollisionMask);
        projectile("_explodeOnDespawn", &WeaponProjectile::_explodeOnDespawn);
        projectile("m_impactVfx", &WeaponProjectile::m_impactVfx);
        projectile("m_expireVfx", &WeaponProjectile::m_expireVfx);
        projectile("isGrenade", &WeaponProjectile::isGrenade);
        projectile("collideWithCars", &WeaponProjectile::collideWithCars);
        projectile("stickToCar", &WeaponProjectile::stickToCar);
        projectile("noDamageOnImpact", &WeaponProjectile::noDamageOnImpact);
        projectile("explodeOnImpact", &WeaponProjectile::explodeOnImpact);
        projectile("explodeOnCarImpact", &WeaponProjectile::explodeOnCarImpact);
        projectile("damageOverTime", &WeaponProjectile::damageOverTime);
        projectile("m_secondaryWeaponCustomization", &WeaponProjectile::m_secondaryWeaponCustomization);
        projectile("m_collider", &WeaponProjectile::m_collider);
    }

private:
    using Hook = PluginAction (IWeaponProjectilePlugin::*)(const Contact&);

    void AddToDangerousObjects();
    void ShowOwner(bool isMirrorMode, Color secondaryColor);
    void TurnToFlight();
    void HurtTouchedCar(float dt);
    void UpdateBeam(float dt);
    void HurtAlongBeam(Collider& hit, float dt);
    void Expire();
    void HitShield(Object& effect);
    void LoseFireUnlessOn(const Object* other);
    VfxPoolObject* ImpactOn(const Object& other) const;
    void End(VfxPoolObject* effect, Vector3 point);
    void Reflect(Vector2 normal, Vector2 point);
    void StickTo(Car& car);
    /// Whether a plug-in has dealt with the contact.
    bool AskPlugins(Hook hook, const Contact& contact);
    void RememberCar(const Contact& contact);
    void PlayImpact() const;

    Ref<Object> m_firstPlayerVisual;
    Ref<Object> m_secondPlayerVisual;
    Ref<SpriteRenderer> m_varianceVisual;
    Ref<Sprite> m_playerSprite;
    Ref<Sprite> m_mirrorSprite;
    std::vector<Ref<TrailCleaner>> m_trailCleaner;
    Ref<Body> _rigidbody;
    bool _beam = false;
    Ref<BeamRenderer> m_beamRenderer;
    std::vector<std::string> m_firstPlayerBeamCollisionMask;  // names of layers
    std::vector<std::string> m_secondPlayerBeamCollisionMask;
    bool _explodeOnDespawn = false;
    Ref<VfxPoolObject> m_impactVfx;
    Ref<VfxPoolObject> m_expireVfx;
    Ref<SecondaryWeaponCustomization> m_secondaryWeaponCustomization;
    Ref<Collider> m_collider;

    bool _stuck = false;
    bool _exploded = false;
    float _time = 0;  // of its life that is left
    Ref<Car> m_car;   // touched in the last step
    bool m_justCreated = false;
    Ref<PoolObject> m_poolObject;
    Ref<FixedJoint> m_attachmentJoint;
    std::vector<IWeaponProjectilePlugin*> m_plugins;  // on the same object
    static constexpr float m_maxLaserLength = 150;    // of a beam that meets nothing
    float m_initialXScale = 0;
    bool m_scaleSet = false;
    Ref<BulletChargeVisual> m_chargeVisual;
    BulletDescription m_description;
    Vector2 m_cachedInitialScale;
};

// What others track a shot by

struct GrenadeExploded : GameEvent {
    explicit GrenadeExploded(WeaponProjectile* grenade) : grenade(grenade) {}
    WeaponProjectile* grenade;
};

/// Any shot but a grenade has left play.
struct ProjectileDisappeared : GameEvent {
    explicit ProjectileDisappeared(WeaponProjectile* projectile) : projectile(projectile) {}
    WeaponProjectile* projectile;
};

struct LaserRayStarted : GameEvent {
    LaserRayStarted(WeaponProjectile* laserBeam, int playerId) : laserBeam(laserBeam), playerId(playerId) {}
    WeaponProjectile* laserBeam;
    int playerId;
};

struct LaserRayEnded : GameEvent {
    explicit LaserRayEnded(WeaponProjectile* laserBeam) : laserBeam(laserBeam) {}
    WeaponProjectile* laserBeam;
};
