/*
 * Runs a shot from launch to removal. Init stores the description, and later steps read it and
 * change it as the shot bounces or loses its explosion. OnFrame counts down the life and deals
 * lasting damage, while the physics callbacks ask the plug-ins first and then bounce, stick or end
 * the shot. An impact goes through End, which spawns the effect, releases the explosion and calls
 * RemoveToPool; a beam is turned away there and leaves through Expire. m_car links both sides:
 * contacts set it, and the next frame uses and clears it.
 */
#include "game/cars/shots/WeaponProjectile.h"

#include <cmath>

#include "engine/graphics/SpriteRenderer.h"
#include "engine/objects/Known.h"
#include "engine/physics/Body.h"
#include "engine/physics/FixedJoint.h"
#include "engine/physics/Physics.h"
#include "game/arena/ArenaController.h"
#include "game/arena/MatchEvents.h"
#include "game/arena/props/Ball.h"
#include "game/bots/DangerMetaManager.h"
#include "game/cars/body/Car.h"
#include "game/cars/body/CarPart.h"
#include "game/cars/effects/AddShake.h"
#include "game/cars/effects/GameplayVFXManager.h"
#include "game/cars/effects/TrailCleaner.h"
#include "game/cars/shots/BeamRenderer.h"
#include "game/cars/shots/BulletChargeVisual.h"
#include "game/cars/shots/GrenadeExplosion.h"
#include "game/cars/shots/SpawnController.h"
#include "game/cars/shots/StatusPlugin.h"
#include "game/cars/weapons/CarPartWeapon.h"
#include "game/cars/weapons/SecondaryWeaponCustomization.h"
#include "game/cars/weapons/UltimateController.h"
#include "game/core/GameComponentsLocator.h"
#include "game/core/TimeController.h"
#include "game/core/audio/AudioController.h"

static const Known<WeaponProjectile> known("WeaponProjectile");

namespace {

constexpr float bounceRayLength = 15;
// Contacts at this speed or slower are silent.
constexpr float loudBounceSpeed = 8;

// The gain is dropped when there is no arena or it has no ultimate controller.
void GainUltimate(int playerNumber, float value) {
    Ref<ArenaController>& arena = ArenaController::m_instance;
    if (arena && arena->ultimateController) arena->ultimateController->GainUltimateValue(playerNumber, value);
}

bool IsShot(const Object& object) {
    return object.tag() == "Bullet" || object.tag() == "BulletShotgun";
}

/// Shots fly through blasts, smoke and fire; of all area effects only shields stop them.
bool IsPassable(const Object& object) {
    auto* effect = object.tag() == "Explosion" ? object.Get<GrenadeExplosion>() : nullptr;
    return effect && !effect->IsShield();
}

}  // namespace

// Its start

void WeaponProjectile::OnAuthored() {
    // Emptied first, so that a second run does not list the cleaners twice.
    m_trailCleaner.clear();
    for (auto* cleaner : object().GetAllBelow<TrailCleaner>(true)) m_trailCleaner.emplace_back(cleaner);
    m_poolObject = object().Get<PoolObject>();
    // A controller that is already set keeps charge of the pool object.
    if (m_poolObject && !m_poolObject->GetController()) m_poolObject->SetController(this);
}

void WeaponProjectile::OnCreate() {
    m_plugins = object().GetAll<IWeaponProjectilePlugin>();
    m_chargeVisual = object().Get<BulletChargeVisual>();
    if (!m_collider) m_collider = object().Get<Collider>();
    if (!m_varianceVisual) return;
    if (!m_playerSprite) m_playerSprite = m_varianceVisual->sprite();
    // The mirrored sprite is found by name: a player sprite named "rocket" leads to "rocket-red".
    // One given by the template is kept.
    if (!m_mirrorSprite && m_playerSprite)
        m_mirrorSprite = Load<Sprite>(m_playerSprite->assetName() + "-red");
}

void WeaponProjectile::OnEnable() {
    Listen(this, &WeaponProjectile::OnMatchEnded);
}

// A zero vector stands for "not read yet". The first call must come before Init, which overwrites
// the local scale; otherwise the launch scale would be kept as the initial one.
Vector2 WeaponProjectile::GetInitialBulletScale() {
    if (m_cachedInitialScale == Vector2{}) m_cachedInitialScale = object().localScale();
    return m_cachedInitialScale;
}

