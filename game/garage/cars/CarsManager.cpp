/*
 * Reads and changes the saved machine records in Player::cars() through static functions, and
 * derives ranks, levels and shard amounts from the configuration tables. The instance holds the
 * progression helper and three lookups built from those tables: machine ids by rarity and the two
 * kinds of shard ranges. They are filled in OnStart and rebuilt on each ConfigChanged; without an
 * instance, lookups in them answer empty or null. For shards, ResolveShards turns dynamic entries
 * into named machines, and ApplyShard stores what a machine can use and returns the surplus, which
 * GetCoinsForShards can price.
 */
#include "game/garage/cars/CarsManager.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/device/DeviceFacts.h"
#include "engine/objects/EnumNames.h"
#include "engine/objects/Known.h"
#include "game/cars/assembly/ProgressionHelper.h"
#include "game/configuration/Config.h"
#include "game/core/Amounts.h"
#include "game/economy/rewards/RewardsManager.h"
#include "game/garage/cars/CarEvents.h"
#include "game/garage/cars/ShardDealer.h"
#include "game/garage/cars/UpgradeManager.h"
#include "game/leagues/RoomStakes.h"
#include "game/player/Player.h"
#include "game/services/analytics/AnalyticsController.h"

namespace Cars {

static const Known<CarsManager> known("CarsManager");

namespace {

// The getter is passed as a member pointer so that all readers share one rule for a missing
// record. Reading does not create a record, while the writers below do so through
// CreateAndGetData.
int Saved(std::string_view carId, int (CarData::*value)() const) {
    const CarData* car = Player::cars().GetData(carId);
    return car ? (car->*value)() : 0;
}

// Adds in 64 bits and narrows once at the end, so that the running sum cannot wrap on the way.
int Sum(int (CarData::*value)() const) {
    int64_t sum = 0;
    for (const CarData& car : Player::cars().cars()) sum += (car.*value)();
    return Amounts::Limit(sum);
}

// Null without a configuration or without a matching row; the callers turn that into 0.
const ConfigLoader::MachinesReputationProgression* RankOf(int reputation) {
    return Config::Instance() ? Config::Instance()->GetCarReputationProgressData(reputation) : nullptr;
}

void LogRank(const CarData& car, int rank) {
    const auto* preset = Config::Instance()->GetCarSettings(car.id());
    if (!preset) return;
    // Rank and level count from zero here and are reported from one, so rank 0 goes out as 1.
    AnalyticsController::LogEvent(AnalyticsFlag::ServerEvent, "CAR_RANK_GAINED",
                                  {{"car", preset->analyticsId},
                                   {"rarity", preset->rarity},
                                   {"tier", UpgradeManager::GetCarTier(car.level())},
                                   {"value", rank + 1},
                                   {"level", car.level() + 1}});
}

// The first matching row in table order wins. Each row's reward is fetched through RewardGivesCar
// until one matches, so the cost grows with the table.
const ConfigLoader::PlayerProgression* LevelThatGives(std::string_view carId) {
    for (const auto& row : Config::PlayerProgression())
        if (CarsManager::RewardGivesCar(row.reward, carId)) return &row;
    return nullptr;
}

// The result points into the map itself, so it is valid only until UpdateShards clears that map.
// Do not keep it across a configuration change.
template <class Ranges>
const auto* RangeIn(const Ranges* ranges, std::string_view id) {
    return ranges && ranges->contains(id) ? &ranges->find(id)->second : nullptr;
}

// The tier belongs to the level that the machine has now, level and reason to the one it could
// reach. A machine at level 1 that can reach 3 is logged with the tier of 1 and with level 4.
void LogReachableLevel(const ConfigLoader::MachinePresets& preset, int level) {
    AnalyticsController::LogEvent(
        AnalyticsFlag::ServerEvent, "CAR_UPGRADE_AVAILABLE",
        {{"car", preset.analyticsId},
         {"rarity", preset.rarity},
         {"tier", UpgradeManager::GetCarTier(CarsManager::GetCarLevel(preset.uniqId))},
         {"level", level + 1},
         {"reason", ProgressionHelper::IsEvolve(level) ? "evolution" : "upgrade"}});
}

}  // namespace

// Saved values

int CarsManager::GetCarLevel(std::string_view carId) {
    return std::max(Saved(carId, &CarData::level), 0);
}
int CarsManager::GetCarShards(std::string_view carId) {
    return Saved(carId, &CarData::shards);
}
int CarsManager::GetCarTrophies(std::string_view carId) {
    return Saved(carId, &CarData::trophies);
}
int CarsManager::GetCarReputation(std::string_view carId) {
    return Saved(carId, &CarData::reputationPoints);
}

// Creates the record when there is none and saves at once, unlike AddReputation.
void CarsManager::SetCarLevel(std::string_view carId, int level) {
    Player::cars().CreateAndGetData(carId).level(std::max(level, 0));
    Player::Save();
}

// A negative count adds shards, which is how ApplyShard stores them: with 30 held, a count of -5
// leaves 35. The count is widened before it is negated, because the smallest int has no positive
// counterpart.
void CarsManager::ConsumeShards(std::string_view carId, int count) {
    CarData& car = Player::cars().CreateAndGetData(carId);
    car.shards(Amounts::Sum(car.shards(), -int64_t{count}));
    Player::Save();
}

// Levels count from zero, so a machine still at its first level is left out.
int CarsManager::amountOfUpgradedCars() {
    return static_cast<int>(
        std::ranges::count_if(Player::cars().cars(), [](const CarData& car) { return car.level() > 0; }));
}

int CarsManager::amountOfCarTrophies() {
    return Sum(&CarData::trophies);
}

int CarsManager::currentTrophyCarTrophies() {
    return GetCarTrophies(Player::progress().trophyRoadSelectedCar);
}

int CarsManager::maxCurrentCarLevel() {
    int highest = 0;
    for (const CarData& car : Player::cars().cars()) highest = std::max(highest, car.level());
    return highest;
}

// Filters a copy, so the configuration's own list stays whole and its order is kept.
std::vector<std::string> CarsManager::availableCars() {
    std::vector<std::string> ids = Config::Settings()->presetCarIds;
    std::erase_if(ids, [](const std::string& id) { return !Player::progress().PlayerHasUnlockedCar(id); });
    return ids;
}

// Taking away exactly what is held leaves 0. Each machine is saved separately, and one without a
// record gets one.
void CarsManager::ZeroCarShards() {
    if (!DeviceFacts::Own().isDebugBuild) return;
    for (const std::string& id : Config::Settings()->presetCarIds) ConsumeShards(id, GetCarShards(id));
}

// Reputation

int CarsManager::GetTotalCarReputation() {
    return Sum(&CarData::reputationPoints);
}

// Relies on the table being sorted by reputation, since the last row is taken as the highest.
int CarsManager::GetMaxReputationPoints() {
    const auto& ranks = Config::MachineReputationProgression();
    return ranks.empty() ? 0 : ranks.back().reputation;
}

// An empty table puts the limit at 0, so a machine without any reputation already counts as being
// at it.
bool CarsManager::IsMaxReputation(std::string_view carId) {
    return GetCarReputation(carId) >= GetMaxReputationPoints();
}

int CarsManager::GetBaseLevelReputation(int reputation) {
    const auto* rank = RankOf(reputation);
    return rank ? rank->reputation : 0;
}

// The table numbers its ranks from one: a row with level 1 gives 0. Reputation that matches no row
// gives 0 as well.
int CarsManager::GetZeroBasedCarRank(int reputation) {
    const auto* rank = RankOf(reputation);
    return rank ? rank->level - 1 : 0;
}

int CarsManager::GetZeroBasedCarRank(std::string_view carId) {
    return GetZeroBasedCarRank(GetCarReputation(carId));
}

// A value of 0 returns before the record is looked up, so it never creates one.
void CarsManager::AddReputation(std::string_view carId, int value, bool noEvent) {
    if (value == 0) return;
    CarData& car = Player::cars().CreateAndGetData(carId);
    int oldRank = GetZeroBasedCarRank(car.reputationPoints());
    // A table that has become shorter takes nothing away.
    int most = std::max(GetMaxReputationPoints(), car.reputationPoints());
    // With a table limit of 1000, 990 points and a gain of 50 end at 1000. A record that already
    // has 1200 stays at 1200 on a gain, while a loss of 300 brings it to 900.
    car.reputationPoints(std::max(0, std::min(Amounts::Sum(car.reputationPoints(), value), most)));
    int rank = GetZeroBasedCarRank(car.reputationPoints());
    // A lost rank is not logged, and a gain that crosses several ranks at once is logged as one
    // event with the final rank.
    if (rank > oldRank && !noEvent) LogRank(car, rank);
}

void CarsManager::AddReputation(int value) {
    AddReputation(Player::progress().campaignSelectedCar, value);
}

// Trophies stay as well, and nothing is saved here.
void CarsManager::ResetCarProgress() {
    for (CarData& car : Player::cars().writeableData()) car.reputationPoints(0);
}

Rewards::Reward CarsManager::GetUpdatedRoomReward(const Rewards::Reward* initialReward, bool win) {
    return RoomStakes::WithReputation(initialReward ? *initialReward : Rewards::Reward(), win);
}

// Rarity

std::optional<Rarity> CarsManager::ParseRarity(std::string_view text) {
    auto rarity = EnumNamed<Rarity>(text);
    if (!rarity && !text.empty()) Log::Error("Can't parse shard rarity '{0}'", text);
    return rarity;
}

// Relies on the rarities having consecutive values with Common the lowest. Common gives itself, so
// a loop or recursion that steps down must test for the smallest rarity to end.
Rarity CarsManager::ChooseSmallerRarity(Rarity rarity) {
    return IsSmallestRarity(rarity) ? rarity : static_cast<Rarity>(static_cast<int>(rarity) - 1);
}

bool CarsManager::PlayerHasRarity(Rarity rarity) {
    // An empty map is filled on demand, so that a question asked before OnStart has built it does
    // not get a false no.
    if (Instance() && Instance()->m_carsByRarity.empty()) Instance()->UpdateCarsByRarity();
    return std::ranges::any_of(GetCarsByRarity(rarity), [](const std::string& id) {
        return Player::progress().PlayerHasUnlockedCar(id);
    });
}

// The reference leads into the map and ends with the next UpdateCarsByRarity; copy the list to
// keep it longer.
const std::vector<std::string>& CarsManager::GetCarsByRarity(Rarity rarity) {
    static const std::vector<std::string> none;
    if (!Instance()) return none;
    auto& cars = Instance()->m_carsByRarity;
    auto found = cars.find(rarity);
    return found == cars.end() ? none : found->second;
}

// What unlocks a machine

bool CarsManager::RewardGivesCar(std::string_view rewardId, std::string_view carId) {
    if (rewardId.empty()) return false;
    auto reward = RewardsManager::GetReward(rewardId);
    return reward && reward->ContainsCarOrCarParts(carId);
}

int CarsManager::FindLevelToUUnlockCar(std::string_view carId) {
    const auto* row = LevelThatGives(carId);
    return row ? row->level : -1;
}

int CarsManager::FindRepToUnlockCar(std::string_view carId) {
    const auto* row = LevelThatGives(carId);
    return row ? row->experience : -1;
}

// Shards

const ShardRange* CarsManager::GetShardRange(std::string_view shardId) {
    return RangeIn(Instance() ? &Instance()->m_shardRanges : nullptr, shardId);
}

const DynamicShardRange* CarsManager::GetDynamicShardRange(std::string_view shardId) {
    return RangeIn(Instance() ? &Instance()->m_dynamicShardRanges : nullptr, shardId);
}

// An id that is in neither map also counts as static, so the answer does not prove that
// GetShardRange will find it.
Shards::Type CarsManager::GetShardType(std::string_view shardId) {
    return GetDynamicShardRange(shardId) ? Shards::Type::Dynamic : Shards::Type::Static;
}

// The full list takes every machine, while the owned and not owned lists leave out those at the
// last level. With one owned at level 2, one owned at the last level and one not owned, the lists
// hold 3, 1 and 1. This is why a preferring pick passes over finished machines and a plain pick
// can still reach them.
std::map<Rarity, CarsManager::CarsGroup> CarsManager::GetClonedCarsByRarityAndAvailable() const {
    std::map<Rarity, CarsGroup> groups;
    for (const auto& [rarity, ids] : m_carsByRarity) {
        CarsGroup& group = groups[rarity] = CarsGroup::empty();
        group.cars = ids;
        for (const std::string& id : ids)
            if (!UpgradeManager::IsMaxLevel(id))
                (Player::progress().PlayerHasUnlockedCar(id) ? group.availableCars : group.notAvailableCars)
                    .push_back(id);
    }
    return groups;
}

std::vector<Shard> CarsManager::ResolveShards(const std::vector<Shard>& staticShards,
                                              const std::vector<DynamicShard>& dynamicShards,
                                              std::optional<float> chanceToAvailableCarShards) {
    std::vector<Shard> sums;
    // Merges by machine and keeps the order of first appearance: a static entry of 5 and a dynamic
    // pick of 3 for the same machine become one entry of 8.
    auto add = [&](const Shard& shard) {
        if (auto sum = std::ranges::find(sums, shard.carId(), &Shard::carId); sum != sums.end())
            sum->addCount(shard.count());
        else
            sums.push_back(shard);
    };
    std::ranges::for_each(staticShards, add);

    // One dealer serves the whole call, so its memory of used machines spans all dynamic entries
    // here and is gone at the next call.
    ShardDealer dealer(Instance() ? Instance()->GetClonedCarsByRarityAndAvailable() : ShardDealer::Groups(),
                       Config::Settings()->allowPartsRepetitionInHigherTiers);
    for (const DynamicShard& entry : dynamicShards) {
        // Skipped before the pick, as an entry that brings nothing would otherwise use up a
        // machine.
        if (entry.count() == 0) continue;
        if (auto carId = dealer.Pick(entry.rarity(), chanceToAvailableCarShards))
            add({*carId, entry.count()});
        else
            Log::Error("Not enough cars with rarity {0}", EnumName(entry.rarity()));
    }
    // Removes static entries of 0 and sums in which positive and negative counts cancel out.
    std::erase_if(sums, [](const Shard& sum) { return sum.count() == 0; });
    return sums;
}

// Subtracts from the held and new shards the cost of each level still ahead, down from the last
// zero-based one. With 5 levels and a machine at level 2, levels 4 and 3 are paid for: 10 held, 50
// new and costs of 30 and 20 leave 10 over. At the last level the loop does not run, so everything
// is surplus.
int CarsManager::GetOverflowShards(std::string_view carId, int unappliedAmount) {
    int64_t total = int64_t{GetCarShards(carId)} + unappliedAmount;
    for (int level = UpgradeManager::GetCarMaxLevel() - 1; level > GetCarLevel(carId); --level)
        total -= UpgradeManager::GetShardsForUpgrade(level);
    return std::max(Amounts::Limit(total), 0);
}

int CarsManager::ApplyShard(const Shard& shard, std::string_view analyticsReason) {
    const std::string& carId = shard.carId();
    const auto* preset = Config::Instance()->GetCarSettings(carId);
    // The returned 0 means no surplus, so shards of an unknown machine do not become gold either.
    if (!preset) {
        Log::Error("shards of the unknown machine '{0}' are not applied", carId);
        return 0;
    }
    int overflow = GetOverflowShards(carId, shard.count());
    // The change to the record, which can be negative. With 10 held, 50 new and a surplus of 10,
    // 40 are added. At the last level with 30 held and 5 new, the surplus is 35 and the change
    // -30, which empties the record.
    int applied = Amounts::Sum(shard.count(), -overflow);
    // Must be read before the shards are stored, since it is compared with the level that can be
    // reached afterwards.
    int before = UpgradeManager::GetMaxAvailableLevelWithParts(0, carId);
    // Stored shards that are paid out leave the record; else they would be paid again with every reward.
    if (applied > 0 || (applied < 0 && overflow > 0)) ConsumeShards(carId, -applied);
    if (applied > 0) {
        int after = UpgradeManager::GetMaxAvailableLevelWithParts(0, carId);
        EventManager::Raise(ShardsApplied(shard));
        // Logged only when these shards have raised the reachable level, and not when that level
        // is merely 1.
        if (after >= 2 && after > before) LogReachableLevel(*preset, after);
    }
    // Reports the full count, also when part or all of it is returned as surplus.
    AnalyticsController::LogEvent(AnalyticsFlag::ServerEvent, "SHARD_SHARD_GAINED",
                                  {{"value", shard.count()},
                                   {"car", preset->analyticsId},
                                   {"rarity", preset->rarity},
                                   {"reason", analyticsReason}});
    return overflow;
}

int CarsManager::GetRarityConversionRate(Rarity rarity) {
    const auto& settings = *Config::Settings();
    switch (rarity) {
        case Rarity::Common:
            return settings.commonShardsToGold;
        case Rarity::Rare:
            return settings.rareShardsToGold;
        case Rarity::Epic:
            return settings.epicShardsToGold;
        case Rarity::Legendary:
            return settings.legendaryShardsToGold;
    }
    // Reached only by a value outside the four rarities; its shards are worth no gold.
    return 0;
}

int CarsManager::GetCoinsForShards(int amount, Rarity rarity) {
    return Amounts::Product(amount, GetRarityConversionRate(rarity));
}

// What follows from the balance data

void CarsManager::UpdateCarsByRarity() {
    m_carsByRarity.clear();
    if (!Config::Settings()) return;
    for (const std::string& id : Config::Settings()->presetCarIds)
        if (const auto* preset = Config::Instance()->GetPresetSettings(id))
            m_carsByRarity[GetRarity(preset->rarity)].push_back(id);
}

// A row without a machine id is a dynamic one. When an id occurs twice among rows of the same
// kind, the later row replaces the earlier.
void CarsManager::UpdateShards() {
    m_shardRanges.clear();
    m_dynamicShardRanges.clear();
    for (const auto& row : Config::RawShards()) {
        if (row.carId.empty())
            m_dynamicShardRanges.insert_or_assign(row.id, DynamicShardRange::FromRaw(row));
        else
            m_shardRanges.insert_or_assign(row.id, ShardRange::FromRaw(row));
    }
}

void CarsManager::UpdateCache() {
    UpdateCarsByRarity();
    UpdateShards();
}

void CarsManager::OnConfigChanged(const ConfigChanged&) {
    UpdateCache();
    ProgressionHelper::GenerateUpgradesInfo();
}

void CarsManager::OnStart() {
    m_progressionHelper = std::make_shared<ProgressionHelper>();
    m_progressionHelper->Init();
    UpdateCache();
}

// Without this subscription the maps would keep the rows of the configuration that was loaded at
// the start.
void CarsManager::OnEnable() {
    Listen(this, &CarsManager::OnConfigChanged);
}

}  // namespace Cars
