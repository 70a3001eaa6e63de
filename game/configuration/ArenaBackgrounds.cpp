/*
 * Finds the settings of an arena background by the object name of its template, walking the list
 * in order.
 */
#include "game/configuration/ArenaBackgrounds.h"

#include "engine/base/Log.h"
#include "engine/graphics/Sprite.h"
#include "engine/objects/Known.h"
#include "game/arena/ArenaBackground.h"

static const Known<ArenaBackground> knownBackground("ArenaBackground");
static const KnownAsset<ArenaBackgrounds> known("ArenaBackgrounds");

const ArenaBackgrounds::BackgroundSettings* ArenaBackgrounds::GetBackgroundSettings(
    std::string_view templateName) const {
    // Entries without a template are passed over, as they have no object whose name could be
    // compared.
    for (auto& settings : backgroundSettings)
        if (settings.backgroundTemplate && settings.backgroundTemplate->object().name() == templateName)
            return &settings;
    Log::Error("can't find arena background {0}", templateName);
    return nullptr;
}