// Puts a new or reused shot into play. State left from an earlier flight is reset here, so a new
// field that belongs to one flight needs its reset here or in OnRemoveToPool. Parent, scale and
// angle come before the velocity, which is worked out from right() and sourceDirection().
void WeaponProjectile::Init(const BulletDescription& description, Object* parent, Vector2 localScale,
                            bool isMirrorMode, Color secondaryColor) {
    m_description = description;
    object().SetLayerOfAll(description.layer);
    if (parent) object().SetParent(parent);
    // A bulletScale of 0 means that the given scale is used as it is.
    object().localScale(description.bulletScale != 0 ? localScale * description.bulletScale : localScale);
    object().position(description.position);
    object().angle(description.rotation);
    if (_rigidbody) {
        _rigidbody->gravityScale(description.weaponDrop);
        _rigidbody->angularVelocity(0);
    }
    object().active(true);
    AddToDangerousObjects();

    _damageDone = _stuck = _exploded = false;
    m_car = nullptr;
    // A reference into m_description, so despawnTime() gives the shortened life afterwards and
    // GetDamagePerSecond spreads the damage over it. With 3 seconds, 1 of them passed, and damage
    // 30, the life is 2 and the rate 15 a second.
    float& life = m_description.despawnTime;
    life = std::max(0.0f, life - description.passedDespawnTime);
    // The range becomes a time at the start speed: 12 units at speed 40 last 0.3 seconds. The
    // speed may be negative, hence the absolute value, and 0 would divide by zero.
    if (description.useDespawn && description.shotgunRange > 0.1f && description.startSpeed != 0)
        life = std::min(life, description.shotgunRange / std::abs(description.startSpeed));
    _time = life;

    velocity(object().right() * description.startSpeed * static_cast<float>(sourceDirection()));
    // Holds until the first OnFrame, so that a shot born inside a shield does not end by entering
    // it.
    m_justCreated = true;
    if (m_beamRenderer) {
        m_beamRenderer->SetWidthIncrease(description.beamWidthIncrease);
        EventManager::Raise(LaserRayStarted(this, playerNumber()));
        m_beamRenderer->Appear();
    }
    ShowOwner(isMirrorMode, secondaryColor);
    // Last, so that the plug-ins find description, life and velocity in place.
    for (auto* plugin : m_plugins) plugin->Init();
}

// A grenade without damage is left out; other shots are listed whatever their damage.
void WeaponProjectile::AddToDangerousObjects() {
    Ref<ArenaController>& arena = ArenaController::m_instance;
    DangerMetaManager* dangers = arena ? arena->m_dangerMetaManager.get() : nullptr;
    if (!dangers) return;
    if (!isGrenade)
        dangers->AddProjectile(this, playerNumber());
    else if (damage() > 0)
        dangers->AddGrenade(this, playerNumber());
}

// Both sides are set each time, because a reused shot may have flown in the other mode before.
void WeaponProjectile::ShowOwner(bool isMirrorMode, Color secondaryColor) {
    if (m_firstPlayerVisual) m_firstPlayerVisual->active(!isMirrorMode);
    if (m_secondPlayerVisual) m_secondPlayerVisual->active(isMirrorMode);
    if (m_secondaryWeaponCustomization) m_secondaryWeaponCustomization->SetPartColor(secondaryColor);
    if (m_varianceVisual) m_varianceVisual->sprite(isMirrorMode ? m_mirrorSprite : m_playerSprite);
    if (m_chargeVisual) m_chargeVisual->SetChargeLevel(m_description.chargePercent);
}

// Its life

void WeaponProjectile::OnFrame() {
    auto* clock = GameComponentsLocator::Get<TimeController>();
    float dt = clock ? clock->DeltaTime() : 0;
    for (auto* plugin : m_plugins) plugin->PluginUpdate(dt);
    m_justCreated = false;
    if (!isGrenade && !_beam) TurnToFlight();
    // Checked before the countdown, so the frame that uses up the life still does its damage. With
    // 0.01 left and a frame of 0.02 the time goes to -0.01, and Expire follows one frame later.
    if (_time <= 0) return Expire();
    _time -= dt;
    HurtTouchedCar(dt);
    if (_beam && m_beamRenderer) UpdateBeam(dt);
}

