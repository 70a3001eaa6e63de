/*
 * Gathers flags over any number of Add calls and turns them into at most one event of each sort,
 * however many rewards were added.
 */
#include "game/economy/rewards/RewardInfluence.h"

#include "game/economy/rewards/Reward.h"
#include "game/economy/rewards/RewardEvents.h"

namespace Rewards {

void RewardInfluence::Add(const Reward& reward) {
    m_hasShards |= !reward.shards().empty();
    m_hasGold |= reward.HasCurrency(Currency::Gold);
    m_hasGems |= reward.HasCurrency(Currency::Gems);
    m_hasFreeGachaBox |= reward.hasFreeGacha();
}

void RewardInfluence::RaiseEvents() {
    // The flags are cleared before the first event goes out, so a reward that a listener adds
    // meanwhile is kept for the next call.
    const RewardInfluence seen = std::exchange(*this, {});
    if (seen.m_hasShards) EventManager::Raise(NewShardsReceived());
    if (seen.m_hasGold) EventManager::Raise(CurrencyVisualUpdate(Currency::Gold));
    if (seen.m_hasGems) EventManager::Raise(CurrencyVisualUpdate(Currency::Gems));
    if (seen.m_hasFreeGachaBox) EventManager::Raise(FreeGachaClaimed());
}

}  // namespace Rewards
