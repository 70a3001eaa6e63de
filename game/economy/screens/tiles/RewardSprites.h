/*
 * Declares an asset that pairs currencies with pictures and holds one more picture for shards of
 * every machine. Content fills the fields named in `Describe`, and the getters hand out plain
 * pointers that may be null.
 */
#pragma once

#include <vector>

#include "engine/objects/Asset.h"
#include "game/terms/Currency.h"

class Sprite;
namespace Rewards {
class Reward;
}

/// The settings "RewardSprites": large pictures of amounts and shards. None where there is none.
class RewardSprites : public Asset {
public:
    struct CurrencyParams {
        Currency currency = Currency::Gold;
        Ref<Sprite> sprite;

        static void Describe(auto& entry) {
            entry("currency", &CurrencyParams::currency);
            entry("sprite", &CurrencyParams::sprite);
        }
    };

    Sprite* GetCurrencySprite(Currency currency) const;
    Sprite* GetPartsSprite() const { return m_partsSprite; }
    Sprite* GetRewardSprite(const Rewards::Reward& reward) const;

    static void Describe(auto& sprites) {
        sprites("m_currencyParams", &RewardSprites::m_currencyParams);
        sprites("m_partsSprite", &RewardSprites::m_partsSprite);
    }

private:
    // Searched from the front, so the first of two entries for one currency counts.
    std::vector<CurrencyParams> m_currencyParams;
    Ref<Sprite> m_partsSprite;
};
