/*
 * Wires a weapon to the behaviours beside it and drives it from step to step. Creation looks the
 * behaviours up and readies them, mounting brings in the car and picks the picture that shows, and
 * from then on the fixed step advances charge, ammo, reload and burst timers in the car's own
 * time. That step also starts attacks by itself, when a laser has finished charging or a burst has
 * shots left. A drill goes another way: contacts mark the touched car, and the step turns them
 * into damage.
 */
#include "game/cars/weapons/CarPartWeapon.h"

#include <algorithm>
#include <cmath>

#include "engine/animation/Animator.h"
#include "engine/base/Log.h"
#include "engine/graphics/Sprite.h"
#include "engine/objects/Known.h"
#include "engine/physics/Body.h"
#include "engine/physics/Contact.h"
#include "game/arena/ArenaController.h"
#include "game/cars/body/Car.h"
#include "game/cars/body/CarPartCustomization.h"
#include "game/cars/body/RotationBehaviour.h"
#include "game/cars/effects/VfxPoolObject.h"
#include "game/cars/shots/FreezeBehaviour.h"
#include "game/cars/shots/GrenadeExplosion.h"
#include "game/cars/shots/StunBehaviour.h"
#include "game/cars/shots/WeaponProjectile.h"
#include "game/cars/weapons/AmmoSystem.h"
#include "game/cars/weapons/DrillBehaviour.h"
#include "game/cars/weapons/HealBehaviour.h"
#include "game/cars/weapons/IWeaponPlugin.h"
#include "game/cars/weapons/LaserBehaviour.h"
#include "game/cars/weapons/ReadyIndicator.h"
#include "game/cars/weapons/SecondaryWeaponCustomization.h"
#include "game/cars/weapons/ShieldBehaviour.h"
#include "game/cars/weapons/TrajectoryRenderer.h"
#include "game/cars/weapons/UltimateBehaviour.h"
#include "game/cars/weapons/UltimateController.h"
#include "game/core/Amounts.h"
#include "game/core/audio/AudioIds.h"

static const Known<CarPartWeapon> known("CarPartWeapon");

// Life

void CarPartWeapon::OnAuthored() {
    // Clears before it fills, so running it again doesn't double the entries.
    auto gather = [&]<class T>(std::vector<Ref<T>>& list) {
        list.clear();
        for (T* found : object().GetAllBelow<T>(true)) list.emplace_back(found);
    };
    gather(m_weaponCustomization);
    gather(m_partCustomization);
    gather(m_rotationParts);
    // A fire point that was set by hand wins over the child of this name.
    if (!m_firePointElement) m_firePointElement = object().Child("FirePoint");
}

// Looks up every behaviour before it readies any. Each may be null, as a template has just those
// that it needs, so all later uses test for it.
void CarPartWeapon::OnCreate() {
    m_ultimateBehaviour = Get<UltimateBehaviour>();
    m_chargeBehaviour = Get<WeaponChargeBehaviour>();
    m_ammo = Get<AmmoSystem>();
    m_shieldBehaviour = Get<ShieldBehaviour>();
    m_healBehaviour = Get<HealBehaviour>();
    m_laserBehaviour = Get<LaserBehaviour>();
    m_drillBehaviour = Get<DrillBehaviour>();
    if (m_chargeBehaviour) m_chargeBehaviour->Init();
    if (m_ammo) m_ammo->Init();
    if (m_shieldBehaviour) m_shieldBehaviour->Init(this);
    if (m_laserBehaviour) m_laserBehaviour->Init();
    m_trajectory = Get<TrajectoryRenderer>();
    m_plugins = object().GetAll<IWeaponPlugin>();
    InitAnimator();
    SetWeaponLocalAngle();
    m_chargeFill = object().Child("img/ChargeFill");
    UpdateInitialRotations();
    InitVisuals();
    UpdateTrajectory();
    CalculateDistances();
    // Leaves the -1 behind, so a continuous weapon that wasn't used yet differs from one that
    // doesn't count at all.
    if (m_continuousShoot) m_continuousShotUsedNumber = 0;
}

// Starts with a whole reload time behind it, so the first attack needn't wait for a reload.
void CarPartWeapon::OnFirstRun() {
    _time = GetReloadTime();
}

// Mounting

