/*
 * Runs area effects from start to removal: blasts, clouds that hurt or heal over time, and shields
 * with durability. Init takes a description, places the effect and starts its clock. Trigger
 * contacts then either strike at once or are gathered for OnFixedStep, which spends them, heals,
 * recharges and pushes. Running out of time, losing all durability or the end of the match leads
 * to removal, except that a persistent effect is only switched off and can come back through
 * Toggle. The object may be pooled, so Init and OnRemoveToPool must between them reset what a use
 * has changed.
 */
#include "game/cars/shots/GrenadeExplosion.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Log.h"
#include "engine/objects/Known.h"
#include "engine/physics/Body.h"
#include "engine/physics/CircleCollider.h"
#include "engine/physics/FixedJoint.h"
#include "engine/physics/Physics.h"
#include "engine/physics/PolygonCollider.h"
#include "game/arena/ArenaController.h"
#include "game/arena/MatchEvents.h"
#include "game/cars/body/Car.h"
#include "game/cars/body/CarPart.h"
#include "game/cars/effects/GameplayVFXManager.h"
#include "game/cars/shots/ExplosionEvents.h"
#include "game/cars/weapons/CarPartWeapon.h"
#include "game/cars/weapons/ShieldBehaviour.h"
#include "game/cars/weapons/UltimateController.h"
#include "game/core/GameComponentsLocator.h"
#include "game/core/TimeController.h"
#include "game/core/audio/AudioController.h"

static const Known<GrenadeExplosion> known("GrenadeExplosion");

static void GainUltimate(int playerNumber, float value) {
    Ref<ArenaController>& arena = ArenaController::m_instance;
    if (arena && arena->ultimateController) arena->ultimateController->GainUltimateValue(playerNumber, value);
}

// Its start

void GrenadeExplosion::OnAuthored() {
    m_poolObject = object().Get<PoolObject>();
    // A controller that has been set already is kept.
    if (m_poolObject && !m_poolObject->GetController()) m_poolObject->SetController(this);
}

void GrenadeExplosion::OnCreate() {
    // Init overwrites both times, so the template's own are kept here. Otherwise a reused effect
    // would start from the values of its last use.
    m_ownTimeToLive = _timeToLive;
    m_ownExplosionTime = _explosionTime;
}

void GrenadeExplosion::OnEnable() {
    Listen(this, &GrenadeExplosion::OnMatchEnded);
}

void GrenadeExplosion::Init(const ExplosionDescription& description) {
    m_description = description;
    if (description.parentTransform) object().SetParent(description.parentTransform);
    object().position(description.position);
    object().angle(description.rotation);
    // The range doubles as the scale of the object; the lower bound keeps an effect with range 0
    // from shrinking to nothing.
    float scale = std::max(description.range, 0.1f);
    object().localScale({scale, scale});
    object().SetLayerOfAll(description.layer);
    object().active(true);
    if (Body* body = Get<Body>()) {
        // A reused body could still carry the motion of its last use.
        body->velocity({});
        body->angularVelocity(0);
    }
    if (Car* car = description.targetCar) {
        // A target car overrides the described position, and the effect is fixed to the car from
        // the start.
        object().position(car->position().flat());
        StickTo(car->mainRigidbody());
        m_isOnCar = m_stuckToTarget;
    }

    m_currentDurability = description.effectDurability;
    m_cooldown = 0;
    // A duration of 0 means the template's own. A negative one makes an effect without an end, as
    // OnFixedStep shows.
    _explosionTime = description.effectDuration != 0 ? description.effectDuration : m_ownExplosionTime;
    playerId = description.playerId;
    Ref<ArenaController>& arena = ArenaController::m_instance;
    m_selfCar = arena ? arena->GetOwnCar(playerId) : nullptr;
    SetupVFX();
    CarPartWeapon* weapon = description.parentWeapon;
    if (weapon && weapon->shieldBehaviour() && description.isPersistent)
        weapon->shieldBehaviour()->SetShield(this);
    // Once, so that a shield stays where it is however often it is switched on.
    if (offsetVertically && m_explosionCollider)
        object().position(object().position().flat() +
                          Vector2{0, 0.3f * m_explosionCollider->bounds().Size().y});
    Init();
}

