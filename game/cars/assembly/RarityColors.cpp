/*
 * Finds a rarity's colour in the configured list, where the first matching entry wins.
 */
#include "game/cars/assembly/RarityColors.h"

static const KnownAsset<RarityColors> known("RarityColors");

Color RarityColors::GetRarityColor(Cars::Rarity rarity) const {
    for (auto& entry : m_rarityColors)
        if (entry.rarity == rarity) return entry.color;
    return {0, 0, 1, 1};
}
