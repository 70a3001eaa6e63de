/*
 * Finds the large picture for a currency or for a whole reward, with null where there is none.
 * Amounts go before shards in a reward.
 */
#include "game/economy/screens/tiles/RewardSprites.h"

#include "engine/graphics/Sprite.h"
#include "engine/objects/Known.h"
#include "game/economy/rewards/Reward.h"

static const KnownAsset<RewardSprites> known("RewardSprites");

Sprite* RewardSprites::GetCurrencySprite(Currency currency) const {
    for (const CurrencyParams& entry : m_currencyParams)
        if (entry.currency == currency) return entry.sprite;
    return nullptr;
}

Sprite* RewardSprites::GetRewardSprite(const Rewards::Reward& reward) const {
    // The first amount above zero decides. If its currency has no picture the result is null, and
    // shards aren't tried.
    for (auto [currency, value] : reward.currencies())
        if (value > 0) return GetCurrencySprite(currency);
    return reward.shards().empty() ? nullptr : GetPartsSprite();
}
