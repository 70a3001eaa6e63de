/*
 * Builds, combines, splits and describes rewards. A reward is made from given amounts, from a
 * developer's input or by rolling ranges, and Merge is the base for both Clone and the merging of
 * lists. Capped amounts stay in a list of their own until something asks what fits, and the answer
 * depends on the player's room at that moment. For display, Split cuts a reward into one part per
 * tile, and GetSortOrder gives each part its place.
 */
#include "game/economy/rewards/Reward.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/objects/EnumNames.h"
#include "game/configuration/Config.h"
#include "game/core/Amounts.h"
#include "game/core/StableSort.h"
#include "game/core/localization/Localization.h"
#include "game/economy/boxes/GachaManager.h"
#include "game/economy/rewards/DebugReward.h"
#include "game/economy/rewards/RewardRange.h"
#include "game/economy/rewards/RewardsManager.h"
#include "game/economy/wallet/CurrencyManager.h"
#include "game/garage/cars/CarsManager.h"

namespace Rewards {

namespace {

using Entry = Reward::Currencies::value_type;

int In(const Reward::Currencies& amounts, Currency currency) {
    auto found = std::ranges::find(amounts, currency, &Entry::first);
    return found == amounts.end() ? 0 : found->second;
}

/// A new one comes last.
int& EntryFor(Reward::Currencies& amounts, Currency currency) {
    // The returned reference points into the vector, so it holds only until the next entry is
    // added.
    auto found = std::ranges::find(amounts, currency, &Entry::first);
    return found == amounts.end() ? amounts.emplace_back(currency, 0).second : found->second;
}

void Add(Reward::Currencies& amounts, Currency currency, int value) {
    // Creates the entry even when the value is 0, so readers of the list must cope with zero
    // amounts.
    int& own = EntryFor(amounts, currency);
    own = Amounts::Sum(own, value);
}

void Set(Reward::Currencies& amounts, Currency currency, int value) {
    if (value == 0)
        std::erase_if(amounts, [=](const Entry& one) { return one.first == currency; });
    else
        EntryFor(amounts, currency) = value;
}

/// A copy, since a reward may be merged into itself.
template <class T>
void Append(std::vector<T>& list, std::vector<T> others) {
    // Inserting a vector's own range into itself is undefined behaviour, which is why the
    // parameter is taken by value.
    list.insert(list.end(), others.begin(), others.end());
}

}  // namespace

// Making

Reward Reward::FromCurrencies(Currencies currencies) {
    Reward reward;
    reward.m_currencies = std::move(currencies);
    reward.m_isDynamic = true;
    return reward;
}

Reward Reward::FromCurrenciesWithCap(Currencies currencies) {
    Reward reward;
    reward.m_currenciesWithCap = std::move(currencies);
    reward.m_isDynamic = true;
    return reward;
}

Reward Reward::FromCurrencyWithCap(Currency currency, int value, std::string reason) {
    Reward reward = FromCurrenciesWithCap({{currency, value}});
    // The reason takes the place of a row id, so rewardId() returns it.
    reward.m_rewardIds = {std::move(reason)};
    return reward;
}

Reward Reward::FromDebugReward(const DebugReward& debugReward) {
    // Starts from FromCurrencies with no amounts just to have the reward marked as dynamic.
    Reward reward = FromCurrencies({});
    for (auto& [currency, value, withCap] : debugReward.currencies)
        if (value != 0) Set(withCap ? reward.m_currenciesWithCap : reward.m_currencies, currency, value);
    for (auto& [carId, value] : debugReward.shards)
        if (value != 0) reward.m_shards.emplace_back(carId, value);
    for (auto& [gachaId, count] : debugReward.gachas)
        if (count > 0)
            Append(reward.m_gachas,
                   GachaManager::GetGachaBoxes(std::vector(static_cast<size_t>(count), gachaId)));
    // Taken over as typed. Unlike in AddRoll, a machine that the player owns is not exchanged for
    // shards here.
    reward.m_cars = debugReward.cars;
    reward.m_rewardIds = {"DEBUG REWARD"};
    return reward;
}

std::optional<Reward> Reward::FromRange(const Range& range, std::optional<float> chanceToAvailableCarShards) {
    if (!range) return std::nullopt;
    Reward reward = FromRanges({range}, "", chanceToAvailableCarShards, false);
    // Set here and not in FromRanges, so the contents of a box never carry freedom from ads.
    reward.m_noAds = range->noAds();
    return reward;
}

Reward Reward::FromRanges(const std::vector<Range>& ranges, std::string gachaId,
                          std::optional<float> chanceToAvailableCarShards, bool shardsOnly) {
    Reward reward;
    std::vector<Shard> staticShards;
    std::vector<DynamicShard> dynamicShards;
    for (const Range& range : ranges) {
        // With shardsOnly the amounts, row ids, boxes, machines and VIP time of a range are left
        // out, and so are the shards given for owned machines. The ranges must not be null, as
        // they are dereferenced unchecked.
        if (!shardsOnly) reward.AddRoll(*range, staticShards);
        Append(staticShards, range->GetRandomShards());
        Append(dynamicShards, range->GetRandomDynamicShards());
    }
    // Resolved once after the loop, so that the shards of all ranges are handled together,
    // including those that AddRoll put in for owned machines.
    if (!staticShards.empty() || !dynamicShards.empty())
        reward.m_shards = CarsManager::ResolveShards(staticShards, dynamicShards, chanceToAvailableCarShards);
    reward.m_gachaId = std::move(gachaId);
    return reward;
}

/// All but the shards, which the ranges of a box share out together.
void Reward::AddRoll(const RewardRange& range, std::vector<Shard>& shards) {
    AddCurrencies(range.GetRandomCurrencies());
    m_rewardIds.push_back(range.rewardId());
    Append(m_gachas, range.gachas());
    for (const std::string& car : range.cars()) {
        // A price comes back only for a machine that the player owns. It joins the static shards,
        // which FromRanges resolves later, so m_cars receives just the new machines.
        if (auto price = RewardsManager::GetPriceOfOwnedCar(car))
            shards.push_back(*price);
        else
            m_cars.push_back(car);
    }
    m_vip += range.vip();
}

// Amounts

int Reward::GetCurrency(Currency currency) const {
    return In(m_currencies, currency);
}

void Reward::SetCurrency(Currency currency, int value) {
    Set(m_currencies, currency, value);
}

int Reward::GetCurrencyWithCap(Currency currency, bool useCap) const {
    int value = In(m_currenciesWithCap, currency);
    // With 50 held and room for 30 this gives 30. Without useCap it gives the full 50.
    return useCap ? std::min(value, CurrencyManager::GetCurrentRemainingCountToCap(currency)) : value;
}

void Reward::SetCurrencyWithCap(Currency currency, int value) {
    Set(m_currenciesWithCap, currency, value);
}

int Reward::GetSummaryCurrency(Currency currency, bool useCap) const {
    return Amounts::Sum(GetCurrency(currency), GetCurrencyWithCap(currency, useCap));
}

Reward::Currencies Reward::summaryCurrencies() const {
    Currencies summary = m_currencies;
    for (auto& [currency, value] : m_currenciesWithCap)
        if (int fitting = GetCurrencyWithCap(currency, true)) Add(summary, currency, fitting);
    return summary;
}

void Reward::ApplyCurrencyWithCap() {
    // The sum has to be taken before the capped list is cleared. What does not fit at this moment
    // is lost for good.
    m_currencies = summaryCurrencies();
    m_currenciesWithCap.clear();
}

void Reward::AddCurrencies(const Currencies& currencies) {
    // The pair is copied, and a currency already in the list is changed in place. This lets a
    // reward be merged into itself, since the list does not grow while it is being walked.
    for (auto [currency, value] : currencies) Add(m_currencies, currency, value);
}

void Reward::AddCurrenciesWithCap(const Currencies& currencies) {
    for (auto [currency, value] : currencies) Add(m_currenciesWithCap, currency, value);
}

// Shards, boxes and machines

void Reward::AddParts(const Shard& shard) {
    // Read before the loop, because in a merge of a reward into itself the shard is one of
    // m_shards and addCount changes it.
    const int count = shard.count();
    bool isKnown = false;
    for (Shard& own : m_shards) {
        if (own.carId() != shard.carId()) continue;
        own.addCount(count);
        isKnown = true;
    }
    if (!isKnown) m_shards.push_back(shard);
}

int Reward::summaryPartsCount() const {
    int sum = 0;
    // Negative counts are taken as 0, so they cannot cancel out the shards of another machine.
    for (const Shard& shard : m_shards) sum = Amounts::Sum(sum, std::max(0, shard.count()));
    return sum;
}

bool Reward::ContainsCarOrCarParts(std::string_view carId) const {
    if (carId.empty()) return false;
    // Machines may carry a level, so only the part before the colon is compared: "abc:3" matches
    // "abc". Without a colon find returns npos, and substr keeps the whole string.
    return std::ranges::any_of(m_shards, [=](const Shard& shard) { return shard.carId() == carId; }) ||
           std::ranges::any_of(m_cars,
                               [=](std::string_view car) { return car.substr(0, car.find(':')) == carId; });
}

bool Reward::HasGacha(std::string_view gachaId) const {
    return std::ranges::any_of(m_gachas, [=](const Gacha::Box& box) { return box->id() == gachaId; });
}

bool Reward::hasFreeGacha() const {
    return std::ranges::any_of(m_gachas, &Gacha::GachaBox::isFree);
}

std::string Reward::rewardId() const {
    if (!m_rewardIds.empty()) return m_rewardIds.front();
    Log::Error("no reward ids");
    return "";
}

// Combining

void Reward::Merge(const Reward& other) {
    // Boxes are appended as shared pointers, so both rewards then refer to the same box objects.
    AddCurrencies(other.m_currencies);
    AddCurrenciesWithCap(other.m_currenciesWithCap);
    for (const Shard& shard : other.m_shards) AddParts(shard);
    Append(m_gachas, other.m_gachas);
    Append(m_rewardIds, other.m_rewardIds);
    Append(m_cars, other.m_cars);
    m_vip += other.m_vip;
}

Reward Reward::Merge(const std::vector<Reward>& rewards) {
    Reward merged;
    for (const Reward& reward : rewards) merged.Merge(reward);
    return merged;
}

Reward Reward::Clone() const {
    Reward clone;
    // Goes through Merge, so the clone is no exact copy: freedom from ads, the box id and the
    // dynamic mark fall back to their defaults, and separate shard entries for one machine become
    // one. Entries of 3 and 4 turn into 7.
    clone.Merge(*this);
    return clone;
}

void Reward::ApplyMultiplier(float value) {
    // A negative factor counts as 0 and so removes all amounts and shards. Boxes, machines and VIP
    // time are left as they are.
    auto scaled = [factor = std::max(0.0f, value)](int amount) {
        return Amounts::Round(factor * static_cast<float>(amount));
    };
    for (Currencies* amounts : {&m_currencies, &m_currenciesWithCap}) {
        for (Entry& entry : *amounts) entry.second = scaled(entry.second);
        std::erase_if(*amounts, [](const Entry& entry) { return entry.second == 0; });
    }
    for (Shard& shard : m_shards) shard = Shard(shard.carId(), scaled(shard.count()));
    std::erase_if(m_shards, [](const Shard& shard) { return shard.count() == 0; });
}

// Showing

std::vector<Reward> Reward::Split(bool keepShardsTogether) const {
    std::vector<Reward> parts;
    for (const Entry& entry : m_currencies)
        if (entry.second != 0) parts.emplace_back().m_currencies = {entry};
    for (const Entry& entry : m_currenciesWithCap)
        if (entry.second != 0) parts.emplace_back().m_currenciesWithCap = {entry};
    if (keepShardsTogether)
        parts.emplace_back().m_shards = m_shards;
    else
        for (const Shard& shard : m_shards)
            if (shard.count() > 0) parts.emplace_back().m_shards = {shard};
    for (const Gacha::Box& box : m_gachas) {
        // Boxes with the same id share one part, so three boxes of two kinds make two tiles. Parts
        // made earlier from amounts or shards hold no box and cannot match.
        auto same = std::ranges::find_if(parts, [&](const Reward& part) { return part.HasGacha(box->id()); });
        (same == parts.end() ? parts.emplace_back() : *same).m_gachas.push_back(box);
    }
    // Parts receive no row ids, VIP time or freedom from ads, so merging them again does not
    // restore the whole reward.
    for (const std::string& car : m_cars) parts.emplace_back().m_cars = {car};
    return parts;
}

std::vector<Reward> Reward::SplitAndSort() const {
    std::vector<Reward> parts = Split(false);
    // Each part of Split(false) holds a single kind of content, which is what makes one sort key
    // per part meaningful.
    StableSort(parts, &Reward::GetSortOrder);
    return parts;
}

int Reward::GetSortOrder(const Reward& reward) {
    for (const Currencies* amounts : {&reward.m_currencies, &reward.m_currenciesWithCap})
        if (!amounts->empty()) return CurrencyManager::GetCurrencySortOrder(amounts->front().first);
    // Each kind has its own band: shards from 11, boxes from 21, machines from 31. They stay apart
    // only while rarities are below 10 and currency orders below 11. Only the first entry of a
    // kind counts, so the key says little about a reward that was not split.
    if (!reward.m_shards.empty()) return 11 + GetCarSortingOrder(reward.m_shards.front().carId());
    if (!reward.m_gachas.empty()) return 21 + GetGachaSortingOrder(*reward.m_gachas.front());
    if (!reward.m_cars.empty()) return 31 + GetCarSortingOrder(reward.m_cars.front());
    return 0;
}

int Reward::GetCarSortingOrder(std::string_view carId) {
    return static_cast<int>(RarityOfCar(carId));
}

int Reward::GetGachaSortingOrder(const Gacha::GachaBox& box) {
    using namespace Gacha::VisualIds;
    int order = 0;
    // The position in this list is the rank, so its order decides how boxes are sorted. The third
    // entry, league, gives 2 and a key of 23 in GetSortOrder. A visual that is not listed shares
    // rank 0 with the first.
    for (std::string_view visualId : {blue, purple, league, timer, firstPlace}) {
        if (visualId == box.visual().visualId) return order;
        ++order;
    }
    return 0;
}

int Reward::CompareTo(const Reward& rhs) const {
    // Keys of 23 and 12 differ by 11, which is cut to 1. Equal keys give 0 even when the contents
    // differ.
    return std::clamp(GetSortOrder(*this) - GetSortOrder(rhs), -1, 1);
}

std::string Reward::GetName() const {
    // The first positive uncapped amount names the reward. Boxes or machines alone give an empty
    // name.
    for (auto [currency, value] : m_currencies)
        if (value > 0) return CurrencyManager::GetCurrencyName(currency);
    return m_shards.empty() ? "" : Localization::GetText(LocalizationAlias::PARTS);
}

std::string Reward::GetTextRepresentation(std::string_view separator, bool showSign, bool iconFirst,
                                          bool withShadow) const {
    return GetTextRepresentationWithTemplate(nullptr, separator, showSign, iconFirst, withShadow);
}

std::string Reward::GetTextRepresentationWithTemplate(const Reward* layout, std::string_view separator,
                                                      bool showSign, bool iconFirst, bool withShadow) const {
    std::string text;
    auto write = [&](int amount, const std::string& icon) {
        // Returns before the separator is added, so an entry without an icon leaves no gap in the
        // text.
        if (icon.empty()) return;
        if (!text.empty()) text += separator;
        // The sign stays in front in both layouts: 5 with showSign reads plus, icon, 5 or plus, 5,
        // icon.
        text +=
            Format(iconFirst ? "{0}{1}{2}" : "{0}{2}{1}", showSign && amount > 0 ? "+" : "", icon, amount);
    };
    if (summaryPartsCount() > 0 || (layout && layout->summaryPartsCount() != 0))
        write(summaryPartsCount(), CurrencyManager::WrapIcon("Parts", true));
    Currencies amounts = summaryCurrencies();
    // Called only for its side effect: a currency that the layout has and this reward lacks is
    // added at the end with 0.
    if (layout)
        for (const Entry& entry : layout->summaryCurrencies()) EntryFor(amounts, entry.first);
    // With a layout zeros are written too, so the entries just added show up; without one they are
    // skipped.
    for (auto [currency, amount] : amounts)
        if (layout || amount != 0) write(amount, CurrencyManager::GetCurrencyIcon(currency, withShadow));
    return text;
}

std::string Reward::GetTextType() const {
    // The checks run from amounts to shards, boxes and machines, and the first hit decides, so a
    // mixed reward is reported by one kind only. Capped amounts count here even when there is no
    // room for them.
    for (const Currencies* amounts : {&m_currencies, &m_currenciesWithCap})
        for (auto [currency, value] : *amounts)
            if (value != 0) return std::string(EnumName(currency));
    if (summaryPartsCount() > 0) return "parts";
    if (!m_gachas.empty()) return m_gachas.front()->analyticsType() + "_box";
    if (!m_cars.empty()) return m_cars.front();
    // Reached when nothing above is present, as with a reward of VIP time alone; the first id that
    // is not blank then stands for it.
    for (const std::string& id : m_rewardIds)
        if (!id.empty()) return "subreward_" + id;
    return "";
}

Cars::Rarity RarityOfCar(std::string_view carId) {
    // The preset may be missing, so the pointer is tested before its rarity is read.
    const auto* preset = Config::Instance()->GetPresetSettings(carId);
    return preset ? CarsManager::GetRarity(preset->rarity) : Cars::Rarity::Common;
}

}  // namespace Rewards
