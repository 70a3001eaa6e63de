/*
 * Sends the sparkles back to their pool, or does nothing if OnCreateInPool never ran.
 */
#include "game/cars/effects/DeathWallSparkles.h"

#include "engine/objects/Known.h"

static const Known<DeathWallSparkles> known("DeathWallSparkles");

void DeathWallSparkles::RemoveToPool() {
    if (m_poolObject) m_poolObject->RemoveToPool();
}