// A mirrored object gets half a turn more: flying left at 180 degrees makes 360, so its own angle
// stays level and the scale does the mirroring. Differences up to 0.01 are left alone.
void WeaponProjectile::TurnToFlight() {
    float angle = velocity().Angle() + (sourceDirection() < 0 ? 180.0f : 0.0f);
    if (std::abs(AngleBetween(object().angle(), angle)) > 0.01f) object().angle(angle);
}

// m_car is cleared whether or not it was hurt. Contacts have to set it again, so the damage stops
// with the touch.
void WeaponProjectile::HurtTouchedCar(float dt) {
    if (m_car && damageOverTime) {
        m_car->ApplyDamageFromOpponent(dt * GetDamagePerSecond(), Car::DamageType::Instantaneous);
        GainUltimate(playerNumber(), dt * ultimateGain());
    }
    m_car = nullptr;
}

// Without _explodeOnDespawn the shot vanishes with no effect and no explosion. LaserRayEnded is
// raised here because End does nothing for a beam.
void WeaponProjectile::Expire() {
    if (!_explodeOnDespawn) {
        AudioController::Play(AudioIds::BulletDisappear);
        if (_beam) EventManager::Raise(LaserRayEnded(this));
        return RemoveToPool();
    }
    AudioIds sound = UseExplosionSound() ? AudioIds::ExplosionStrong : AudioIds::BulletDisappear;
    // A cloud overrides the choice above, however wide it is.
    if (m_description.explosion && m_description.explosion->explosionTemplate->isDamageOverTime)
        sound = AudioIds::ExplosionWeak;
    AudioController::Play(sound);
    DestroyProjectile(false, object().position());
}

void WeaponProjectile::OnMatchEnded(const MatchEnded&) {
    DestroyProjectile(false, object().position());
}

// The beam

void WeaponProjectile::UpdateBeam(float dt) {
    // The fade is part of the life: if it takes 0.5 seconds, it starts once less than 0.5 is left.
    if (_time < m_beamRenderer->DisappearingDuration()) m_beamRenderer->Disappear();
    m_beamRenderer->UpdateBeam(dt);
    // Its car may turn round while it shines.
    auto facing = static_cast<float>(sourceDirection());
    // The first facing is noted once per flight. The product below is 1 while the car keeps that
    // side and -1 after it turns: begun at -1, it gives -1 * -1 = 1, then 1 * -1 = -1.
    if (!m_scaleSet) m_initialXScale = facing;
    m_scaleSet = true;
    Vector2 start = object().position().flat();
    Vector2 direction = object().right() * facing * m_initialXScale;
    // The ray itself has no limit; m_maxLaserLength sets how far the beam is drawn when it meets
    // nothing.
    RayHit hit = Physics::Ray(start, direction, INFINITY, BeamCollisionMask());
    m_beamRenderer->SetPoints(start, hit ? hit.point : start + direction * m_maxLaserLength);
    if (hit) HurtAlongBeam(*hit.collider, dt);
}

// Deals with the single hit of the ray, so nothing behind it is hurt. Rates are multiplied by the
// frame time: 15 a second in a frame of 0.02 is 0.3.
void WeaponProjectile::HurtAlongBeam(Collider& hit, float dt) {
    if (StatusPlugin::ShouldProcessCollider(hit)) {
        auto* part = hit.object().GetAbove<CarPart>();
        if (!part || !part->_car) return;
        part->_car->ApplyDamageFromOpponent(GetDamagePerSecond() * dt, Car::DamageType::Instantaneous);
        GainUltimate(playerNumber(), ultimateGain() * dt);
    } else if (hit.object().tag() == "Explosion") {
        auto* effect = hit.object().Get<GrenadeExplosion>();
        if (!effect) return;
        effect->ApplyDamage(damage() * dt);
        GainUltimate(effect->playerId, ultimateGain() * dt);
    }
}

// Player 1 uses the first list of layers, any other number the second.
uint32_t WeaponProjectile::BeamCollisionMask() const {
    return Layers::Mask(playerNumber() == 1 ? m_firstPlayerBeamCollisionMask
                                            : m_secondPlayerBeamCollisionMask);
}

void WeaponProjectile::BeamLength(float value) {
    if (m_beamRenderer) m_beamRenderer->object().localScale({value, 1});
}

// What it touches

