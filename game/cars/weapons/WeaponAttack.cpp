/*
 * Carries out a weapon's attack, from the question whether it may fire to the request for a spawn.
 * Attack toggles a standing shield or else passes MayShoot and PassLaser, books the shot in
 * CountShot and releases a bullet or an explosion, followed by flash and sound. Follow-up shots of
 * a burst come through Attack again with fromBurst set. _time, _burstFireLeft and _burstFireReload
 * link the calls: CountShot sets them and MayShoot reads them. Charged puts the charge's value in
 * place of the usual one wherever the charge covers that type.
 */
#include <algorithm>

#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/physics/Body.h"
#include "game/arena/ArenaController.h"
#include "game/arena/modes/GameModeManager.h"
#include "game/cars/body/Car.h"
#include "game/cars/effects/GameplayVFXManager.h"
#include "game/cars/shots/GrenadeExplosion.h"
#include "game/cars/shots/SpawnController.h"
#include "game/cars/shots/WeaponProjectile.h"
#include "game/cars/weapons/AmmoSystem.h"
#include "game/cars/weapons/CarPartWeapon.h"
#include "game/cars/weapons/DrillBehaviour.h"
#include "game/cars/weapons/HealBehaviour.h"
#include "game/cars/weapons/IWeaponPlugin.h"
#include "game/cars/weapons/LaserBehaviour.h"
#include "game/cars/weapons/ShieldBehaviour.h"
#include "game/cars/weapons/UltimateController.h"
#include "game/core/audio/AudioController.h"

// Readiness

float CarPartWeapon::ReloadTimeLeft() const {
    // _time counts up from the last shot: a reload of 2 with 0.5 passed leaves 1.5, and a longer
    // wait leaves 0.
    return std::max(0.0f, GetReloadTime() - _time);
}

bool CarPartWeapon::IsChargingTheAttack() const {
    return m_laserBehaviour && m_laserBehaviour->IsCharging();
}

// A weapon without an ammo system does not run out.
bool CarPartWeapon::HasAmmo() const {
    return !m_ammo || m_ammo->GetCurrentAmmo() > 0;
}

// Stricter than MayShoot about charging and stun, but it knows nothing of a burst in progress or a
// ray still out.
bool CarPartWeapon::IsReadyToUse() const {
    return !IsChargingTheAttack() && ReloadTimeLeft() <= 0 && HasAmmo() && !(_car && _car->isStunned());
}

// The first behaviour found decides, healing before shield. Otherwise it is the length of the
// burst: 10 shots 0.2 s apart give 2 s. A shield without an end gives -1, which callers must
// expect.
float CarPartWeapon::GetUltimateCooldown() const {
    if (m_healBehaviour) return m_healBehaviour->GetDuration();
    if (m_shieldBehaviour) return m_shieldBehaviour->GetDuration();
    return _burstFireTimeBetweenShots * static_cast<float>(_burstFireCount);
}

float CarPartWeapon::Charged(ChargeType type, float usual) const {
    return m_chargeBehaviour && m_chargeBehaviour->CanCharge(type) ? m_chargeBehaviour->GetValue(type)
                                                                   : usual;
}

void CarPartWeapon::OnContinuousAttack() {
    // A negative number counts as 0, so -1 becomes 1 and 3 becomes 4.
    m_continuousShotUsedNumber = std::max(0, m_continuousShotUsedNumber) + 1;
}

void CarPartWeapon::OnDespawn(WeaponProjectile*) {
    if (m_laserBehaviour) m_laserBehaviour->OnDespawn();
}

// An attack

