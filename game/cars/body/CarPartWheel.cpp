/*
 * Drives a wheel joint, remembers when ground was last touched, and runs the dust and landing
 * effects. Contacts set the ground flag, zero the air time and allow or forbid dust;
 * touchedGroundAtLeastOnce and InAir read that state later. Move compares each input with the one
 * before and starts dust through OnAccelerate, and OnFrame counts the dust down and stops it.
 * Ground contact is dated by MatchTime, while air and dust time add up DeltaTime in gameplay only.
 */
#include "game/cars/body/CarPartWheel.h"

#include <cmath>

#include "engine/graphics/ParticleSystem.h"
#include "engine/graphics/TrailRenderer.h"
#include "engine/objects/Known.h"
#include "engine/physics/CircleCollider.h"
#include "engine/physics/Contact.h"
#include "engine/physics/Layers.h"
#include "engine/physics/WheelJoint.h"
#include "engine/time/Clock.h"
#include "game/arena/ground/DestroyableGround.h"
#include "game/cars/body/Car.h"
#include "game/cars/body/RotationBehaviour.h"
#include "game/cars/body/WheelColliderEventSender.h"
#include "game/core/GameComponentsLocator.h"
#include "game/core/TimeController.h"

static const Known<CarPartWheel> known("CarPartWheel");

namespace {
// Seconds for which a contact counts; a hair less than whole frames, so that late in a fight they count
// alike.
constexpr double groundMemory = 0.1 - 1e-6;
constexpr float hysteresis = 0.2f;
constexpr float brakeTorque = 10000;
}  // namespace

void CarPartWheel::OnAuthored() {
    _partType = PartType::Wheel;
    // The list is rebuilt from the effect's subtree, so authoring again doesn't enter a system
    // twice.
    m_dustSystems.clear();
    if (m_frictionFx)
        for (ParticleSystem* system : m_frictionFx->GetAllBelow<ParticleSystem>(true))
            m_dustSystems.emplace_back(system);
}

void CarPartWheel::OnCreate() {
    _partType = PartType::Wheel;
    collisionMask = Layers::Mask({"ArenaSurface", "Default"});
}

void CarPartWheel::OnFrame() {
    if (!isInGameplay()) return;
    TimeController* clock = GameComponentsLocator::Get<TimeController>();
    if (!clock) return;
    float dt = clock->DeltaTime();
    _airTime += dt;
    if (m_dustTime <= 0) return;
    m_dustTime -= dt;
    if (m_dustTime <= 0) UpdateFrictionFx(false);
}

Collider* CarPartWheel::partCollider() {
    return m_circleCollider;
}

CircleCollider* CarPartWheel::circleCollider() const {
    return m_circleCollider;
}

void CarPartWheel::SetCar(Car* car) {
    _car = car;
    object().SetLayerOfAll(LayerOf(*car, "Wheel"));
}

float CarPartWheel::radius() const {
    // A mirrored wheel has a negative scale, hence the absolute value: a circle of 0.5 at scale -2
    // gives 1.
    return std::abs(m_circleCollider->radius() * m_circleCollider->object().scale().y);
}

// The motor

void CarPartWheel::Move(float input) {
    // The radius turns a speed along the ground into one of rotation, and a pull into a torque, so
    // it must not be zero. With _speed 10, _power 8, input 0.5 and radius 0.5, the speed is 10 and
    // the torque 2. The sign goes into the speed alone.
    float ownRadius = radius();
    m_wheelJoint->speed(_speed * input / ownRadius);
    m_wheelJoint->torque(ownRadius * std::abs(input) * _power);
    m_wheelJoint->motor(true);

    float angle = input < 0 ? -1.0f : input > 0 ? 1.0f : 0.0f;
    float acceleration = std::abs(input);
    // Pressing harder or changing direction raises dust, holding steady doesn't: 0.3 to 0.6
    // counts, 0.6 to 0.3 doesn't, 0.6 to -0.6 does.
    if (acceleration > m_previousAcceleration || m_previousAccelerationAngle != angle) OnAccelerate();
    m_previousAcceleration = acceleration;
    // Zero input keeps the last direction, because OnContactStay aims the friction effect by it.
    if (angle != 0) m_previousAccelerationAngle = angle;
}

void CarPartWheel::Neutral() {
    m_wheelJoint->speed(0);
    m_wheelJoint->motor(false);
    // With the last input forgotten, the next press counts as acceleration again.
    m_previousAcceleration = 0;
}

void CarPartWheel::Block() {
    m_wheelJoint->speed(0);
    // A motor held at speed zero by a large torque brakes, whereas Neutral switches the motor off.
    m_wheelJoint->torque(brakeTorque);
    m_wheelJoint->motor(true);
    m_previousAcceleration = 0;
}

void CarPartWheel::Detach() {
    if (m_wheelJoint) m_wheelJoint->enabled(false);
    if (m_trailRenderer) m_trailRenderer->enabled(true);
}