void CarPartWeapon::SetCar(::Car* car) {
    _car = car;
    if (m_chargeBehaviour) m_chargeBehaviour->Car(car);
    object().SetLayerOfAll(LayerOf(*car, "Weapon"));
    if (m_firstPlayerVisual) m_firstPlayerVisual->active(!car->isMirrorOpponent());
    if (m_secondPlayerVisual) m_secondPlayerVisual->active(car->isMirrorOpponent());
    UpdateInitialRotations();
    // Comes after the pictures are switched, because it takes the animator from the one that is
    // active.
    InitAnimator();
}

void CarPartWeapon::SetWeaponDamage(float value) {
    Log::Info("setting damage {0} for {1}", value, object().name());
    m_weaponDamage = value;
}

// An ultimate hides its picture whatever `_displayWeapon` says.
void CarPartWeapon::InitVisuals() {
    if (m_weaponVisual) m_weaponVisual->active(_displayWeapon && !m_isUltimate);
}

void CarPartWeapon::boosterCooldownCoefficient(float value) {
    m_boosterCooldownCoefficient = std::max(0.0f, value);
}

void CarPartWeapon::SetParameter(Parameter parameter, float value) {
    // Rounds to a whole number and cuts off below 0: -3 becomes 0, which bulletsCount() then
    // treats as 1.
    auto count = [value] { return std::max(0, Amounts::Round(value)); };
    switch (parameter) {
        case Parameter::Damage:
            m_weaponDamage = value;
            break;
        case Parameter::CooldownCoefficient:
            boosterCooldownCoefficient(value);
            break;
        case Parameter::BulletsCount:
            _bulletsCount = count();
            break;
        case Parameter::ExplosionRange:
            m_explosionDescription.range = std::max(0.0f, value);
            break;
        case Parameter::BurstsCount:
            _burstFireCount = count();
            break;
    }
}

float CarPartWeapon::GetParameter(Parameter parameter) const {
    switch (parameter) {
        case Parameter::Damage:
            return m_weaponDamage;
        case Parameter::CooldownCoefficient:
            return m_boosterCooldownCoefficient;
        case Parameter::BulletsCount:
            return static_cast<float>(_bulletsCount);
        case Parameter::ExplosionRange:
            return m_explosionDescription.range;
        case Parameter::BurstsCount:
            return static_cast<float>(_burstFireCount);
    }
    // Reached only by a value outside the enum.
    return 0;
}

// What it is

bool CarPartWeapon::isCarAlive() const {
    return _car && !_car->IsDead();
}
bool CarPartWeapon::IsCloseWeapon() const {
    return m_drillBehaviour;
}
bool CarPartWeapon::IsGadget() const {
    return m_shieldBehaviour || m_healBehaviour;
}
bool CarPartWeapon::HasHomingBehaviour() const {
    return projectileTemplate && projectileTemplate->HasHomingBehaviour();
}
bool CarPartWeapon::HasFreezingEffect() const {
    return projectileTemplate && projectileTemplate->object().GetBelow<FreezeBehaviour>(true);
}
bool CarPartWeapon::HasStunEffect() const {
    return projectileTemplate && projectileTemplate->object().GetBelow<StunBehaviour>(true);
}
// Bullets times bursts, each taken as at least 1: 3 bullets in 2 bursts make 6, and 0 bullets in 2
// bursts make 2.
int CarPartWeapon::bulletsCount() const {
    return std::max(_bulletsCount, 1) * std::max(_burstFireCount, 1);
}

// Takes x and y from the steady matrix but z from the real position. Without a fire point the
// weapon's own object stands in.
Vector3 CarPartWeapon::GetFirePoint() const {
    const Object& point = m_firePointElement ? *m_firePointElement : object();
    return Vector3(Steady(point).origin, point.position().z);
}

// Without a car the number is -1. That, like any number but 1 and 2, is logged as an error and
// answered with the first player's source.
AudioSources CarPartWeapon::GetCloseWeaponAudioSource() const {
    int player = _car ? _car->playerNumber() : -1;
    if (player == 2) return AudioSources::Player2CloseWeapon;
    if (player != 1) Log::Error("can't find audio source for player {0}", player);
    return AudioSources::Player1CloseWeapon;
}

// The step