// Starts or restarts the effect without touching its place or durability, so Toggle can use it to
// switch a shield back on. The owner's car is told last and may be missing.
void GrenadeExplosion::Init() {
    m_damageColliderEnabled = m_isEnabled = true;
    _damageDoneThisFrame = m_shouldDisappear = false;
    m_healingDone = 0;
    if (Collider* collider = damageCollider()) collider->enabled(true);

    if (isDamageOverTime) EventManager::Raise(GasCloudAppeared(this, playerId));
    if (IsShield()) {
        EventManager::Raise(ShieldAppeared(this, m_description.parentWeapon));
        SlowDown(m_description.selfSlowdown);
    } else {
        EventManager::Raise(ExplosionExploded(this));
    }

    _timeToLive = m_ownTimeToLive;
    // The time to live must cover the active time. An active time of 3 s with a shorter life gives
    // 5 s, the last 2 of them for the looks to fade, or just 3 s if the effect hides at its end.
    if (_timeToLive < _explosionTime) _timeToLive = _explosionTime + (hideOnExplosionEnd ? 0.0f : 2.0f);
    _time = _timeToLive;

    m_selfCarCollider = nullptr;
    if (!m_selfCar) return;
    if (IsShield()) m_selfCar->OnShieldSpawned(this);
    if (isSyphon) m_selfCar->OnSyphonStarted(this);
    if (cooldownCoefficient != 0) m_selfCar->OnOverchargeStarted(this);
    // ProtectsCarFromExplosion tests the corners of this shape and protects nothing without it.
    if (Object* body = m_selfCar->body()) m_selfCarCollider = body->Get<PolygonCollider>();
}

Collider* GrenadeExplosion::damageCollider() const {
    return m_explosionCollider ? m_explosionCollider.get() : object().Get<Collider>();
}

/// Replaces what this shield has slowed its car down by so far.
void GrenadeExplosion::SlowDown(float value) {
    // Only the difference goes to the car, so other slowdowns are left alone. Going from 0.3 to 0
    // adds -0.3, and a second call with 0 adds nothing.
    if (m_selfCar) m_selfCar->AddSlowdown(value - m_slowdown);
    m_slowdown = value;
}

// Switching off and on

bool GrenadeExplosion::Toggle() {
    if (m_isEnabled) {
        TurnOff();
        return true;
    }
    if (m_description.effectDurability <= 0 || m_currentDurability <= 0) return false;
    Init();
    SetupVFX();
    return true;
}

// Leaves the object, its durability and its cooldown in place, so that UpdateHealth can go on
// recharging it.
void GrenadeExplosion::TurnOff() {
    m_isEnabled = false;
    if (deactivateSound != AudioIds::None) AudioController::Play(deactivateSound);
    if (Collider* collider = damageCollider()) collider->enabled(false);
    if (IsShield()) {
        if (m_selfCar) m_selfCar->OnShieldDisappeared(this);
        SlowDown(0);
    }
    RemoveVfx();
}

void GrenadeExplosion::OnMatchEnded(const MatchEnded&) {
    // Only marks the effect; the next OnFixedStep takes it away.
    m_shouldDisappear = true;
}

void GrenadeExplosion::RemoveToPool() {
    // An effect that was switched off has played this sound in TurnOff already.
    if (m_isEnabled && deactivateSound != AudioIds::None) AudioController::Play(deactivateSound);
    RemoveVfx();  // while it still stands where its end is to be seen
    if (m_poolObject) return m_poolObject->RemoveToPool();
    // Without a pool object nobody else does the cleaning up, so it is done here before the object
    // is destroyed.
    OnRemoveToPool();
    Destroy(&object());
}

