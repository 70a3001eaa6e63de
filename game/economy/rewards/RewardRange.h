#pragma once

#include <map>

#include "game/economy/rewards/Reward.h"

namespace VModules::GameConfiguration::ConfigLoader {
struct Rewards;
}

namespace Rewards {

using Ranges::RangeInt;

/// A row of the balance data in the form from which rewards are rolled. Ranges leave out their upper end.
class RewardRange {
public:
    using CurrencyRanges = std::vector<std::pair<Currency, RangeInt>>;

    static RewardRange FromRaw(const VModules::GameConfiguration::ConfigLoader::Rewards& row);

    /// Nothing for 0 and 0.
    void SetCurrency(Currency currency, int min, int delta);
    /// By their rows in the balance data.
    void SetShards(const std::vector<std::string>& shardIds);
    /// Amounts, boxes, machines and shards.
    void Add(const RewardRange& other);

    // Each call draws anew.
    Reward::Currencies GetRandomCurrencies() const;
    std::vector<Shard> GetRandomShards() const;
    std::vector<DynamicShard> GetRandomDynamicShards() const;

    /// Looked up now, since ranges are built before boxes.
    std::vector<Gacha::Box> gachas() const;
    const std::string& rewardId() const { return m_id; }
    /// Its weight among the choices of a box.
    float chance() const { return m_chance; }
    bool isDynamic() const { return m_isDynamic; }
    const std::vector<std::string>& cars() const { return m_cars; }
    int64_t vip() const { return m_vip; }
    bool noAds() const { return m_noAds; }
    const CurrencyRanges& GetCurrencyRanges() const { return m_currencies; }
    /// Of all shards together.
    RangeInt GetPartsRange() const;
    /// Each rarity's share of the most shards there can be, from 0 to 1; none without shards.
    std::optional<std::map<Cars::Rarity, float>> GetPartRarityPercentage() const;

private:
    RangeInt& RangeFor(Currency currency);

    CurrencyRanges m_currencies;
    std::vector<DynamicShardRange> m_dynamicShards;
    std::vector<ShardRange> m_staticShards;
    std::vector<std::string> m_gachaIds;
    std::vector<std::string> m_cars;
    std::string m_id;
    float m_chance = 0;
    bool m_isDynamic = false;
    int64_t m_vip = 0;
    bool m_noAds = false;
};

}  // namespace Rewards

using Rewards::RewardRange;
