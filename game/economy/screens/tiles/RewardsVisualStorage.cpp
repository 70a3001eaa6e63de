/*
 * Finds the first template whose type equals that of a reward, then copies it below a parent and
 * fills the copy.
 */
#include "game/economy/screens/tiles/RewardsVisualStorage.h"

#include "engine/base/Log.h"
#include "engine/objects/Known.h"
#include "game/economy/screens/tiles/RewardVisual.h"

static const KnownAsset<RewardsVisualStorage> known("RewardsVisualStorage");

RewardVisual* RewardsVisualStorage::Get(const Rewards::Reward& reward, bool ignoreCarUnlock) const {
    const auto type = Rewards::RewardContentType::FromReward(reward, ignoreCarUnlock);
    // The order of `m_common` decides between templates of the same type, and empty entries are
    // passed over.
    for (RewardVisual* tile : m_common)
        if (tile && tile->type().Equals(type)) return tile;
    return nullptr;
}

RewardVisual* RewardsVisualStorage::Create(const Rewards::Reward& reward, Object& parent) const {
    // Tiles know only uncapped amounts.
    Rewards::Reward shown = reward;
    // This comes before the lookup, so the type is judged with the capped amounts included.
    shown.AddCurrencies(reward.currenciesWithCap());
    RewardVisual* original = Get(shown, true);
    if (!original) {
        Log::Error("no tile for the reward '{0}'", reward.GetTextType());
        return nullptr;
    }
    RewardVisual& tile = Copy(*original, &parent);
    tile.content(std::move(shown));
    return &tile;
}
