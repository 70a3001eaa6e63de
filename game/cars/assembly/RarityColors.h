#pragma once

#include <vector>

#include "engine/base/Color.h"
#include "engine/objects/Asset.h"
#include "game/terms/Rarity.h"

/// The settings "RarityColors": a colour for each rarity.
class RarityColors : public Asset {
public:
    /// Blue for one that is missing.
    Color GetRarityColor(Cars::Rarity rarity) const;

    static void Describe(auto& colors) { colors("m_rarityColors", &RarityColors::m_rarityColors); }

private:
    struct RarityColor {
        Cars::Rarity rarity = Cars::Rarity::Common;
        Color color;
        static void Describe(auto& entry) {
            entry("rarity", &RarityColor::rarity);
            entry("color", &RarityColor::color);
        }
    };
    std::vector<RarityColor> m_rarityColors;
};