bool WeaponProjectile::AskPlugins(Hook hook, const Contact& contact) {
    // Stops at the first plug-in that claims the contact; those later in the list are not told of
    // it.
    for (auto* plugin : m_plugins)
        if ((plugin->*hook)(contact) == PluginAction::AlreadyProcessed) return true;
    return false;
}

// The order of the tests matters: plug-ins may claim the contact, passable effects are flown
// through, and a car part deals with the hit itself. What is left ends the shot or makes it
// bounce.
void WeaponProjectile::OnTriggerEnter(const Contact& contact) {
    if (AskPlugins(&IWeaponProjectilePlugin::TriggerEntered, contact)) return;
    Object& other = contact.other->object();
    if (IsPassable(other)) return;
    if (StatusPlugin::ShouldProcessCollision(contact)) {
        // The part that was hit takes the damage and ends the shot.
        if (!isGrenade || explodeOnCarImpact) PlayImpact();
        return;
    }
    // While ricochet is active, only another shot ends this one here; other things are left to the
    // bounce below.
    if (explodeOnImpact && (IsShot(other) || !m_description.ricochetActive)) {
        if (m_justCreated && other.tag() == "Explosion") return;
        // Comes first, since the explosion that is left decides the sound, whether HitShield does
        // damage and what End sets off.
        LoseFireUnlessOn(&other);
        if (other.tag() == "Explosion") {
            HitShield(other);
        } else if (other.tag() == "Ball") {
            if (auto* ball = other.Get<Ball>()) ball->OnCollision(*this);
        }
        AudioController::Play(IsShot(other)         ? AudioIds::BulletHitBullet
                              : UseExplosionSound() ? AudioIds::ExplosionStrong
                                                    : AudioIds::BulletHitWall);
        return End(ImpactOn(other), Vector3(contact.point()));
    }
    if (!m_description.ricochetActive || contact.other->isTrigger()) return;
    if (contact.normal != Vector2{}) return Reflect(contact.normal, contact.point());
    // Without a normal, a short ray ahead looks for the surface. If it finds none, the shot flies
    // on.
    Vector2 ahead = object().right() * static_cast<float>(sourceDirection());
    RayHit hit = Physics::Ray(object().position().flat(), ahead, bounceRayLength,
                              Layers::Mask({"Default", "ArenaSurface"}));
    if (hit) Reflect(hit.normal, hit.point);
}

// While the shot still carries an explosion, its own damage is not applied here.
void WeaponProjectile::HitShield(Object& effect) {
    auto* shield = effect.Get<GrenadeExplosion>();
    if (!shield || m_description.explosion) return;
    shield->ApplyDamage(damage());
    GainUltimate(shield->playerId, ultimateGain());
}

void WeaponProjectile::OnTriggerExit(const Contact& contact) {
    if (AskPlugins(&IWeaponProjectilePlugin::TriggerLeft, contact)) return;
    Object& other = contact.other->object();
    if (other.tag() != "Explosion" || IsPassable(other)) return;
    // Nothing flies out through a shield.
    LoseFireUnlessOn(&other);
    HitShield(other);
    AudioController::Play(UseExplosionSound() ? AudioIds::ExplosionStrong : AudioIds::BulletHitWall);
    End(ImpactOn(other), Vector3(contact.other->bounds().Nearest(object().position().flat())));
}

void WeaponProjectile::OnContactBegin(const Contact& contact) {
    // A shot can meet several bodies in one step; once it has exploded, the others are ignored.
    if (_exploded || AskPlugins(&IWeaponProjectilePlugin::CollisionStarted, contact)) return;
    Object& other = contact.other->object();
    bool isCar = other.tag() == "Car";
    if (explodeOnImpact || (explodeOnCarImpact && isCar)) {
        LoseFireUnlessOn(&other);
        PlayImpact();
        OnBulletHit();
        // Chosen after LoseFireUnlessOn, so the impact effect shows when no explosion is left.
        return End(m_description.explosion ? nullptr : m_impactVfx.get(), Vector3(contact.point()));
    }
    // It sticks once per flight; _stuck keeps a later contact from tying it to another car.
    Car* car = stickToCar && !_stuck && isCar ? other.GetAbove<Car>() : nullptr;
    if (car)
        StickTo(*car);
    else if (contact.relativeVelocity.Length() > loudBounceSpeed)
        AudioController::Play(AudioIds::GrenadeBounce);
}