// May follow TurnOff or RemoveToPool. Repeating their work does no harm here: the slowdown is
// already 0 and the list of visuals already empty.
void GrenadeExplosion::OnRemoveToPool() {
    m_isEnabled = false;
    SlowDown(0);
    RemoveVfx();
    if (m_selfCar) {
        if (IsShield()) m_selfCar->OnShieldDisappeared(this);
        if (isSyphon) m_selfCar->OnSyphonEnded(this);
        if (cooldownCoefficient != 0) m_selfCar->OnOverchargeEnded(this);
    }
    m_stuckToTarget = m_isOnCar = false;
    // The joint is kept and only disabled; StickTo takes it up again in the next use.
    if (m_attachmentJoint) m_attachmentJoint->enabled(false);
    m_car = nullptr;
    m_shieldsCollisions.clear();
}

// The step

void GrenadeExplosion::OnFixedStep() {
    auto* clock = GameComponentsLocator::Get<TimeController>();
    // Without a clock the step has no length, and time stands still for the effect.
    float dt = clock ? clock->FixedDeltaTime() : 0;
    if (m_shouldDisappear) _time = std::min(_time, _timeToLive - _explosionTime);
    // Passed on a step late, so that whatever else is touched before this step still sees the old
    // value.
    if (_damageDoneThisFrame) m_description.damageDone = true;

    // A negative active time, or a life of 0, means that the effect never runs out by itself.
    bool hasEnd = _timeToLive > 0 && _explosionTime >= 0;
    if (hasEnd) _time -= dt;
    if ((hasEnd && _time <= 0) || m_shouldDisappear) {
        // Asks whether it is still enabled, since a persistent effect comes through here in each
        // step while it is off and must report its end just once.
        if (m_isEnabled && isDamageOverTime) EventManager::Raise(GasCloudDisappeared(this));
        if (!m_description.isPersistent) return RemoveToPool();
        if (m_isEnabled) TurnOff();
        // While it is off, a persistent effect does nothing but recover.
        return UpdateHealth(dt);
    }

    // The clock counts down from the time to live, so the active window lies at its start. With a
    // life of 5 s and 3 s of activity it is open while more than 2 s are left.
    bool isWindowOpen = !hasEnd || _time > _timeToLive - _explosionTime;
    if (!isWindowOpen && m_damageColliderEnabled) CloseWindow();
    if (isDamageOverTime) HurtTouched(dt);
    Heal(dt, isWindowOpen);
    m_car = nullptr;
    m_shieldsCollisions.clear();
    UpdateHealth(dt);
    UpdatePush(dt);
}

// Runs once for each start, as it clears the flag that led here. The damage ends now, while the
// visuals follow the first choice that applies: replaced by ending ones, left to fade, or removed
// at once. Otherwise they stay until the effect goes.
void GrenadeExplosion::CloseWindow() {
    m_damageColliderEnabled = false;
    if (Collider* collider = damageCollider()) collider->enabled(false);
    if (!m_endingVfx.empty()) {
        RemoveVfx();
        AddVfx(m_endingVfx);
    } else if (stopFXSpawnOnExplosionEnd) {
        for (auto& effect : m_spawnedVfx)
            if (effect) effect->StopParticles();
    } else if (m_removeFXOnExplosionEnd) {
        RemoveVfx();
    }
}

// Damage is described as a sum over the whole active time: 30 over 3 s is 10 a second, or 0.2 in a
// step of 0.02 s. The ultimate gain, in contrast, is taken as a rate per second.
void GrenadeExplosion::HurtTouched(float dt) {
    float damage = dt * GetDamagePerSecond();
    float gain = dt * m_description.ultimateGain;
    if (m_car) {
        m_car->ApplyDamageFromOpponent(damage, Car::DamageType::Continuous);
        GainUltimate(playerId, gain);
    }
    for (size_t i = 0; i < m_shieldsCollisions.size(); ++i) {
        // A shield may have gone since it was touched.
        if (!m_shieldsCollisions[i]) continue;
        m_shieldsCollisions[i]->ApplyDamage(damage);
        GainUltimate(m_shieldsCollisions[i]->playerId, gain);
    }
}