void CarPartWeapon::OnFixedStep() {
    if (!isInGameplay() || !isCarAlive()) return;
    if (m_chargeBehaviour) m_chargeBehaviour->UpdateCharge();
    float dt = _car->CarDeltaTime();
    // Asked before the timers below advance, so the lamp shows the state from the start of the
    // step.
    if (m_readinessIndicator) m_readinessIndicator->UpdateReadiness(IsReadyToUse());
    UpdateCharging(dt);
    _aimTime += dt;
    if (m_ammo) m_ammo->UpdateAmmo(dt);
    _time += dt;
    _burstFireReload -= dt;
    // Has to be earned anew in each step; the result is applied to the particles near the end.
    _showParticles = false;
    // A weapon with a drill skips the follow-up shots of a burst. Others release at most one here
    // per step, once the pause has run down.
    if (m_drillBehaviour)
        UpdateDrill(dt);
    else if (_burstFireLeft > 0 && _burstFireReload <= 0)
        Attack(true);
    // Following a target sets the aim time back to a single step each time instead of letting it
    // grow.
    if (autoAim && aimTarget) {
        SetWeaponAngle(aimTarget->position());
        _aimTime = dt;
    }
    if (_slowMoveToAngle) SetWeaponLocalAngleLerp();
    if (_attackPaticles) _attackPaticles->active(_showParticles);
    UpdateTrajectory();
}

// Shows the charge first and advances the laser afterwards, so the fill is that of the step
// before. A ray that shines wins over a held charge.
void CarPartWeapon::UpdateCharging(float dt) {
    bool isHeld = m_chargeBehaviour && m_chargeBehaviour->IsCharging();
    bool shines = m_laserBehaviour && m_laserBehaviour->HasLaserRay();
    SetAnimationState(shines   ? AnimationState::Attack
                      : isHeld ? AnimationState::PreAttack
                               : AnimationState::None);
    // A held charge goes before the laser's. A laser 0.5 s into a charge of 2 s gives a fill of
    // 0.25.
    SetChargeFill(isHeld             ? m_chargeBehaviour->GetVisualChargePercent()
                  : m_laserBehaviour ? m_laserBehaviour->GetChargePercent()
                                     : 0);
    if (!m_laserBehaviour) return;
    // While the laser charges, this replaces the state set above; once the charge has run out, the
    // attack is made from here.
    switch (m_laserBehaviour->UpdateLaser(dt)) {
        case LaserBehaviour::LaserState::Charging:
            return SetAnimationState(AnimationState::PreAttack);
        case LaserBehaviour::LaserState::Attack:
            return Attack(false);
        default:
            return;
    }
}

// Damage and ultimate gain are both per second here: an `ultiGain` of 5 at a step of 0.02 s adds
// 0.1. Uses the car untested, which the check at the top of OnFixedStep allows.
void CarPartWeapon::UpdateDrill(float dt) {
    if (!m_drillBehaviour->UpdateDrill(dt, m_weaponDamage, GetCloseWeaponAudioSource())) return;
    Ref<ArenaController>& arena = ArenaController::m_instance;
    if (arena && arena->ultimateController)
        arena->ultimateController->GainUltimateValue(_car->playerNumber(), dt * ultiGain);
    _showParticles = true;
    // Must come after UpdateCharging, which has already set the state for this step and would
    // otherwise overwrite it.
    SetAnimationState(AnimationState::Attack);
}

// Only notes the touch; the damage follows in UpdateDrill.
void CarPartWeapon::OnTriggerStay(const Contact& contact) {
    CarPart::OnTriggerStay(contact);
    if (m_drillBehaviour)
        m_drillBehaviour->OnWeaponTriggerStay(*contact.other, _shootSoundType, GetCloseWeaponAudioSource());
}

// Looks

void CarPartWeapon::InitAnimator() {
    if (!m_animator || !m_animator->isOn())
        for (auto& visual : {m_firstPlayerVisual, m_secondPlayerVisual})
            if (visual && visual->active()) m_animator = visual->Get<Animator>();
    if (!m_animator) return;
    m_animator->SetBool(m_animationProperties.stopped, false);
    m_animator->SetBool(m_animationProperties.attack, false);
}

// At most one of the two flags is true afterwards, and None clears both.
void CarPartWeapon::SetAnimationState(AnimationState state) {
    if (!m_animator) return;
    m_animator->SetBool(m_animationProperties.preAttack, state == AnimationState::PreAttack);
    m_animator->SetBool(m_animationProperties.attack, state == AnimationState::Attack);
}

// Scales width and height alike and hides the fill at 0.
void CarPartWeapon::SetChargeFill(float fill) {
    if (!m_chargeFill) return;
    m_chargeFill->localScale({fill, fill});
    m_chargeFill->active(fill > 0);
}
