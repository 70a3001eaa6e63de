/*
 * Turns a row of the balance data into ranges and draws concrete amounts and shards from them.
 * FromRaw fills the object once, Add can merge further rows into it, and the const getters then
 * roll or sum up without changing it. Currencies are held as a short list with one entry for each
 * currency, which RangeFor maintains, while boxes, machines and shards are plain lists that may
 * hold duplicates.
 */
#include "game/economy/rewards/RewardRange.h"

#include <algorithm>

#include "game/configuration/document/EconomySections.h"
#include "game/core/Amounts.h"
#include "game/economy/boxes/GachaManager.h"
#include "game/garage/cars/CarsManager.h"

namespace Rewards {

namespace {

void Widen(RangeInt& range, RangeInt by) {
    range = {Amounts::Sum(range.min, by.min), Amounts::Sum(range.max, by.max)};
}

}  // namespace

RewardRange RewardRange::FromRaw(const VModules::GameConfiguration::ConfigLoader::Rewards& row) {
    RewardRange range;
    range.m_id = row.id;
    range.SetCurrency(Currency::Gems, row.gemsMin, row.gemsDelta);
    range.SetCurrency(Currency::Gold, row.goldMin, row.goldDelta);
    range.SetCurrency(Currency::Xp, row.xpMin, row.xpDelta);
    range.SetCurrency(Currency::Trophies, row.trophiesMin, row.trophiesDelta);
    range.SetCurrency(Currency::GachaRegularKey, row.regularKeysMin, row.regularKeysDelta);
    range.SetCurrency(Currency::GachaSpecialKey, row.specialKeysMin, row.specialKeysDelta);
    range.m_gachaIds = row.gachas;
    range.m_cars = row.cars;
    // Fractions of a second are cut off before the conversion, so 59.9 becomes 59 and not 60.
    range.m_vip = Amounts::Round(std::trunc(row.vip.secondsValue));
    range.SetShards(row.shards);
    // A fixed row gets the weight 0 whatever its chance column says.
    range.m_chance = row.isDynamic ? row.chance : 0;
    range.m_isDynamic = row.isDynamic;
    range.m_noAds = row.noAds;
    return range;
}

// Finds the entry or appends an empty one. The reference points into a vector, so it holds only
// until the next call that adds a currency.
RangeInt& RewardRange::RangeFor(Currency currency) {
    auto found = std::ranges::find(m_currencies, currency, &CurrencyRanges::value_type::first);
    return found == m_currencies.end() ? m_currencies.emplace_back(currency, RangeInt()).second
                                       : found->second;
}

void RewardRange::SetCurrency(Currency currency, int min, int delta) {
    // The data gives a width, the range an end: min 10 and delta 5 become 10 to 15, which rolls 10
    // to 14. An earlier range of the same currency is replaced, not added to.
    if (min != 0 || delta != 0) RangeFor(currency) = {min, Amounts::Sum(min, delta)};
}

void RewardRange::SetShards(const std::vector<std::string>& shardIds) {
    for (const std::string& id : shardIds) {
        if (CarsManager::GetShardType(id) == Cars::Shards::Type::Dynamic)
            m_dynamicShards.push_back(*CarsManager::GetDynamicShardRange(id));
        else if (const ShardRange* range = CarsManager::GetShardRange(id))
            m_staticShards.push_back(*range);
    }
}

// Amounts of the same currency are summed, while lists are joined end to end. The id, chance, VIP
// time, ad removal and dynamic flag stay those of this range.
void RewardRange::Add(const RewardRange& other) {
    for (auto [currency, range] : other.m_currencies) Widen(RangeFor(currency), range);
    // The second list is taken by value, so adding a range to itself does not insert from the very
    // vector that is growing.
    auto append = [](auto& list, auto others) { list.insert(list.end(), others.begin(), others.end()); };
    append(m_gachaIds, other.m_gachaIds);
    append(m_cars, other.m_cars);
    append(m_staticShards, other.m_staticShards);
    append(m_dynamicShards, other.m_dynamicShards);
}

// A currency that rolls 0 is left out, so the result may be shorter than the list of ranges, or
// empty.
Reward::Currencies RewardRange::GetRandomCurrencies() const {
    Reward::Currencies amounts;
    for (auto& [currency, range] : m_currencies)
        if (int amount = range.randomValue()) amounts.emplace_back(currency, amount);
    return amounts;
}

std::vector<Shard> RewardRange::GetRandomShards() const {
    std::vector<Shard> shards;
    for (const ShardRange& range : m_staticShards) shards.push_back(Shard::FromRange(range));
    return shards;
}

std::vector<DynamicShard> RewardRange::GetRandomDynamicShards() const {
    std::vector<DynamicShard> shards;
    for (const DynamicShardRange& range : m_dynamicShards) shards.push_back(DynamicShard::FromRange(range));
    return shards;
}

std::vector<Gacha::Box> RewardRange::gachas() const {
    return GachaManager::GetGachaBoxes(m_gachaIds);
}

// Stays at the empty range when there are no shards, which GetPartRarityPercentage relies on to
// detect that case.
RangeInt RewardRange::GetPartsRange() const {
    RangeInt sum;
    for (const ShardRange& range : m_staticShards) Widen(sum, range.GetCount());
    for (const DynamicShardRange& range : m_dynamicShards) Widen(sum, range.GetCount());
    return sum;
}

std::optional<std::map<Cars::Rarity, float>> RewardRange::GetPartRarityPercentage() const {
    const auto all = static_cast<float>(GetPartsRange().max);
    // Guards the division below, since the sum of the upper ends is the divisor.
    if (all == 0) return std::nullopt;
    std::map<Cars::Rarity, float> shares;
    for (const ShardRange& range : m_staticShards)
        shares[RarityOfCar(range.carId())] += static_cast<float>(range.GetCount().max);
    for (const DynamicShardRange& range : m_dynamicShards)
        shares[range.rarity()] += static_cast<float>(range.GetCount().max);
    // Weighted by upper ends: 30 for one rarity and 10 for another make a total of 40 and shares
    // of 0.75 and 0.25.
    for (auto& [rarity, share] : shares) share /= all;
    return shares;
}

}  // namespace Rewards