void CarPartWeapon::Attack(bool fromBurst) {
    // This test comes first because the rest of the attack uses _car without asking again.
    if (!isCarAlive() || _car->isStunned()) return;
    // Leaves before MayShoot and CountShot, so switching a standing shield costs no ammo and does
    // not wait for the reload.
    if (m_shieldBehaviour && m_shieldBehaviour->CanToggle()) return ToggleShield();
    if (m_isUltimate && !fromBurst) StartUltimate();
    // The order matters: PassLaser acts on the laser, so it may run only when a shot is allowed.
    // While the laser still charges nothing is counted, and the attack costs no ammo yet.
    if (!MayShoot() || !PassLaser()) return;
    CountShot();
    ++m_usedInFight;
    // A drill does its own work and gets neither animation, flash nor sound from here.
    if (m_drillBehaviour) return m_drillBehaviour->OnAttack();

    SetAnimationState(AnimationState::Attack);
    // With both templates set the bullet wins and takes the explosion along, see ShootProjectile.
    // Recoil belongs to bullets alone.
    if (projectileTemplate) {
        Recoil();
        AttackWithBullet(projectileTemplate);
    } else if (explosionTemplate) {
        AttackWithExplosion(explosionTemplate);
    }
    PlayFX();
    // What fires faster than this is heard once.
    constexpr float distinctShots = 0.05f;
    // At 0.04 s between shots the first of a burst is heard; at 0.1 s each one is.
    if (_shootSoundType != AudioIds::None && (_burstFireTimeBetweenShots > distinctShots || !fromBurst))
        AudioController::Play(_shootSoundType);
    // Counts the raising of a new shield; ToggleShield counts the later ones.
    if (m_shieldBehaviour) ++m_turnedOnInFight;
    // Last, because the shot above still reads the charged values.
    if (m_chargeBehaviour) m_chargeBehaviour->OnSuccessfulAttack();
}

void CarPartWeapon::ToggleShield() {
    // Read before Toggle, which changes the answer.
    bool turnsOn = !m_shieldBehaviour->IsActive();
    if (turnsOn) ++m_turnedOnInFight;
    if (!m_shieldBehaviour->Toggle()) return;
    // One that goes has a sound of its own.
    if (turnsOn && _shootSoundType != AudioIds::None) AudioController::Play(_shootSoundType);
    // A refused toggle has left by now, so only a successful one restarts the reload and counts as
    // a use.
    _time = 0;
    ++m_usedInFight;
}

void CarPartWeapon::StartUltimate() {
    Ref<ArenaController>& arena = ArenaController::m_instance;
    if (arena && arena->ultimateController) arena->ultimateController->OnStartUltimate(_car->playerNumber());
    // The game mode hears of the first player's ultimates only.
    if (_car->playerNumber() == 1 && GameModeManager::Instance())
        GameModeManager::Instance()->OnUltimateUsedInFight();
}

bool CarPartWeapon::MayShoot() const {
    if (m_laserBehaviour && m_laserBehaviour->HasLaserRay()) return false;
    // A follow-up shot needs neither reload nor ammo, since the burst was paid for by its first
    // shot.
    bool isBurstDue = _burstFireLeft > 0 && _burstFireReload <= 0;
    return isBurstDue || (_time >= GetReloadTime() && HasAmmo());
}

/// Whether the laser, if there is one, has been charged.
bool CarPartWeapon::PassLaser() {
    // Without a laser there is nothing to wait for. With one, the call moves its state on, and
    // true comes back just in the Attack state.
    if (!m_laserBehaviour) return true;
    auto state = m_laserBehaviour->Attack(*this);
    if (state == LaserBehaviour::LaserState::StartCharging) SetAnimationState(AnimationState::PreAttack);
    return state == LaserBehaviour::LaserState::Attack;
}

// Books one shot. The first of a burst restarts the reload, takes ammo once and leaves the rest to
// follow: of 3 shots 2 remain, and the next two calls bring them to 1 and 0, where plugins get
// OnBurstEnd. A single shot calls OnBurstStart without a later OnBurstEnd.
void CarPartWeapon::CountShot() {
    if (_burstFireLeft > 0) {
        --_burstFireLeft;
        _burstFireReload = _burstFireTimeBetweenShots;
        if (_burstFireLeft == 0)
            for (auto* plugin : m_plugins) plugin->OnBurstEnd();
        return;
    }
    _time = 0;
    if (m_ammo) m_ammo->OnShoot();
    // The cast drops the fraction, so a charged count of 3.9 fires 3.
    int shots = static_cast<int>(Charged(ChargeType::BurstCount, static_cast<float>(_burstFireCount)));
    if (shots > 1) {
        _burstFireLeft = shots - 1;
        _burstFireReload = _burstFireTimeBetweenShots;
    }
    for (auto* plugin : m_plugins) plugin->OnBurstStart();
}

