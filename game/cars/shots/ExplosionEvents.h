#pragma once

#include "game/core/EventManager.h"

class CarPartWeapon;
class GrenadeExplosion;

/// An area effect that is no shield has started. Deformable ground cuts its crater.
struct ExplosionExploded : GameEvent {
    explicit ExplosionExploded(GrenadeExplosion* explosion) : explosion(explosion) {}
    GrenadeExplosion* const explosion;
};

/// A cloud that hurts or heals over time has started.
struct GasCloudAppeared : GameEvent {
    GasCloudAppeared(GrenadeExplosion* explosion, int playerId) : explosion(explosion), playerId(playerId) {}
    GrenadeExplosion* explosion;
    int playerId;
};

struct GasCloudDisappeared : GameEvent {
    explicit GasCloudDisappeared(GrenadeExplosion* explosion) : explosion(explosion) {}
    GrenadeExplosion* explosion;
};

struct ShieldAppeared : GameEvent {
    ShieldAppeared(GrenadeExplosion* shield, CarPartWeapon* parentWeapon)
        : shield(shield), parentWeapon(parentWeapon) {}
    GrenadeExplosion* shield;
    CarPartWeapon* parentWeapon;
};

/// A shield has no durability left.
struct ShieldDestroyed : GameEvent {
    ShieldDestroyed(GrenadeExplosion* shield, CarPartWeapon* parentWeapon)
        : shield(shield), parentWeapon(parentWeapon) {}
    GrenadeExplosion* shield;
    CarPartWeapon* parentWeapon;
};
