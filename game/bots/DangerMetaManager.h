/*
 * Declares the register of dangers that a fight shares with its bots. Shots are reported through
 * the Add methods and the bus calls the On methods, while readers take the lists through the
 * getters.
 */
#pragma once

#include <vector>

#include "engine/objects/Ref.h"

// Names are enough here, as the lists hold references and the handlers only take records by
// reference. Code that looks into an entry has to include the header of its type.
class CarPartWeapon;
class GrenadeExplosion;
class WeaponProjectile;
struct GasCloudAppeared;
struct GasCloudDisappeared;
struct GrenadeExploded;
struct LaserEndedCharging;
struct LaserRayEnded;
struct LaserRayStarted;
struct LaserStartedCharging;
struct ProjectileDisappeared;

/// Knows everything in one fight that can hurt a car, of both players, in the order in which it appeared.
/// Shots enter by themselves; the rest, and every end, is heard on the bus between `Subscribe` and
/// `Unsubscribe`.
class DangerMetaManager {
public:
    DangerMetaManager();
    // The bus holds the address of one manager; a copy would have the lists but hear of no
    // changes.
    DangerMetaManager(const DangerMetaManager&) = delete;
    ~DangerMetaManager();

    void Subscribe();
    void Unsubscribe();
    /// Forgets everything and listens anew.
    void OnRestart();

    void AddGrenade(WeaponProjectile* grenade, int playerId);
    void AddProjectile(WeaponProjectile* projectile, int playerId);
    void AddGasCloud(GrenadeExplosion* explosion, int playerId);
    void RemoveGrenade(WeaponProjectile* grenade);
    void RemoveProjectile(WeaponProjectile* projectile);
    void RemoveGasCloud(GrenadeExplosion* explosion);

    // The getters hand out the lists themselves, not copies. An Add or Remove during a loop over
    // one of them can invalidate its iterators, and an entry may be empty until the next Remove in
    // that list, so test it before use.
    const std::vector<Ref<WeaponProjectile>>& GetGrenades() const { return m_activeGrenades; }
    const std::vector<Ref<WeaponProjectile>>& GetProjectiles() const { return m_activeProjectiles; }
    const std::vector<Ref<GrenadeExplosion>>& GetGasClouds() const { return m_gasAreas; }
    const std::vector<Ref<CarPartWeapon>>& GetChargingLasers() const { return m_enemyChargingLasers; }
    const std::vector<Ref<WeaponProjectile>>& GetActiveLasers() const { return m_enemyActiveLasers; }

    void OnGrenadeExploded(const GrenadeExploded& record);
    void OnProjectileDisappeared(const ProjectileDisappeared& record);
    void OnGasCloudAppeared(const GasCloudAppeared& record);
    void OnGasCloudDisappeared(const GasCloudDisappeared& record);
    void OnLaserCharging(const LaserStartedCharging& record);
    void OnLaserEndedCharging(const LaserEndedCharging& record);
    void OnLaserRayAppeared(const LaserRayStarted& record);
    void OnLaserRayDisappeared(const LaserRayEnded& record);

private:
    std::vector<Ref<WeaponProjectile>> m_activeGrenades;
    std::vector<Ref<WeaponProjectile>> m_activeProjectiles;
    std::vector<Ref<GrenadeExplosion>> m_gasAreas;
    // Despite the name, lasers of both players end up here and in the list below, since the
    // handlers don't check the owner.
    std::vector<Ref<CarPartWeapon>> m_enemyChargingLasers;
    std::vector<Ref<WeaponProjectile>> m_enemyActiveLasers;
};