void CarPartWeapon::Recoil() {
    if (m_recoil == 0) return;
    // Scale changes the length of the turned vector; normalising keeps the push equal to m_recoil
    // whatever the weapon's size.
    Vector2 barrel = Steady(object()).Vector({1, 0}).Normalized();
    _car->mainRigidbody()->AddImpulse(barrel * -m_recoil);
}

// What it releases

void CarPartWeapon::AttackWithBullet(WeaponProjectile* shot) {
    Shot common;
    common.isBeam = shot->beam();
    // A beam outranks the grenade flag. A grenade that passes through cars gets a layer of its
    // own, while its explosion uses that of projectiles.
    common.layer = LayerOf(*_car, common.isBeam           ? "Beam"
                                  : !shot->isGrenade      ? "Projectile"
                                  : shot->collideWithCars ? "Grenade"
                                                          : "GhostGrenade");
    if (shot->isGrenade) common.explosionLayer = LayerOf(*_car, "Projectile");

    // Drawn once per attack, so the bullets of a fan shift together. With an accuracy angle of 10
    // it lies between -5 and 5.
    float spread = accuracyAngle > 0 ? Random::Game().Range(-accuracyAngle / 2, accuracyAngle / 2) : 0;
    int count = static_cast<int>(Charged(ChargeType::BulletCount, static_cast<float>(_bulletsCount)));
    float cone = Charged(ChargeType::BulletAngle, static_cast<float>(_bulletsAngle));
    if (count <= 1) {
        // For a single bullet the cone is no fan but a fixed turn added to the aim.
        common.angle = spread + cone;
        common.offset = GetFirePoint().flat() - Steady(object()).origin;
        return ShootProjectile(common);
    }
    auto shots = static_cast<float>(count);
    for (float i = 0; i < shots; ++i) {
        float jitter = additionalBurstRandom ? Random::Game().Range(-0.5f, 0.5f) : 0;
        // Each bullet has an equal slice of the cone and flies through its middle: 3 bullets in 30
        // degrees go at -10, 0 and 10. The jitter is at most half a slice, here 5, so neighbours
        // do not swap and the outer ones stay within 15.
        common.angle = spread + cone / shots * (i - (shots - 1) / 2 + jitter);
        ShootProjectile(common);
    }
}

// Fills one description and hands it to the spawner. Values come in three steps: the weapon's own
// settings, then the plugins' changes, then what depends on charge, car and shot.
void CarPartWeapon::ShootProjectile(const Shot& shot) {
    BulletDescription description;
    description.template_ = projectileTemplate;
    description.position = Vector3(Steady(object()).origin + shot.offset, object().position().z);
    description.rotation = GetWorldScaledRotation(shot.angle);
    description.layer = shot.layer;
    description.overrideExplosionLayer = shot.explosionLayer;
    description.ricochetActive = _ricochetActive;
    description.ricochetHits = _ricochetHits;
    description.ricochetDamagePercent = _ricochetDamagePercent;
    description.ultimateGain = ultiGain;
    description.useDespawn = _useDespawnRadius;
    description.shotgunRange = _despawnRadius;
    description.weaponDrop = _weaponDrop;
    description.despawnTime = _despawnTime;
    description.acceleration = _acceleration;
    description.pushForce = _pushForce;
    description.despawnCallback = Handler<WeaponProjectile*>(this, &CarPartWeapon::OnDespawn);
    description.parentWeapon = this;
    // The bullet carries its explosion with it, prepared now with the firing player's number.
    if (explosionTemplate) {
        description.explosion = ExplosionDescription::GetPrepared(explosionTemplate, _car->playerNumber());
        description.explosion->SetSerializedDescription(m_explosionDescription);
    }
    // Damage, start speed and the other fields below are written after this, so a plugin's change
    // to those would be lost.
    for (auto* plugin : m_plugins) plugin->ChangeSpawnDescription(description);
    if (m_laserBehaviour) m_laserBehaviour->OnSpawnRay();

    // The usual multiplier 1 leaves damage as it is; a charged 1.5 turns 20 into 30.
    description.damage = m_weaponDamage * Charged(ChargeType::DamageMultiplier, 1);
    description.startSpeed = Charged(ChargeType::Speed, _startSpeed);
    description.passedDespawnTime = Charged(ChargeType::GrenadePrecharge, 0);
    description.beamWidthIncrease = Charged(ChargeType::LaserWidthIncrease, 0);
    description.bulletScale = Charged(ChargeType::BulletScale, 0);
    description.chargePercent = m_chargeBehaviour ? m_chargeBehaviour->GetChargeValue() : 0;
    description.attachToBody = shot.isBeam;
    description.playerNumber = _car->playerNumber();
    // Without an arena nothing is spawned, although the shot has been counted. The description is
    // moved from and must not be used afterwards.
    if (SpawnController* spawns = Spawns()) spawns->Spawn(std::move(description));
}