// Hands out the healing in portions while a lasting effect is active and the whole remainder
// otherwise. A sum of 30 over 3 s gives 0.2 in a step of 0.02 s, and what rounding has left over
// follows when the window closes. An effect that does not last heals all of it in one step.
void GrenadeExplosion::Heal(float dt, bool isWindowOpen) {
    float whole = m_description.healingAmount;
    float amount = whole - m_healingDone;
    if (amount <= 0 || !m_selfCar) return;
    if (isWindowOpen && isDamageOverTime && _explosionTime > 0)
        amount = std::min(amount, dt / _explosionTime * whole);
    m_selfCar->ApplyHeal(amount, Car::DamageType::Continuous);
    m_healingDone += amount;
}

// Durability

void GrenadeExplosion::ApplyDamage(float value) {
    // The owner's factor applies to its effects too: at 0.5 a hit of 20 takes 10.
    if (m_selfCar) value *= m_selfCar->damageReduction();
    // Something already broken, or without durability from the start, cannot break again, so
    // OnZeroHealth runs once for each break.
    if (m_currentDurability <= 0) return;
    m_currentDurability -= value;
    if (m_currentDurability <= 0) OnZeroHealth();
}

void GrenadeExplosion::UpdateHealth(float dt) {
    float whole = m_description.effectDurability;
    if (m_cooldown > 0) {
        m_cooldown -= dt;
        // Nothing is recharged or lost during the cooldown, not even in the step that ends it.
        return;
    }
    if (whole <= 0) return;
    bool recharges = !m_description.rechargeOnlyWhenDisabled || !m_isEnabled;
    // A full recharge takes rechargeDuration: with a durability of 100 and 5 s, a step of 0.02 s
    // brings 0.4, up to the full value.
    if (m_description.rechargeDuration > 0 && recharges)
        m_currentDurability =
            std::min(whole, m_currentDurability + whole * dt / m_description.rechargeDuration);
    // The charge also drains while the effect is on, and running dry counts as being destroyed,
    // with the same cooldown.
    if (m_description.loseChargeDuration > 0 && m_currentDurability > 0 && m_isEnabled) {
        m_currentDurability -= whole * dt / m_description.loseChargeDuration;
        if (m_currentDurability <= 0) OnZeroHealth();
    }
}

void GrenadeExplosion::OnZeroHealth() {
    // The removal or switching off is left to the next OnFixedStep, since this can be called from
    // the middle of another effect's contact.
    m_shouldDisappear = true;
    m_currentDurability = 0;
    m_cooldown = std::max(m_cooldown, m_description.rechargeCooldownAfterDestroy);
    if (IsShield()) EventManager::Raise(ShieldDestroyed(this, m_description.parentWeapon));
}

float GrenadeExplosion::GetDamagePerSecond() const {
    return _explosionTime > 0 ? m_description.damage / _explosionTime : 0;
}

// A share from 0 to 1 despite its name; 0 for an effect that has no durability.
float GrenadeExplosion::GetHealthPercent() const {
    return m_description.effectDurability > 0 ? m_currentDurability / m_description.effectDurability : 0;
}

float GrenadeExplosion::GetCooldownPercent() const {
    float whole = m_description.rechargeCooldownAfterDestroy;
    // Falls from 1 to 0: with 1 s left of 4 it is 0.25.
    return m_cooldown > 0 && whole > 0 ? m_cooldown / whole : 0;
}

// What it touches

void GrenadeExplosion::OnTriggerStay(const Contact& contact) {
    if (!isDamageOverTime) return;
    Object& other = contact.other->object();
    if (other.tag() == "Car") {
        Car* car = other.GetAbove<Car>();
        // A shielded car is not remembered, so a lasting effect does not hurt it.
        if (car && !car->IsCarProtectedFromExplosion(object().position(), m_description.range)) m_car = car;
    } else if (other.tag() == "Explosion" && m_description.damage > 0) {
        auto* effect = other.Get<GrenadeExplosion>();
        if (effect && std::find(m_shieldsCollisions.begin(), m_shieldsCollisions.end(), effect) ==
                          m_shieldsCollisions.end())
            m_shieldsCollisions.emplace_back(effect);
    }
}

