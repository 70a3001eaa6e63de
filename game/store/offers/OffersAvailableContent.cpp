/*
 * Collects the cars that a reward holds whole and those it has at least one shard of.
 */
#include "game/store/offers/OffersAvailableContent.h"

#include "game/economy/rewards/Reward.h"

void OffersAvailableContent::Add(const std::optional<Rewards::Reward>& reward) {
    if (!reward) return;
    m_cars.insert(reward->cars().begin(), reward->cars().end());
    for (const auto& shard : reward->shards())
        if (shard.count() > 0) m_cars.insert(shard.carId());
}