// Releases an explosion at the weapon, which is also how shields and healing effects come into
// being. The behaviours only supply numbers; the effect template decides what appears.
void CarPartWeapon::AttackWithExplosion(GrenadeExplosion* effect) {
    ShieldBehaviour* shield = m_shieldBehaviour;
    HealBehaviour* heal = m_healBehaviour;
    bool isInCarCentre = (shield && shield->SpawnInCarCentre()) || (heal && heal->SpawnInCarCentre());
    auto description = ExplosionDescription::GetPrepared(effect, _car->playerNumber(), &object(), shield,
                                                         isInCarCentre, effect->stayWithCar);
    // Replaced only if a parent was given, so an effect that stands free stays free.
    if (description.parentTransform) description.parentTransform = _car->body();  // which no turn squashes
    description.SetSerializedDescription(m_explosionDescription);
    // Written after the serialized description, so the weapon's own values have the last word.
    description.damage = m_weaponDamage;
    description.ultimateGain = ultiGain;
    description.parentWeapon = this;
    if (heal) {
        description.effectDuration = heal->GetDuration();
        description.healingAmount = heal->GetHealing();
    }
    // Comes after healing, so with both behaviours the shield's duration counts.
    if (shield) {
        description.rechargeDuration = shield->GetRechargeDuration();
        description.loseChargeDuration = shield->GetLoseChargeDuration();
        description.effectDuration = shield->GetDuration();
        description.isPersistent = shield->IsPersistent();
        description.rechargeCooldownAfterDestroy = shield->GetCooldownAfterDestroy();
        description.rechargeOnlyWhenDisabled = shield->RechargeOnlyWhenDisabled();
        description.effectDurability = shield->GetMaxHealth();
        description.selfSlowdown = shield->GetSelfSlowdown();
    }
    if (SpawnController* spawns = Spawns()) spawns->Spawn(std::move(description));
}

SpawnController* CarPartWeapon::Spawns() {
    return ArenaController::m_instance ? ArenaController::m_instance->m_spawnController.get() : nullptr;
}

// The flash is spawned at the first shot and then played again for each later one. A spawn that
// fails leaves the pool empty, and the next shot tries again.
void CarPartWeapon::PlayFX() {
    if (!_muzzleFlashSpawn) return;
    if (!m_muzzleFlashPool && !m_muzzleFlashTemplates.empty()) {
        int player = _car->playerNumber();
        // Guards the index below: 0 minus 1 would wrap round to a huge unsigned number.
        if (player < 1) return;
        // Players beyond the list share its last entry: player 2 with one template gets entry 0.
        size_t entry = std::min(static_cast<size_t>(player), m_muzzleFlashTemplates.size()) - 1;
        if (!m_muzzleFlashTemplates[entry]) return Log::Error("vfx missing");
        m_muzzleFlashPool =
            GameplayVFXManager::SpawnVFXAtParent(m_muzzleFlashTemplates[entry], _muzzleFlashSpawn);
        if (!m_muzzleFlashPool) return;
        m_muzzleFlashPool->object().localAngle(0);
        m_muzzleFlashPool->object().tag("DontReplaceMaterial");
        m_muzzleFlashPool->SetTag("DontReplaceMaterial");
    }
    if (m_muzzleFlashPool) m_muzzleFlashPool->PlayParticles();
}