// Handles the first touch: an effect that sticks takes hold of the first thing that offers a body,
// and one that strikes at once damages another effect that still has durability. Effects that last
// leave their damage to OnTriggerStay.
void GrenadeExplosion::OnTriggerEnter(const Contact& contact) {
    Object& other = contact.other->object();
    auto* effect = other.tag() == "Explosion" ? other.Get<GrenadeExplosion>() : nullptr;
    if (m_stayWithTargetCar && !m_stuckToTarget) {
        StickTo(BodyToStickTo(*contact.other, effect));
        m_isOnCar = m_stuckToTarget && (other.tag() == "Car" || other.tag() == "Weapon");
    }
    if (!effect || isDamageOverTime || m_description.damage <= 0 || effect->m_currentDurability <= 0) return;
    effect->ApplyDamage(m_description.damage);
    GainUltimate(effect->playerId, m_description.ultimateGain);
    _damageDoneThisFrame = true;
}

static bool IsFloor(const Object& object) {
    return object.tag() == "Floor" ||
           (object.tag() == "Untagged" && object.parent() && object.parent()->tag() == "Floor");
}

// An effect that does not stick may start on anything, or on nothing at all. One that sticks needs
// a car, a weapon, the floor or a shield that moves with its car.
bool GrenadeExplosion::CanStartOn(const Object* touched) const {
    if (!m_stayWithTargetCar) return true;
    if (!touched) return false;
    if (auto* shield = touched->Get<GrenadeExplosion>()) return shield->stayWithCar;
    return touched->tag() == "Car" || touched->tag() == "Weapon" || IsFloor(*touched);
}

Car* GrenadeExplosion::CarInside() const {
    // The car's own idea of its bubble has to be this very effect; being inside some other shield
    // does not count.
    bool isInside = m_selfCar && m_selfCar->GetBubble() == this && m_selfCar->IsInsideShield();
    return isInside ? m_selfCar.get() : nullptr;
}

// Finds what really moves the thing touched: for a shield that goes with its car, and for a part
// or weapon, this is the car's main body. Null means there is nothing to hold on to, and StickTo
// then leaves the effect free to try the next contact.
Body* GrenadeExplosion::BodyToStickTo(Collider& other, const GrenadeExplosion* effect) {
    const std::string& tag = other.object().tag();
    if (effect && effect->IsShield() && effect->stayWithCar && effect->m_selfCar)
        return effect->m_selfCar->mainRigidbody();
    if (tag == "Car" || tag == "Weapon") {
        auto* part = other.object().GetAbove<CarPart>();
        return part && part->_car ? part->_car->mainRigidbody() : nullptr;
    }
    return IsFloor(other.object()) ? other.body() : nullptr;
}

void GrenadeExplosion::StickTo(Body* body) {
    if (!body) return;
    // Made on first use and kept for later ones.
    if (!m_attachmentJoint) m_attachmentJoint = &object().Add<FixedJoint>();
    Get<Body>()->fixedRotation(false);  // otherwise what it sticks to could not turn either
    m_attachmentJoint->bodiesCollide(true);
    m_attachmentJoint->connected(body);
    m_attachmentJoint->enabled(true);
    m_stuckToTarget = true;
}

// The push

uint32_t GrenadeExplosion::PushedLayers() const {
    auto layers = [](int first, int second) { return 1u << first | 1u << second; };
    const auto& affects = m_description.pushEffect.affects;
    // Each pair of layers differs by the player. For player 1, own is 0 and other is 1, so
    // opponentCar adds layers 9 and 11 and playerProjectiles adds 16.
    int own = playerId == 2 ? 1 : 0;
    int other = 1 - own;
    uint32_t mask = 1u << 14;  // loose props
    if (affects.opponentCar) mask |= layers(8 + other, 10 + other);
    if (affects.playerProjectiles) mask |= 1u << (16 + own);
    if (affects.opponentProjectiles) mask |= 1u << (16 + other);
    if (affects.playerGrenadesAndMines) mask |= layers(18 + own, 24 + own);
    if (affects.opponentGrenadesAndMines) mask |= layers(18 + other, 24 + other);
    if (affects.arenaToys) mask |= 1u << 30;
    return mask;
}

