/*
 * Puts a car together from its parts, takes over its numbers for a fight, and passes mode, side
 * and target on to what is mounted on it. OnAuthored gathers the lists of looks, and OnCreate then
 * finds the body and the wheels among m_parts, on which most of the accessors depend. Init
 * replaces the health and driving numbers before OnSpawn starts the report. Moves announce
 * themselves through Register, so code that uses one first checks that it is there.
 */
#include "game/cars/body/Car.h"

#include <cmath>

#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/graphics/ParticleSystem.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/objects/Known.h"
#include "engine/physics/Body.h"
#include "engine/physics/CircleCollider.h"
#include "engine/physics/Layers.h"
#include "game/cars/assembly/CarHelper.h"
#include "game/cars/body/AnimatedCar.h"
#include "game/cars/body/CarKilled.h"
#include "game/cars/body/CarPartCustomization.h"
#include "game/cars/body/CarPartWheel.h"
#include "game/cars/body/DamageFlashing.h"
#include "game/cars/body/FreezeEffect.h"
#include "game/cars/body/MaterialReplacer.h"
#include "game/cars/body/RotationBehaviour.h"
#include "game/cars/moves/Dash.h"
#include "game/cars/moves/Jump.h"
#include "game/cars/moves/Stomp.h"
#include "game/cars/weapons/CarPartWeapon.h"
#include "game/cars/weapons/SecondaryWeaponCustomization.h"
#include "game/cars/weapons/Slot.h"
#include "game/configuration/Config.h"
#include "game/configuration/GameSettingsManager.h"
#include "game/core/Amounts.h"

static const Known<Car> known("Car");

Car::WheelCache::WheelCache(CarPartWheel* wheel) {
    // Without a wheel all references stay empty and IsValid() is false.
    if (!wheel) return;
    part = wheel;
    transform = &wheel->object();
    collider = wheel->circleCollider();
    // The collider's object is kept apart from the wheel's own: RotateWheels turns this one but
    // reads the scale from `transform`.
    physicalWheelTransform = &collider->object();
    radius = collider->radius();
}

// Life

void Car::OnAuthored() {
    auto gather = [&]<class T>(std::vector<Ref<T>>& list) {
        // Emptied first, so that gathering again lists nothing twice.
        list.clear();
        for (T* found : object().GetAllBelow<T>(true)) list.emplace_back(found);
    };
    gather(m_weaponCustomization);
    gather(m_partCustomization);
    gather(m_rotationBehaviourList);
    m_damageFlashing = object().Get<DamageFlashing>();
    m_freezeEffect = object().Get<FreezeEffect>();
}

void Car::OnCreate() {
    object().Add<MaterialReplacer>();
    _raycastMask = Layers::Mask({"ArenaSurface", "Default"});
    SetInitialHealth(m_maxHealth);
    // Without a settings manager the pitch numbers stay 0 and pitching stays off.
    if (GameSettingsManager::Instance()) {
        const DebugMenuSetting& tuning = GameSettingsManager::Settings();
        _pitchForce = tuning._pitchForce;
        _pitchSpeed = tuning._pitchSpeed;
        m_pitchActive = tuning._pitchActive;
    }
    // With several body parts the last one in m_parts wins; with none, m_bodyPart stays as it was.
    for (auto& part : m_parts)
        if (part->_partType == CarPart::PartType::Body) m_bodyPart = part;
    // Rebuilt in the order of m_parts, so the front wheel of this list is simply the first one
    // listed there.
    m_wheels.clear();
    for (auto& part : m_parts) {
        auto* wheel = dynamic_cast<CarPartWheel*>(part.get());
        if (!wheel) continue;
        wheel->_speed = _maxSpeed;
        wheel->_power = _maxPower;
        wheel->mode(m_mode);
        m_wheels.emplace_back(wheel);
    }
    isAnimated(true);
    m_animatedCar->isInGame(false);
    m_selfSlowdown = 0;
}

void Car::OnEnable() {
    Listen(this, &Car::OnCarKilled);
}

void Car::Init(const MachinePresets& carConfig, float initialHealth, float damageReduction, bool isFlipped,
               bool alternativeGravity, bool turnoverActive) {
    SetInitialHealth(initialHealth);
    // The health a car starts with is also its maximum, whatever maximum was set before.
    m_maxHealth = initialHealth;
    // Reaches only a jump that has registered by now; without one the configured force is dropped.
    if (m_jump) m_jump->force(static_cast<float>(carConfig.jump));
    turnoverAngle = static_cast<float>(carConfig.turnoverAngle);
    turnoverForce = static_cast<float>(carConfig.turnoverForce);
    _maxSpeed = static_cast<float>(carConfig.speed);
    _maxPower = carConfig.power;
    // Without settings the penalty keeps the value it had, 0.1 by default.
    if (const auto* settings = Config::Settings()) dangerZonePenalty = settings->dangerZonePenalty;
    _alternativeGravity = alternativeGravity;
    _turnoverActive = turnoverActive;
    m_isFlipped = isFlipped;
    m_damageReduction = damageReduction;
}

