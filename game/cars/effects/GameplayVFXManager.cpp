/*
 * Puts pooled effects into the world. A SpawnVFX event reaches OnSpawnVFX, which has the template
 * for its type looked up. The template goes through Take, which draws an instance from the arena's
 * pool, and the caller then places it.
 */
#include "game/cars/effects/GameplayVFXManager.h"

#include "engine/base/Log.h"
#include "engine/objects/Known.h"
#include "game/arena/ArenaController.h"

static const Known<GameplayVFXManager> known("GameplayVFXManager");

void GameplayVFXManager::OnEnable() {
    Listen(this, &GameplayVFXManager::OnSpawnVFX);
}

void GameplayVFXManager::OnSpawnVFX(const SpawnVFX& request) {
    SpawnVFXAtLocation(request.vfxType, request.location, request.rotationInRadians, request.scale);
}

VfxPoolObject* GameplayVFXManager::SpawnVFXAtLocation(vfxType type, Vector3 location, float rotationInRadians,
                                                      Vector3 scale) {
    // The first match wins, so a second entry for the same type isn't reached. An entry with an
    // empty template gives null without the log line.
    for (auto& info : m_vfxTemplates)
        if (info.type == type)
            return SpawnVFXAtLocation(info.fvxTemplatePool, location, rotationInRadians, scale);
    Log::Info("can't find vfx for {0}", EnumName(type));
    return nullptr;
}

static VfxPoolObject* Take(VfxPoolObject* effect) {
    Ref<ArenaController>& arena = ArenaController::m_instance;
    // Without an arena or its pool there is nothing to draw from, so callers must expect null.
    if (!effect || !arena || !arena->m_pool) return nullptr;
    return arena->m_pool->GetAndActivate<VfxPoolObject>(effect->GetPoolObject());
}

VfxPoolObject* GameplayVFXManager::SpawnVFXAtLocation(VfxPoolObject* effect, Vector3 location,
                                                      float rotationInRadians, Vector3 scale) {
    VfxPoolObject* spawned = Take(effect);
    if (!spawned) return nullptr;
    // A pooled object may still carry the values of its last use, so place, angle and scale are
    // all set anew. The angle turns from radians to degrees, and the scale's z is dropped.
    spawned->object().position(location);
    spawned->object().angle(rotationInRadians * toDegrees);
    spawned->object().localScale({scale.x, scale.y});
    return spawned;
}

VfxPoolObject* GameplayVFXManager::SpawnVFXAtParent(VfxPoolObject* effect, Object* parent) {
    VfxPoolObject* spawned = Take(effect);
    if (!spawned) return nullptr;
    spawned->object().SetParent(parent, Keep::Values);
    // Scale and place are reset after the parent is set, since both are relative to it. The angle
    // is left as it is.
    spawned->object().localScale({1, 1});
    spawned->object().localPosition(Vector3());
    return spawned;
}
