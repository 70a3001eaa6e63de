#pragma once

#include <optional>

#include "engine/objects/Event.h"
#include "game/cars/shots/ExplosionDescription.h"
#include "game/cars/weapons/AirStrikeSettings.h"

class WeaponProjectile;

/// One shot to be spawned: a bullet, beam, grenade, mine or rocket.
struct BulletDescription {
    Ref<WeaponProjectile> template_;  // none: the request is ignored
    Vector3 position;
    float rotation = 0;  // degrees; the shot flies along its x axis
    int overrideExplosionLayer = -1;
    int layer = 0;
    float damage = 0;
    bool ricochetActive = false;
    int ricochetHits = 0;
    float ricochetDamagePercent = 0;
    std::optional<ExplosionDescription> explosion;
    float despawnTime = 0;
    float passedDespawnTime = 0;
    bool useDespawn = false;  // the range below ends its life
    float shotgunRange = 0;
    float weaponDrop = 0;
    float startSpeed = 0;
    float acceleration = 0;
    Vector2 pushForce;
    float ultimateGain = 0;
    int playerNumber = 0;
    bool attachToBody = false;
    float beamWidthIncrease = 0;
    float bulletScale = 0;  // 0 keeps the template's
    float chargePercent = 0;
    std::optional<Handler<WeaponProjectile*>> despawnCallback;
    std::optional<AirStrikeSettings> airStrikeSettings;
    Ref<CarPartWeapon> parentWeapon;
};
