/*
 * Declares the component that colours a reward tile by the rarity of a car. The tables are filled
 * in as settings, and Init may be called again for another car, since it overwrites the colours it
 * set before.
 */
#pragma once

#include <vector>

#include "engine/base/Color.h"
#include "engine/objects/Component.h"
#include "game/garage/cars/Shards.h"
#include "game/terms/Rarity.h"

class Gradient;
class Image;

/// Gives a tile the colours of its machine's rarity.
class ShardsRewardCustomization : public Component {
public:
    // A row of the table for gradients, found by its rarity.
    struct RarityGradientColor {
        Cars::Rarity rarity = Cars::Rarity::Common;
        Color colorA = {0, 0, 0, 1};  // above
        Color colorB;

        static void Describe(auto& colors) {
            colors("rarity", &RarityGradientColor::rarity);
            colors("colorA", &RarityGradientColor::colorA);
            colors("colorB", &RarityGradientColor::colorB);
        }
    };
    struct RarityColor {
        Cars::Rarity rarity = Cars::Rarity::Common;
        Color color;

        static void Describe(auto& entry) {
            entry("rarity", &RarityColor::rarity);
            entry("color", &RarityColor::color);
        }
    };

    void Init(std::string_view carId);
    // For callers that hold a shard; the work is done by the other overload.
    void Init(const Shard& shard) { Init(shard.carId()); }

    static void Describe(auto& colors) {
        colors("m_back", &ShardsRewardCustomization::m_back);
        colors("m_gradient2", &ShardsRewardCustomization::m_gradient2);
        colors("m_outline", &ShardsRewardCustomization::m_outline);
        colors("m_glow", &ShardsRewardCustomization::m_glow);
        colors("m_backColors", &ShardsRewardCustomization::m_backColors);
        colors("m_outlineColors", &ShardsRewardCustomization::m_outlineColors);
    }

private:
    // These four may be left empty, as Init skips those that are not set.
    Ref<Gradient> m_back;
    Ref<Gradient> m_gradient2;
    Ref<Image> m_outline;
    Ref<Image> m_glow;
    std::vector<RarityGradientColor> m_backColors;
    // Serves both the outline and the glow. The alpha given here is not used.
    std::vector<RarityColor> m_outlineColors;
};