// Has to follow Init, or start_health records the health from before the fight's numbers were set.
// The counters are cleared first because InitAnalytics fills in only that one field.
void Car::OnSpawn() {
    m_analytics = {};
    InitAnalytics();
}

void Car::SetIsInGame() {
    m_animatedCar->isInGame(true);
}

void Car::InitAnalytics() {
    m_analytics.start_health = Amounts::Round(std::round(m_health));
}

void Car::onRoundStarted() {
    _roundEnded = false;
    m_animatedCar->OnRoundStarted();
}

void Car::onRoundFinished() {
    _roundEnded = true;
    movementDirection(0);  // a bot no longer takes its foot off by itself
    m_activeShields.clear();
}

// Who it is

void Car::level(int value) {
    m_level = value;
    InitMovementLocks();
}

// Jump is open at every level, while dash and stomp depend on m_level. Only moves that have
// registered by now are reached, and Register itself sets no locks.
void Car::InitMovementLocks() {
    if (m_jump) m_jump->SetUnlocked(true);
    if (m_dash) m_dash->SetUnlocked(CarHelper::HasDashUnlocked(m_level));
    if (m_stomp) m_stomp->SetUnlocked(CarHelper::HasStompUnlocked(m_level));
}

void Car::playerNumber(int value) {
    if (m_playerNumber == value) return;
    // SetCar is given only the car, so the new number must be stored before parts and weapons are
    // told, or they would find the old side.
    m_playerNumber = value;
    for (auto& part : m_parts) part->SetCar(this);
    for (auto& weapon : m_weapons.allWithUltimate()) weapon->SetCar(this);
}

void Car::mode(GameplayElementMode value) {
    m_mode = value;
    for (auto& part : m_parts) part->mode(value);
    for (auto& weapon : m_weapons.allWithUltimate()) weapon->mode(value);
    if (m_damageFlashing) m_damageFlashing->enabled(value == GameplayElementMode::Gameplay);
}

// What it consists of

Object* Car::body() const {
    return m_bodyPart ? &m_bodyPart->object() : nullptr;
}

Object& Car::CarTransform() const {
    return m_bodyPart ? m_bodyPart->object() : object();
}

// Unlike body() and CarTransform(), this and position() have no answer for a car without a body
// part: call them only when there is one.
Body* Car::mainRigidbody() const {
    return m_bodyPart->_rigidbody;
}

Vector3 Car::position() const {
    return m_bodyPart->object().position();
}

std::vector<Body*> Car::bodies() const {
    std::vector<Body*> bodies;
    // A body without a rigidbody is left out, and the list then begins with a wheel, so the first
    // entry isn't always the body's.
    if (m_bodyPart && m_bodyPart->_rigidbody) bodies.push_back(m_bodyPart->_rigidbody);
    for (auto& wheel : m_wheels) bodies.push_back(wheel.part->_rigidbody);
    return bodies;
}

std::vector<CarPartWheel*> Car::wheels() const {
    std::vector<CarPartWheel*> wheels;
    for (auto& wheel : m_wheels) wheels.push_back(wheel.part);
    return wheels;
}

bool Car::isFixedJointWheels() const {
    // The first wheel speaks for all, which holds as long as the connection is changed through the
    // setter below, since that writes to every wheel. A car without wheels answers false.
    return !m_wheels.empty() && m_wheels.front().part->isFixedConnection();
}

void Car::isFixedJointWheels(bool value) {
    for (auto& wheel : m_wheels) wheel.part->isFixedConnection(value);
}

// Moves

void Car::Register(SpecialMovement* movement) {
    m_specialMovements.emplace_back(movement);
    if (auto* jump = dynamic_cast<Jump*>(movement)) m_jump = jump;
    if (auto* stomp = dynamic_cast<Stomp*>(movement)) m_stomp = stomp;
    if (auto* dash = dynamic_cast<Dash*>(movement)) m_dash = dash;
}