void WeaponProjectile::OnTriggerStay(const Contact& contact) {
    if (!AskPlugins(&IWeaponProjectilePlugin::TriggerStayed, contact)) RememberCar(contact);
}
void WeaponProjectile::OnContactStay(const Contact& contact) {
    if (!AskPlugins(&IWeaponProjectilePlugin::CollisionStayed, contact)) RememberCar(contact);
}

void WeaponProjectile::PlayImpact() const {
    AudioController::Play(UseExplosionSound() ? AudioIds::ExplosionStrong : AudioIds::MachineImpact);
}

// Just notes the car. The damage waits for HurtTouchedCar, which knows the frame time.
void WeaponProjectile::RememberCar(const Contact& contact) {
    if (contact.other->object().tag() == "Car") m_car = contact.other->object().GetAbove<Car>();
}

// Mirrors the velocity at the surface, which needs a normal of length 1: (3, -4) on the normal (0,
// 1) becomes (3, 4). With ricochetHits at 2 the shot bounces twice and the third surface ends it.
// The changed damage also reaches a later explosion, as Explode reads damage().
void WeaponProjectile::Reflect(Vector2 normal, Vector2 point) {
    if (m_description.ricochetHits <= 0) {
        AudioController::Play(AudioIds::BulletHitWall);
        return DestroyProjectile(true, Vector3(point));
    }
    AudioController::Play(AudioIds::BulletRicochet);
    velocity(velocity() - normal * 2 * Dot(velocity(), normal));
    --m_description.ricochetHits;
    m_description.damage *= m_description.ricochetDamagePercent / 100;
    GameplayVFXManager::SpawnVFXAtLocation(m_impactVfx, Vector3(point), 0, {1, 1, 1});
}

void WeaponProjectile::StickTo(Car& car) {
    // Made once and kept with the object; OnRemoveToPool switches it off until the shot sticks
    // again.
    if (!m_attachmentJoint) m_attachmentJoint = &object().Add<FixedJoint>();
    m_attachmentJoint->bodiesCollide(damageOverTime);  // it hurts as long as it touches
    m_attachmentJoint->connected(car.mainRigidbody());
    m_attachmentJoint->enabled(true);
    // Lets the next frame hurt the car without waiting for a stay contact.
    if (damageOverTime) m_car = &car;
    _stuck = true;
}

// Its end

void WeaponProjectile::DestroyProjectile(bool hitSomething, Vector3 point) {
    // A shot that explodes on impact loses its explosion in mid-air, unless the template can start
    // on nothing. One without explodeOnImpact, such as a timed grenade, keeps it.
    if (!hitSomething && explodeOnImpact) LoseFireUnlessOn(nullptr);
    End(hitSomething || !m_expireVfx ? m_impactVfx : m_expireVfx, point);
}

// The shield's own hit effect goes before that of the shot.
VfxPoolObject* WeaponProjectile::ImpactOn(const Object& other) const {
    auto* shield = other.Get<GrenadeExplosion>();
    VfxPoolObject* ripple = shield ? shield->hitVfx() : nullptr;
    return ripple ? ripple : m_impactVfx.get();
}

// The check for an active object keeps a shot that is already out of play from ending again.
// Explode has to come before RemoveToPool, as it still needs the position and description of this
// flight.
void WeaponProjectile::End(VfxPoolObject* effect, Vector3 point) {
    if (_beam || !object().active()) return;
    GameplayVFXManager::SpawnVFXAtLocation(effect, point, 0, {1, 1, 1});
    Explode();
    RemoveToPool();
}

/// None when it ends in the air. At a bubble it starts on the machine inside.
void WeaponProjectile::LoseFireUnlessOn(const Object* other) {
    auto& explosion = m_description.explosion;
    // The explosion stays untouched if its template accepts the thing that was hit. Otherwise it
    // needs a car inside a shield as its target, or it is dropped. Null stands for the air.
    if (!explosion || explosion->explosionTemplate->CanStartOn(other)) return;
    auto* shield = other ? other->Get<GrenadeExplosion>() : nullptr;
    explosion->targetCar = shield ? shield->CarInside() : nullptr;
    if (!explosion->targetCar) explosion.reset();
}

