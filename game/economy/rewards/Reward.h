#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "game/garage/cars/Shards.h"
#include "game/terms/Currency.h"

namespace Gacha {
class GachaBox;
/// Whoever holds a box keeps it, also when new balance data replaces it.
using Box = std::shared_ptr<GachaBox>;
}  // namespace Gacha

namespace Rewards {

struct DebugReward;
class RewardRange;
using Range = std::shared_ptr<const RewardRange>;

/// Something that the player gets. `RewardsManager::ApplyReward` hands it over.
class Reward {
public:
    /// In the order in which they were added.
    using Currencies = std::vector<std::pair<Currency, int>>;

    static Reward empty() { return {}; }
    static Reward FromCurrencies(Currencies currencies);
    /// Amounts for which there may be no room when they are handed over.
    static Reward FromCurrenciesWithCap(Currencies currencies);
    static Reward FromCurrencyWithCap(Currency currency, int value, std::string reason);
    static Reward FromDebugReward(const DebugReward& debugReward);
    /// Rolled anew each time; none without a range. In place of a machine that the player drives already come
    /// the shards that it costs.
    static std::optional<Reward> FromRange(const Range& range,
                                           std::optional<float> chanceToAvailableCarShards = {});
    /// What a box holds.
    static Reward FromRanges(const std::vector<Range>& ranges, std::string gachaId,
                             std::optional<float> chanceToAvailableCarShards, bool shardsOnly);

    // Amounts. Setting 0 removes one; `useCap` limits it to what still fits in.
    int GetCurrency(Currency currency) const;
    bool HasCurrency(Currency currency) const { return GetCurrency(currency) != 0; }
    void SetCurrency(Currency currency, int value);
    int GetCurrencyWithCap(Currency currency, bool useCap) const;
    void SetCurrencyWithCap(Currency currency, int value);
    int GetSummaryCurrency(Currency currency, bool useCap) const;
    /// The uncapped amounts together with what fits in of the capped ones.
    Currencies summaryCurrencies() const;
    /// Leaves only `summaryCurrencies`.
    void ApplyCurrencyWithCap();
    void AddCurrencies(const Currencies& currencies);
    void AddCurrenciesWithCap(const Currencies& currencies);

    // Shards, boxes and machines
    void AddParts(const Shard& shard);
    int summaryPartsCount() const;
    bool ContainsCarOrCarParts(std::string_view carId) const;
    bool HasGacha() const { return !m_gachas.empty(); }
    bool HasGacha(std::string_view gachaId) const;
    bool hasFreeGacha() const;

    const Currencies& currencies() const { return m_currencies; }
    const Currencies& currenciesWithCap() const { return m_currenciesWithCap; }
    const std::vector<Shard>& shards() const { return m_shards; }
    /// One entry for each box; none of them is empty.
    const std::vector<Gacha::Box>& gachas() const { return m_gachas; }
    /// "id", or "id:level" with levels from 1.
    const std::vector<std::string>& cars() const { return m_cars; }
    /// The rows from which it was rolled.
    const std::vector<std::string>& rewardIds() const { return m_rewardIds; }
    /// The first of them; "", with an error line, when there is none.
    std::string rewardId() const;
    /// Seconds.
    int64_t vip() const { return m_vip; }
    bool HasNoAds() const { return m_noAds; }
    /// Put together in code.
    bool isDynamic() const { return m_isDynamic; }
    /// The box out of which it came.
    const std::string& gachaId() const { return m_gachaId; }
    void gachaId(std::string id) { m_gachaId = std::move(id); }
    bool isFromGacha() const { return !m_gachaId.empty(); }

    // Combining. Freedom from ads, the box id and being dynamic are never carried over.
    void Merge(const Reward& other);
    static Reward Merge(const std::vector<Reward>& rewards);
    Reward Clone() const;
    /// Scales amounts and shards; what comes to 0 goes.
    void ApplyMultiplier(float value);

    // Showing
    /// One reward for each tile.
    std::vector<Reward> Split(bool keepShardsTogether) const;
    /// `Split(false)` in the order in which tiles stand.
    std::vector<Reward> SplitAndSort() const;
    int countAfterSplit() const { return static_cast<int>(Split(false).size()); }
    /// Amounts come first, then shards, boxes and machines.
    static int GetSortOrder(const Reward& reward);
    static int GetCarSortingOrder(std::string_view carId);
    static int GetGachaSortingOrder(const Gacha::GachaBox& box);
    int CompareTo(const Reward& rhs) const;
    std::string GetName() const;
    /// Shards and amounts with their icons, for a label.
    std::string GetTextRepresentation(std::string_view separator, bool showSign, bool iconFirst,
                                      bool withShadow) const;
    /// What `layout` has and this one lacks is shown as 0.
    std::string GetTextRepresentationWithTemplate(const Reward* layout, std::string_view separator,
                                                  bool showSign, bool iconFirst, bool withShadow) const;
    /// Its kind, for analytics.
    std::string GetTextType() const;

private:
    void AddRoll(const RewardRange& range, std::vector<Shard>& shards);

    Currencies m_currencies;
    Currencies m_currenciesWithCap;
    std::vector<Shard> m_shards;
    std::vector<Gacha::Box> m_gachas;
    std::vector<std::string> m_rewardIds;
    std::vector<std::string> m_cars;
    int64_t m_vip = 0;
    bool m_noAds = false;
    std::string m_gachaId;
    bool m_isDynamic = false;
};

/// The id may end in a level. `Common` for an unknown machine.
Cars::Rarity RarityOfCar(std::string_view carId);

}  // namespace Rewards