void Car::Unregister(SpecialMovement* movement) {
    Ref<SpecialMovement> gone = movement;
    std::erase_if(m_specialMovements, [&](auto& one) { return one.SameAs(gone); });
    if (m_jump.SameAs(gone)) m_jump = nullptr;
    if (m_stomp.SameAs(gone)) m_stomp = nullptr;
    if (m_dash.SameAs(gone)) m_dash = nullptr;
}

// Opponents

void Car::SelectTargetOpponent() {
    // With nobody left the old target stays: after the last opponent's death m_opponentCar and the
    // weapons still refer to that car.
    if (opponents.empty()) return;
    SetWeaponsAimTarget(Random::Game().Among(opponents));
}

void Car::SetWeaponsAimTarget(Car* car) {
    m_opponentCar = car;
    for (auto& weapon : m_weapons.allWithUltimate()) weapon->aimTarget = car;
}

void Car::OnCarKilled(const CarKilled& killed) {
    // Removed before a new target is drawn, or the dead car could be chosen again. With opponents
    // A and B and target A, the death of A leaves only B, which becomes the target; the death of B
    // leaves the aim on A.
    std::erase_if(opponents, [&](auto& one) { return one == killed.car; });
    if (m_opponentCar == killed.car) SelectTargetOpponent();
}

// Numbers

void Car::SetParameter(Parameter parameter, float value) {
    switch (parameter) {
        case Parameter::MaxHealth:
            // Only the maximum changes here; current health is left alone.
            m_maxHealth = std::max(0.0f, value);
            break;
        case Parameter::Health:
            SetInitialHealth(std::max(0.0f, value));
            break;
        case Parameter::JumpForce:
            if (m_jump) m_jump->force(value);
            break;
        case Parameter::DangerZoneResistance:
            // Kept between 0 and 1: 1.5 is stored as 1 and -0.2 as 0, so GetParameter can return
            // another number than was set.
            m_dangerZoneResistance = Clamp01(value);
            break;
        case Parameter::HealthRecoveryMultiplier:
            m_healthRecoveryMultiplier = std::max(0.0f, value);
            break;
    }
}

float Car::GetParameter(Parameter parameter) const {
    switch (parameter) {
        case Parameter::MaxHealth:
            return m_maxHealth;
        case Parameter::Health:
            return m_health;
        case Parameter::JumpForce:
            // A car without a jump reads as 0, and setting its force has no effect.
            return m_jump ? m_jump->force() : 0;
        case Parameter::DangerZoneResistance:
            return m_dangerZoneResistance;
        case Parameter::HealthRecoveryMultiplier:
            return m_healthRecoveryMultiplier;
    }
    // Reached only by a value outside the enumeration, as each case above returns.
    return 0;
}

// Looks

Color Car::GetSecondaryColor(bool mirrorMode) const {
    // Both colours must be there, even for the side that isn't mirrored: a single entry isn't used
    // and gives black as well.
    if (m_secondaryWeaponColors.size() < 2) return {0, 0, 0, 1};
    return m_secondaryWeaponColors[mirrorMode ? 1 : 0];
}

void Car::SetMaterial(Ref<Material> material) {
    for (SpriteRenderer* renderer : object().GetAllBelow<SpriteRenderer>()) renderer->material(material);
}

void Car::EnableShadow() {
    if (m_shadow) m_shadow->active(true);
}

void Car::InitRotationElements() {
    for (auto& element : m_rotationBehaviourList) element->InitAngles();
}

void Car::RotateWheels(float horisontalPosition) {
    // Only for posing: in gameplay the wheels' angles are left alone.
    if (!isInUI()) return;
    for (auto& wheel : m_wheels) {
        Vector2 scale = wheel.transform->scale();
        // The larger scale counts, so a wheel mirrored on one axis keeps its size: radius 0.5 with
        // scale (-1, 1) gives about 3.14, the same as with (1, 1).
        float circumference = 2 * pi * wheel.radius * std::abs(std::max(scale.x, scale.y));
        // A wheel without radius or scale would otherwise lead to a division by zero.
        if (circumference <= 0) circumference = 1;
        wheel.physicalWheelTransform->localAngle(-horisontalPosition / circumference);
    }
}

// The car keeps no copy of this state; AnimatedCar holds it, so m_animatedCar must be set before
// these calls, and OnCreate already makes them.
bool Car::isAnimated() const {
    return m_animatedCar->isAnimated();
}
void Car::isAnimated(bool value) {
    m_animatedCar->isAnimated(value);
}
// Clears the flip flag and also tells the listeners of onFlipUpdated().
void Car::OnFlipEnded() {
    m_animatedCar->OnFlipEnded();
}
void Car::OnJumpAnimationEnded() {
    m_animatedCar->OnJumpAnimationEnded();
}
