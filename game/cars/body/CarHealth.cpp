// How a car loses and regains health, and what stuns, freezes and protects it.

#include <algorithm>
#include <cmath>

#include "engine/base/Log.h"
#include "engine/graphics/ParticleSystem.h"
#include "engine/physics/Body.h"
#include "engine/physics/CircleCollider.h"
#include "engine/physics/Contact.h"
#include "game/arena/ArenaController.h"
#include "game/cars/body/AnimatedCar.h"
#include "game/cars/body/Car.h"
#include "game/cars/body/CarPartWheel.h"
#include "game/cars/body/DamageFlashing.h"
#include "game/cars/body/FreezeEffect.h"
#include "game/cars/effects/AddShake.h"
#include "game/cars/shots/GrenadeExplosion.h"
#include "game/configuration/ApplicationSettings.h"
#include "game/core/GameComponentsLocator.h"
#include "game/core/TimeController.h"
#include "game/core/audio/AudioController.h"

// Health

void Car::SetInitialHealth(float value) {
    m_health = value;
    InitAnalytics();
}

float Car::GetRemainingHealthRatio() const {
    // A car without a maximum yet reports 0 instead of dividing by zero.
    return m_maxHealth > 0 ? m_health / m_maxHealth : 0;
}

// Lowers the health but doesn't kill: OnFixedStep finds the zero and calls Kill. A car already at
// zero ignores further damage, so m_lastHitBy keeps its value from the final blow.
void Car::ApplyDamage(float damage, DamageType damageType, DamageReason reason) {
    if (m_health <= 0) return;
    // A NaN would not stay harmless: std::max(0, NaN) gives 0 and would destroy the car at once,
    // while the heal through a syphon would fill it up.
    if (!std::isfinite(damage)) {
        Log::In("gameplay").Error("{0} ignores a damage that is no number", object().name());
        return;
    }
    float amount = m_damageReduction * damage;
    // With a damage of 10, a reduction of 0.5 and a resistance of 0.2, 10 becomes 5 and then 4.
    // The clamp keeps a resistance above 1 from making the amount negative, which would heal.
    if (reason == DamageReason::DangerZone) amount *= 1 - Clamp01(m_dangerZoneResistance);
    if (!_roundEnded) {
        m_receivedDamage = true;
        // An active syphon turns the reduced damage into health of the same amount. The hit still
        // counts as received.
        if (HasSyphonsActive()) {
            ApplyHeal(amount, damageType);
        } else {
            m_health = std::max(0.0f, m_health - amount);
            if (m_damageFlashing) m_damageFlashing->ApplyDamage(amount, damageType);
        }
        m_lastHitBy = "opponent";
    }
    UpdateSmoke();
}

void Car::ApplyDamageFromOpponent(float damage, DamageType damageType) {
    ApplyDamage(damage, damageType, DamageReason::Opponent);
}

void Car::ApplyHeal(float amount, DamageType) {
    // A car at zero can't be healed back before its next step kills it.
    if (_roundEnded || m_health <= 0) return;
    m_health = std::min(m_maxHealth, m_health + amount);
}

// Goes past ApplyDamage, so neither damage reduction nor a syphon helps here. The car falls apart
// in its next fixed step.
void Car::EnterKillZone() {
    if (_roundEnded) return;
    m_health = 0;
    m_lastHitBy = "walls";
}

void Car::OnDebugKill() {
    if (ApplicationSettings::configuration == Configuration::Production) return;
    m_health = 0;
    m_lastHitBy = "debug";
}

void Car::PushByForce(Vector2 force, int direction) {
    Body& body = *mainRigidbody();
    // The force is added straight to the velocity, so mass plays no part. Its y acts away from the
    // ground, not simply upwards: {3, 2} with direction -1 on level ground adds {-3, 2}, while on
    // a ceiling the y part would push down.
    body.velocity(body.velocity() + Vector2{force.x * static_cast<float>(direction), 0} -
                  m_downVector * force.y);
}