void WeaponProjectile::Explode() {
    // The mark is set even when there is no explosion to release, and it holds until the next
    // Init.
    if (std::exchange(_exploded, true) || !m_description.explosion) return;
    ExplosionDescription explosion = *m_description.explosion;
    explosion.position = object().position();
    explosion.rotation = 0;
    // A negative override means none, and shots other than grenades keep their own layer.
    explosion.layer = isGrenade && m_description.overrideExplosionLayer >= 0
                          ? m_description.overrideExplosionLayer
                          : object().layer();
    explosion.pushForce = pushForce();
    explosion.playerId = playerNumber();
    explosion.ultimateGain = ultimateGain();
    // With damageOverTime the shot deals its damage by touch, so the explosion gets none.
    explosion.damage = damageOverTime ? 0 : damage();
    // Passed on before it is set below, so the explosion learns whether damage was done earlier.
    explosion.damageDone = _damageDone;
    Ref<ArenaController>& arena = ArenaController::m_instance;
    if (arena && arena->m_spawnController) arena->m_spawnController->Spawn(explosion);
    _damageDone = true;

    using Amount = AddShake::ShakeAmount;
    // A cloud from a grenade shakes little whatever its range. Otherwise a range of 4 is still
    // Medium and 4.5 is Strong.
    bool isCloud = isGrenade && explosion.explosionTemplate->isDamageOverTime;
    EventManager::Raise(AddShake(isCloud                ? Amount::Small
                                 : explosion.range <= 4 ? Amount::Medium
                                                        : Amount::Strong));
}

void WeaponProjectile::OnBulletHit() {
    if (m_description.parentWeapon) m_description.parentWeapon->OnBulletHit();
}

// The events go out before the object is destroyed or pooled, so listeners still get a live shot.
// They should not hold on to the pointer, as the same object may fly again as another shot.
void WeaponProjectile::RemoveToPool() {
    if (isGrenade)
        EventManager::Raise(GrenadeExploded(this));
    else
        EventManager::Raise(ProjectileDisappeared(this));
    if (!m_poolObject) return Destroy(&object());
    if (m_beamRenderer) m_beamRenderer->Clear();
    for (auto* plugin : m_plugins) plugin->RemoveToPool();
    m_poolObject->RemoveToPool();
}

void WeaponProjectile::OnGetFromPool() {
    for (auto& cleaner : m_trailCleaner) cleaner->Clean();
}

void WeaponProjectile::OnRemoveToPool() {
    // Lets the next beam note its own first facing.
    m_scaleSet = false;
    // What the callback belongs to may be gone by the time the shot ends.
    if (m_description.despawnCallback && m_description.despawnCallback->isAlive())
        (*m_description.despawnCallback)(this);
    // Otherwise a reused shot would still hang on the last car.
    if (m_attachmentJoint) m_attachmentJoint->enabled(false);
}

// Read by others

float WeaponProjectile::explosionRange() const {
    return m_description.explosion ? m_description.explosion->range : 0;
}

// Uses the life as shortened in Init, so touching for all of it deals the whole damage. A life of
// 0 gives 0 instead of a division by zero.
float WeaponProjectile::GetDamagePerSecond() const {
    return despawnTime() > 0 ? damage() / despawnTime() : 0;
}

Vector2 WeaponProjectile::velocity() const {
    return _rigidbody ? _rigidbody->velocity() : Vector2{};
}
void WeaponProjectile::velocity(Vector2 value) {
    if (_rigidbody) _rigidbody->velocity(value);
}

// Reads scale() and not localScale(), so that a mirrored parent counts too. A scale of 0 gives 0,
// and with it no start velocity.
int WeaponProjectile::sourceDirection() const {
    float scale = object().scale().x;
    return scale > 0 ? 1 : scale < 0 ? -1 : 0;
}

bool WeaponProjectile::HasHomingBehaviour() const {
    // Templates never run, so they have no list of plug-ins; and bots ask them in every frame.
    for (auto& component : object().components()) {
        auto* plugin = dynamic_cast<IWeaponProjectilePlugin*>(component.get());
        if (plugin && plugin->IsHomingBehaviour()) return true;
    }
    return false;
}

// Asks the list made in OnCreate, so unlike HasHomingBehaviour it finds nothing on a template.
bool WeaponProjectile::IsFixedHoming() const {
    for (auto* plugin : m_plugins)
        if (plugin->IsFixedHoming()) return true;
    return false;
}