// Changes the speed of each dynamic body in range, away from the middle. A push that is not
// continuous happens in the first step that gets past the checks, and the flag holds it back
// afterwards.
void GrenadeExplosion::UpdatePush(float dt) {
    const ExplosionPushEffectDescription& push = m_description.pushEffect;
    float range = m_description.range;
    if (!push.enabled || range <= 0 || (!push.isContinuous && m_alreadyPushed)) return;
    m_alreadyPushed = true;
    Vector2 center = object().position().flat();
    static std::vector<Collider*> reached;
    static std::vector<Body*> pushed;
    pushed.clear();
    Physics::InCircle(center, range, PushedLayers(), reached);
    for (Collider* collider : reached) {
        Body* body = collider->body();
        // A body can have several colliders in the circle but must be pushed only once.
        if (!body || body->kind() != Body::Kind::Dynamic ||
            std::find(pushed.begin(), pushed.end(), body) != pushed.end())
            continue;
        pushed.push_back(body);
        Vector2 way = body->position() - center;
        float distance = way.Length();
        // A body right at the middle has no direction to be pushed in. The circle finds colliders,
        // so the middle of a body may still lie out of range.
        if (distance <= 0 || distance > range) continue;
        Vector2 force = way / distance * push.maxForce + Vector2{0, push.additionalVerticalForce};
        // At full distance influence the force fades towards the edge: 1 away in a range of 4
        // leaves 0.75 of it. At influence 0 it is the same everywhere.
        force *= Lerp(1, 1 - distance / range, push.distanceInfluence);
        if (push.isContinuous) force *= dt;
        // Heavy bodies feel it by the square of their mass.
        float weight = Lerp(1, body->mass(), push.massInfluence);
        if (weight <= 0) continue;
        constexpr float fastest = 90;  // physics carries nothing faster than 100
        Vector2 velocity = body->velocity() + force / (weight * weight);
        // Shortens the speed but keeps its direction.
        body->velocity(velocity.Length() > fastest ? velocity.Normalized() * fastest : velocity);
    }
}

// Shields

float GrenadeExplosion::WorldRadius() const {
    // Init scales the object by the range, so the collider's own radius grows with it: range 3 and
    // radius 0.5 give 1.5.
    return m_explosionCollider ? m_description.range * m_explosionCollider->radius() : 0;
}

bool GrenadeExplosion::IsBehindWall(Vector2 explosion, Vector2 point) const {
    // Asks by layer whether something stands between the two points; Init has put the whole effect
    // on the described layer.
    return static_cast<bool>(Physics::Line(explosion, point, 1u << object().layer()));
}

bool GrenadeExplosion::ProtectsPoint(Vector2 explosion, Vector2 point) const {
    if (m_logicType == LogicType::WallShield) return IsBehindWall(explosion, point);
    if (m_logicType == LogicType::Normal || !m_explosionCollider) return false;
    Vector2 center = object().position().flat();
    float radius = WorldRadius();
    // A round shield works both ways: it protects when exactly one of the two points is inside.
    // With radius 2, a blast 5 from the middle does not reach a point at 1, but a blast at 1.5
    // does.
    return (Distance(center, explosion) <= radius) != (Distance(center, point) <= radius);
}

