#pragma once

#include "game/core/EventManager.h"

class GrenadeExplosion;

/// An area effect that is no shield has started. Deformable ground cuts its crater.
struct ExplosionExploded : GameEvent {
    explicit ExplosionExploded(GrenadeExplosion* explosion) : explosion(explosion) {}
    GrenadeExplosion* const explosion;
};
