/*
 * Keeps five lists of the dangers that are live in a fight. Grenades and projectiles are added by
 * direct calls, while gas clouds and both kinds of laser entries arrive as events, and the
 * matching end events take entries out again. All handlers end in the two helpers Add and Remove,
 * which keep the lists free of duplicates and of empty references. Events arrive only after
 * Subscribe or OnRestart, as the constructor doesn't register anything.
 */
#include "game/bots/DangerMetaManager.h"

#include <algorithm>

#include "game/cars/shots/ExplosionEvents.h"
#include "game/cars/shots/GrenadeExplosion.h"
#include "game/cars/shots/WeaponProjectile.h"
#include "game/cars/weapons/CarPartWeapon.h"
#include "game/cars/weapons/LaserBehaviour.h"
#include "game/core/EventManager.h"

namespace {

// Adding the same object twice has no effect, so a repeated event can't leave an entry behind
// after its single end event. New entries go to the end, which keeps the order of appearance.
template <class T>
void Add(std::vector<Ref<T>>& live, T* one) {
    if (std::find(live.begin(), live.end(), one) == live.end()) live.push_back(one);
}

// Also sweeps out references that have become empty, for objects that went away without an end
// event. An object that isn't listed is no error, and the order of the rest stays.
template <class T>
void Remove(std::vector<Ref<T>>& live, T* one) {
    std::erase_if(live, [one](const Ref<T>& other) { return !other || other == one; });
}

}  // namespace

DangerMetaManager::DangerMetaManager() {
    // More than a busy fight has, so that no frame of it asks for memory.
    m_activeGrenades.reserve(64);
    m_activeProjectiles.reserve(256);
    m_gasAreas.reserve(32);
    m_enemyChargingLasers.reserve(8);
    m_enemyActiveLasers.reserve(8);
}

// The bus knows this object by its address, so the listeners have to go before the object does.
DangerMetaManager::~DangerMetaManager() {
    Unsubscribe();
}

// Each listener added here needs its counterpart in Unsubscribe, or the bus would keep calling a
// destroyed manager.
void DangerMetaManager::Subscribe() {
    EventManager::AddListener(this, &DangerMetaManager::OnGrenadeExploded);
    EventManager::AddListener(this, &DangerMetaManager::OnProjectileDisappeared);
    EventManager::AddListener(this, &DangerMetaManager::OnGasCloudAppeared);
    EventManager::AddListener(this, &DangerMetaManager::OnGasCloudDisappeared);
    EventManager::AddListener(this, &DangerMetaManager::OnLaserCharging);
    EventManager::AddListener(this, &DangerMetaManager::OnLaserEndedCharging);
    EventManager::AddListener(this, &DangerMetaManager::OnLaserRayAppeared);
    EventManager::AddListener(this, &DangerMetaManager::OnLaserRayDisappeared);
}

void DangerMetaManager::Unsubscribe() {
    EventManager::RemoveListener(this, &DangerMetaManager::OnGrenadeExploded);
    EventManager::RemoveListener(this, &DangerMetaManager::OnProjectileDisappeared);
    EventManager::RemoveListener(this, &DangerMetaManager::OnGasCloudAppeared);
    EventManager::RemoveListener(this, &DangerMetaManager::OnGasCloudDisappeared);
    EventManager::RemoveListener(this, &DangerMetaManager::OnLaserCharging);
    EventManager::RemoveListener(this, &DangerMetaManager::OnLaserEndedCharging);
    EventManager::RemoveListener(this, &DangerMetaManager::OnLaserRayAppeared);
    EventManager::RemoveListener(this, &DangerMetaManager::OnLaserRayDisappeared);
}

// clear() keeps the memory reserved by the constructor, so later fights profit from it too.
// Unsubscribing first prevents double registration when the manager was listening already; it also
// means that Unsubscribe has to work when nothing is registered.
void DangerMetaManager::OnRestart() {
    m_activeGrenades.clear();
    m_activeProjectiles.clear();
    m_gasAreas.clear();
    m_enemyChargingLasers.clear();
    m_enemyActiveLasers.clear();
    Unsubscribe();
    Subscribe();
}

// The player's number is ignored here and in the next two methods: the dangers of both players
// share a list, and whoever reads it has to tell them apart.
void DangerMetaManager::AddGrenade(WeaponProjectile* grenade, int) {
    Add(m_activeGrenades, grenade);
}
void DangerMetaManager::AddProjectile(WeaponProjectile* projectile, int) {
    Add(m_activeProjectiles, projectile);
}
void DangerMetaManager::AddGasCloud(GrenadeExplosion* explosion, int) {
    Add(m_gasAreas, explosion);
}
void DangerMetaManager::RemoveGrenade(WeaponProjectile* grenade) {
    Remove(m_activeGrenades, grenade);
}
void DangerMetaManager::RemoveProjectile(WeaponProjectile* projectile) {
    Remove(m_activeProjectiles, projectile);
}
void DangerMetaManager::RemoveGasCloud(GrenadeExplosion* explosion) {
    Remove(m_gasAreas, explosion);
}

void DangerMetaManager::OnGrenadeExploded(const GrenadeExploded& record) {
    RemoveGrenade(record.grenade);
}
void DangerMetaManager::OnProjectileDisappeared(const ProjectileDisappeared& record) {
    RemoveProjectile(record.projectile);
}
void DangerMetaManager::OnGasCloudAppeared(const GasCloudAppeared& record) {
    AddGasCloud(record.explosion, record.playerId);
}
void DangerMetaManager::OnGasCloudDisappeared(const GasCloudDisappeared& record) {
    RemoveGasCloud(record.explosion);
}
// A charging laser is listed as the weapon, its ray as a projectile. The two lists follow separate
// events, so the end of charging doesn't by itself list a ray.
void DangerMetaManager::OnLaserCharging(const LaserStartedCharging& record) {
    Add(m_enemyChargingLasers, record.laser);
}
void DangerMetaManager::OnLaserEndedCharging(const LaserEndedCharging& record) {
    Remove(m_enemyChargingLasers, record.laser);
}
void DangerMetaManager::OnLaserRayAppeared(const LaserRayStarted& record) {
    Add(m_enemyActiveLasers, record.laserBeam);
}
void DangerMetaManager::OnLaserRayDisappeared(const LaserRayEnded& record) {
    Remove(m_enemyActiveLasers, record.laserBeam);
}
