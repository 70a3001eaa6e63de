/*
 * Finds the look of a box by its id in the loaded settings.
 */
#include "game/economy/boxes/GachaVisualSettings.h"

#include <ranges>

#include "engine/graphics/Sprite.h"
#include "engine/objects/Known.h"
#include "game/economy/screens/boxes/GachaBoxVisual.h"

namespace Gacha {

static const KnownAsset<GachaVisualSettings> known("GachaVisualSettings");

GachaVisualSettings::Visual GachaVisualSettings::FindVisual(std::string_view visualId) const {
    // Searches from the end, so the last of several entries with one id wins.
    for (auto visual = m_visual.rbegin(); visual != m_visual.rend(); ++visual)
        if (visual->visualId == visualId) return *visual;
    return {};
}

}  // namespace Gacha