// Runs once for each touching part in each physics step, so two parts in the zone lose twice the
// health. With a step of 0.02, a maximum of 1000 and a penalty of 0.1, one call costs 2 before
// reductions. Triggers pass no contact.
void Car::InDangerZone(Object& collidingObject, const Contact* contact) {
    bool isDeathWall = collidingObject.name().starts_with("DeathWall");
    if (!_roundEnded) {
        TimeController* clock = GameComponentsLocator::Get<TimeController>();
        float dt = clock ? clock->FixedDeltaTime() : 0;
        ApplyDamage(dt * m_maxHealth * dangerZonePenalty, DamageType::Continuous, DamageReason::DangerZone);
        // Has to follow ApplyDamage, which writes "opponent" here whatever the reason was.
        m_lastHitBy = isDeathWall ? "wall" : "danger_zone";
        if (isDeathWall && clock) Grind(clock->FixedTime());
    }
    ArenaController* arena = ArenaController::m_instance;
    // Sparks need a point to fly from, so a trigger makes none. They go on after the round has
    // ended, unlike the damage.
    if (!isDeathWall || !contact || contact->points().empty() || !arena) return;
    arena->AddSparklesSpawnRequest(SparklesController::SparklesSpawnInfo::Machine(
        contact->point(), collidingObject.name(), m_playerNumber));
}

/// The wall bites again and again for as long as it touches.
void Car::Grind(float now) {
    constexpr float pause = 0.35f;
    // The time belongs to the car, so several parts on the wall share one bite: after one at 2.0
    // the next comes at 2.35 or later.
    if (now < m_nextGrindTime) return;
    m_nextGrindTime = now + pause;
    AudioController::Play(AudioIds::DeathWallDamage);
    EventManager::Raise(AddShake(AddShake::ShakeAmount::Small));
}

// Stun

bool Car::UpdateStun(float dt) {
    // Says whether the stun holds the car in this step. The time is tested before it is reduced,
    // so 0.05 with steps of 0.02 holds for three steps and ends in the fourth. Start and end are
    // called again and again, and their own flags let just the first call through.
    if (m_stunTime <= 0) {
        OnStunEnded();
        return false;
    }
    OnStunStarted();
    m_carDeltaTime = 0;
    m_stunTime -= dt;
    return true;
}

void Car::OnStunStarted() {
    if (m_isStunned) return;
    m_isStunned = true;
    ++m_analytics.stunned;
    m_animatedCar->OnStunStarted();
    if (m_stunVFX) m_stunVFX->active(true);
}

void Car::OnStunEnded() {
    if (!m_isStunned) return;
    // Drops what is left when the stun is cut short, as Kill does.
    m_stunTime = 0;
    m_isStunned = false;
    m_animatedCar->OnStunEnded();
    if (m_stunVFX) m_stunVFX->active(false);
}

// Freeze

bool Car::UpdateFreeze(float dt) {
    // Works like UpdateStun but leaves m_carDeltaTime alone. The caller returns early for either,
    // so a frozen car doesn't steer or turn.
    if (m_freezeTime <= 0) {
        OnFreezeEnded();
        return false;
    }
    OnFreezeStarted();
    m_freezeTime -= dt;
    return true;
}

void Car::OnFreezeStarted() {
    if (m_isFrozen) return;
    m_isFrozen = true;
    ++m_analytics.frozen;
    EnableFreezeVfx(true);
}

void Car::OnFreezeEnded() {
    if (!m_isFrozen) return;
    m_isFrozen = false;
    EnableFreezeVfx(false);
}

void Car::EnableFreezeVfx(bool enable) {
    if (enable)
        m_animatedCar->OnFreezeStarted();
    else
        m_animatedCar->OnFreezeEnded();
    if (m_freezeEffect) m_freezeEffect->enabled(enable);
    if (m_icePartFx) m_icePartFx->active(enable);
    for (auto& wheel : m_wheels) wheel.part->EnableFreezeFx(enable);
}