void CarPartWheel::isFixedConnection(bool value) {
    m_isFixedConnection = value;
    // While fixed, the wheel's own body leaves the simulation and a substitute circle under the
    // same parent takes the contacts. It is created on first need and afterwards only switched on
    // and off.
    _rigidbody->simulated(!value);
    if (!value) {
        if (m_fixedConnectedCircleCollider) m_fixedConnectedCircleCollider->object().active(false);
        return;
    }
    Object& wheel = _rigidbody->object();
    if (!m_fixedConnectedCircleCollider) {
        Object& substitute = CreateObject("FixedConnection", wheel.parent());
        // Stays inactive until layer, sender and shape are set, so that it touches nothing half
        // built.
        substitute.active(false);
        substitute.layer(wheel.layer());
        substitute.tag(wheel.tag());
        substitute.Add<WheelColliderEventSender>().Init(this);
        m_fixedConnectedCircleCollider = &substitute.Add<CircleCollider>();
        m_fixedConnectedCircleCollider->friction(m_materialForFixedConnection.friction);
        m_fixedConnectedCircleCollider->bounce(m_materialForFixedConnection.bounce);
    }
    Object& substitute = m_fixedConnectedCircleCollider->object();
    // Copied at each switch and not just at creation, since the wheel may have moved or changed
    // size since.
    substitute.localPosition(wheel.localPosition());
    substitute.localScale(wheel.localScale());
    substitute.localAngle(wheel.localAngle());
    m_fixedConnectedCircleCollider->offset(m_circleCollider->offset());
    m_fixedConnectedCircleCollider->radius(m_circleCollider->radius());
    substitute.active(true);
}

// The ground

/// Stands still in a pause, so that nobody loses the ground by it.
static float MatchTime() {
    auto* clock = GameComponentsLocator::Get<TimeController>();
    return clock ? clock->FixedTime() : Clock::time();
}

bool CarPartWheel::touchedGroundAtLeastOnce() {
    // After a contact at 5.00 the flag still holds at 5.05, but is dropped at 5.10 and stays so
    // until OnContactStay sets it again.
    if (std::abs(MatchTime() - m_touchedGroundLastTime) >= groundMemory) m_touchedGroundAtLeastOnce = false;
    return m_touchedGroundAtLeastOnce;
}

bool CarPartWheel::InAir(bool withHysteresis) {
    if (!touchedGroundAtLeastOnce()) return true;
    return withHysteresis && _airTime > hysteresis;
}

void CarPartWheel::OnContactBegin(const Contact& contact) {
    // _airTime is reset only in OnContactStay, so it still holds the length of the flight here.
    // With a recharge of 0.4, a flight of 0.5 seconds shows the landing and a hop of 0.1 doesn't.
    if (m_landingFx && _airTime > m_landingRecharge) {
        AlignVFX(&m_landingFx->object(), contact, 1);
        ShowLandingFx();
    }
    CarPart::OnContactBegin(contact);
    m_allowDust = true;
    m_allowDestructibleTerrain = contact.other->object().Get<DestroyableGround>();
}

void CarPartWheel::OnContactStay(const Contact& contact) {
    CarPart::OnContactStay(contact);
    AlignVFX(m_frictionFx, contact, m_previousAccelerationAngle);
    Object& other = contact.other->object();
    // The shift brings the layer's bit to the lowest place: for layer 3, a mask of binary 1000
    // becomes 1. Cars count as ground by their tag, whatever their layer.
    if ((collisionMask >> other.layer() & 1) || other.tag() == "Car") {
        m_touchedGroundAtLeastOnce = true;
        _airTime = 0;
        m_touchedGroundLastTime = MatchTime();
    }
    if (IsDangerZone(other)) _car->InDangerZone(other, &contact);
}

void CarPartWheel::OnContactEnd(const Contact& contact) {
    CarPart::OnContactEnd(contact);
    m_allowDust = false;
}

void CarPartWheel::OnTriggerStay(const Contact& contact) {
    CarPart::OnTriggerStay(contact);
    Object& other = contact.other->object();
    if (IsDangerZone(other)) _car->InDangerZone(other, nullptr);
}

// Looks

void CarPartWheel::OnAccelerate() {
    if (!m_allowDust) return;
    // Emission is switched on from idle only; while dust is flying, another push just restarts the
    // countdown.
    if (m_dustTime <= 0) UpdateFrictionFx(true);
    m_dustTime = m_dustDuration;
}

void CarPartWheel::UpdateFrictionFx(bool show) {
    // Switching off reaches each system, but switching on skips m_destructibleDirt unless the
    // latest contact began on destructible ground.
    for (auto& system : m_dustSystems)
        if (!show || m_allowDestructibleTerrain || system != m_destructibleDirt) system->emission(show);
}

void CarPartWheel::ShowLandingFx() {
    if (m_landingFx) m_landingFx->Play();
}

void CarPartWheel::EnableFreezeFx(bool enable) {
    if (m_icePartFx) m_icePartFx->active(enable);
}

void CarPartWheel::InitRotationElements() {
    if (m_rotationElementsAlreadyInitialized) return;
    m_rotationElementsAlreadyInitialized = true;
    for (auto& element : m_rotationElements) element->InitAngles();
}

void CarPartWheel::AlignVFX(Object* effect, const Contact& contact, float direction) {
    // Without contact points there is no place to go to, so the effect stays where it was.
    if (!effect || contact.points().empty()) return;
    effect->position(contact.point());
    effect->angle((contact.normal * direction).Angle() - 90);
}