bool GrenadeExplosion::ProtectsWheelFromExplosion(Vector3 explosionLocation, float,
                                                  CircleCollider* wheel) const {
    if (!wheel) return false;
    Vector2 explosion = explosionLocation.flat();
    Vector2 center = wheel->object().position().flat();
    // The scale may be negative on a mirrored car, but a radius must not be.
    float wheelRadius = wheel->radius() * std::abs(wheel->object().scale().x);
    if (m_logicType == LogicType::WallShield) {
        Vector2 side = (center - explosion).Normalized().Left() * wheelRadius;
        // Both edges of the wheel, seen from the blast, must be covered; a wheel that sticks out
        // on one side is hit.
        return IsBehindWall(explosion, center + side) && IsBehindWall(explosion, center - side);
    }
    if (m_logicType == LogicType::Normal || !m_explosionCollider) return false;
    float distance = Distance(object().position().flat(), center);
    float radius = WorldRadius();
    bool isInside = Distance(object().position().flat(), explosion) <= radius;
    // The whole wheel has to be on the other side of the rim. With shield radius 2, wheel radius
    // 0.5 and the blast outside, a wheel at 1.4 is protected (1.9) and one at 1.6 is not (2.1).
    return isInside ? distance - wheelRadius >= radius : distance + wheelRadius <= radius;
}

// One corner of the body that is in reach and uncovered is enough to lose the protection. Corners
// out of reach are passed over, so a car with none in reach counts as protected.
bool GrenadeExplosion::ProtectsCarFromExplosion(Vector3 explosionLocation, float radius) const {
    if (!m_selfCarCollider) return false;
    Vector2 explosion = explosionLocation.flat();
    const Matrix& toWorld = m_selfCarCollider->object().toWorld();
    for (Vector2 corner : m_selfCarCollider->points()) {
        Vector2 point = toWorld.Point(corner + m_selfCarCollider->offset());
        if (Distance(point, explosion) <= radius && !ProtectsPoint(explosion, point)) return false;
    }
    return true;
}

// Looks

/// It may have caught the car from some way off, but what sticks to a car is seen on its roof.
void GrenadeExplosion::OnFrame() {
    constexpr float roof = 1;
    // m_isOnCar is only set after StickTo has succeeded, so the joint exists here.
    Body* body = m_isOnCar ? m_attachmentJoint->connected() : nullptr;
    if (!body) return;
    for (auto& effect : m_spawnedVfx)
        if (effect) effect->object().position(body->object().position() + Vector3{0, roof, 0});
}

VfxPoolObject* GrenadeExplosion::OfOwnSide(const std::vector<Ref<VfxPoolObject>>& effects) const {
    bool isMirrored = m_selfCar && m_selfCar->isMirrorOpponent() && effects.size() > 1;
    // The second entry, if there is one, is for a mirrored opponent. The list must not be empty,
    // which AddVfx makes sure of.
    return effects[isMirrored ? 1 : 0];
}

void GrenadeExplosion::AddVfx(const std::vector<Ref<VfxPoolObject>>& effects) {
    if (effects.empty()) return;
    VfxPoolObject* effect = OfOwnSide(effects);
    if (!effect) return Log::Error("incorrect fx");
    Object* parent = _vfxSpawn ? _vfxSpawn.get() : &object();
    VfxPoolObject* spawned = GameplayVFXManager::SpawnVFXAtParent(effect, parent);
    if (!spawned) return;
    if (spawned->endsByItself()) {
        // A fire ball burns out, also when the blast is over or the fight has ended.
        Pool* pool = ArenaController::m_instance->m_pool;
        // Handed over to the pool's parent and left out of m_spawnedVfx, so that RemoveVfx does
        // not cut it short.
        return spawned->object().SetParent(pool->defaultObjectParent());
    }
    m_spawnedVfx.emplace_back(spawned);
    spawned->SetTag("DontReplaceMaterial");
    // Clouds stand upright in the world however the effect was turned, while the looks of a shield
    // turn along with it.
    if (isDamageOverTime)
        spawned->object().angle(0);
    else if (IsShield())
        spawned->object().localAngle(0);
}

void GrenadeExplosion::RemoveVfx() {
    for (auto& effect : m_spawnedVfx)
        if (effect) effect->RemoveToPool();
    m_spawnedVfx.clear();
}