// Area effects of the car's own

static void Remove(std::vector<Ref<GrenadeExplosion>>& effects, const Ref<GrenadeExplosion>& gone) {
    // Removes each entry that refers to the effect; one that isn't listed changes nothing.
    std::erase_if(effects, [&](auto& one) { return one.SameAs(gone); });
}

void Car::OnShieldSpawned(GrenadeExplosion* shield) {
    m_activeShields.emplace_back(shield);
}
void Car::OnShieldDisappeared(GrenadeExplosion* shield) {
    Remove(m_activeShields, shield);
}
void Car::OnSyphonStarted(GrenadeExplosion* syphon) {
    m_activeSyphons.emplace_back(syphon);
}
void Car::OnSyphonEnded(GrenadeExplosion* syphon) {
    Remove(m_activeSyphons, syphon);
}
// Gives the longest time and not the sum, since syphons that overlap run side by side. Entries
// whose effect is gone are skipped, and without any the result is 0.
float Car::SyphonTimeLeft() const {
    float longest = 0;
    for (auto& syphon : m_activeSyphons)
        if (syphon) longest = std::max(longest, syphon->timeLeft());
    return longest;
}
void Car::OnOverchargeStarted(GrenadeExplosion* overcharge) {
    m_activeOvercharges.emplace_back(overcharge);
}
void Car::OnOverchargeEnded(GrenadeExplosion* overcharge) {
    Remove(m_activeOvercharges, overcharge);
}

GrenadeExplosion* Car::GetActiveOvercharge() const {
    // The earliest one still listed counts; later ones take over as those before them end.
    return m_activeOvercharges.empty() ? nullptr : m_activeOvercharges.front().get();
}

bool Car::IsShieldOn() const {
    return std::ranges::any_of(m_activeShields, [](auto& shield) { return shield && shield->stayWithCar; });
}

GrenadeExplosion* Car::GetBubble() const {
    for (auto& shield : m_activeShields)
        if (shield && shield->logicType() == GrenadeExplosion::LogicType::BubbleShield) return shield;
    return nullptr;
}

bool Car::IsInsideShield() const {
    constexpr float inside = 0.75f;  // of the bubble's radius
    GrenadeExplosion* bubble = GetBubble();
    // A bubble with a range of 4 covers the car while their centres are less than 3 apart, so a
    // car at its rim counts as outside.
    return bubble && Distance(bubble->object().position().flat(), position().flat()) <
                         inside * bubble->description().range;
}

bool Car::IsCarProtectedFromExplosion(Vector3 origin, float radius) const {
    // One shield that covers the blast is enough.
    return std::ranges::any_of(m_activeShields, [&](auto& shield) {
        return shield && shield->ProtectsCarFromExplosion(origin, radius);
    });
}

bool Car::IsWheelProtectedFromExplosion(Vector3 origin, float radius, CircleCollider* wheel) const {
    return std::ranges::any_of(m_activeShields, [&](auto& shield) {
        return shield && shield->ProtectsWheelFromExplosion(origin, radius, wheel);
    });
}

// Smoke

void Car::UpdateSmoke() {
    // With a maximum of 100 and a threshold of 0.4, smoke starts at a health of 40. At 10 the
    // share is (40 - 10) / 40 = 0.75, so rates from 5 to 25 give 20. A dead car, or one at zero,
    // smokes at the full rate; this is why Kill sets _dead before it calls here.
    if (!m_smokeFx) return;
    float threshold = m_maxHealth * m_healthThreshold;
    float rate = m_maxEmissionRate;
    if (!_dead && m_health > 0) {
        if (threshold <= 0 || m_health > threshold) return;
        rate = Lerp(m_minEmissionRate, m_maxEmissionRate, (threshold - m_health) / threshold);
    }
    m_smokeFx->object().active(true);
    m_smokeFx->rate(rate);
}
