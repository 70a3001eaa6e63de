/*
 * Finds an arena template by the exact name of the object it belongs to, passing over empty
 * entries in the list.
 */
#include "game/arena/CustomArenaVariants.h"

#include "engine/objects/Known.h"
#include "game/arena/CustomArena.h"

static const KnownAsset<CustomArenaVariants> known("CustomArenaVariants");

CustomArena* CustomArenaVariants::Named(std::string_view name) const {
    for (auto& arena : _arenaList)
        if (arena && arena->object().name() == name) return arena;
    return nullptr;
}
