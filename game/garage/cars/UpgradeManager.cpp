/*
 * Turns the rows of the machine balance table into prices, limits and the upgrade itself. Each
 * level number is a row index, and AtLevel reads one column of that row for the public getters.
 * Upgrade takes its verdict from CanUpgrade, then either shows the popup for missing shards or
 * spends the gold, and hands over to Raise, which takes the shards, sets the level, counts and
 * reports. A set shared by all calls holds the machines whose upgrade is still waiting.
 */
#include "game/garage/cars/UpgradeManager.h"

#include <algorithm>
#include <set>

#include "game/cars/assembly/ProgressionHelper.h"
#include "game/configuration/Config.h"
#include "game/core/Amounts.h"
#include "game/economy/wallet/CurrencyManager.h"
#include "game/garage/cars/CarEvents.h"
#include "game/garage/cars/CarsManager.h"
#include "game/leagues/RoomStakes.h"
#include "game/player/Player.h"
#include "game/services/analytics/AnalyticsController.h"

using UpgradeStatus = UpgradeManager::UpgradeStatus;

namespace {

// The member pointer picks the column, so one range check serves them all. Outside the table the
// value is 0, which callers can't tell from a stored 0.
int AtLevel(int level, int ConfigLoader::MachinesProgression::* value) {
    const auto& rows = Config::MachineProgression();
    return level >= 0 && level < std::ssize(rows) ? rows[static_cast<size_t>(level)].*value : 0;
}

/// Marks a machine for as long as its upgrade waits for the player.
class PendingUpgrade {
public:
    // Check Has first: inserting an id twice yields the same entry, and both marks would then
    // erase it.
    explicit PendingUpgrade(const std::string& carId) : m_entry(s_cars.insert(carId).first) {}
    ~PendingUpgrade() { s_cars.erase(m_entry); }
    // A copy would erase the same entry a second time.
    PendingUpgrade(const PendingUpgrade&) = delete;

    static bool Has(const std::string& carId) { return s_cars.contains(carId); }

private:
    static inline std::set<std::string> s_cars;
    std::set<std::string>::iterator m_entry;
};

// Shared by the spending of gold and by both log events, so that they name the same reason for a
// level.
const char* ReasonFor(int newLevel) {
    return ProgressionHelper::IsEvolve(newLevel) ? CurrencyManager::Reason::evolution
                                                 : CurrencyManager::Reason::upgrade;
}

void LogUpgrade(const std::string& carId, int newLevel) {
    const auto* preset = Config::Instance()->GetPresetSettings(carId);
    // Without a preset nothing is logged, but the upgrade stands.
    if (!preset) return;
    // The level is counted from one, while the tier is that of the level being left: a newLevel of
    // 3 logs level 4 and the tier of level 2.
    AnalyticsController::LogEvent(AnalyticsFlag::ServerEvent, "CAR_UPGRADE_MADE",
                                  {{"car", preset->analyticsId},
                                   {"level", newLevel + 1},
                                   {"rarity", preset->rarity},
                                   {"tier", UpgradeManager::GetCarTier(newLevel - 1)},
                                   {"reason", ReasonFor(newLevel)}});
    AnalyticsController::LogEvent(AnalyticsFlag::ServerEvent, "SHARD_SHARD_SPENT",
                                  {{"value", UpgradeManager::GetShardsForUpgrade(newLevel)},
                                   {"car", preset->analyticsId},
                                   {"rarity", preset->rarity},
                                   {"level", newLevel + 1},
                                   {"reason", ReasonFor(newLevel)}});
}

/// The gold is paid.
void Raise(const std::string& carId, int newLevel) {
    CarsManager::ConsumeShards(carId, UpgradeManager::GetShardsForUpgrade(newLevel));
    // Set before the events go out, so that a listener that asks for the level gets the new one.
    CarsManager::SetCarLevel(carId, newLevel);
    AnalyticsData& counters = Player::analytics();
    ++counters.total_upgrades;
    if (ProgressionHelper::IsEvolve(newLevel)) ++counters.evolutions_made;
    if (AtLevel(newLevel, &ConfigLoader::MachinesProgression::gadgetUnlock) > 0)
        EventManager::Raise(CarVisualsUpdated(carId));
    EventManager::Raise(CarUpgraded(carId, newLevel));
    counters.OnCarUpgraded(carId);
    LogUpgrade(carId, newLevel);
    // Kept counted from one: reaching index 4 stores 5 unless a higher value is already there.
    counters.max_car_level = std::max(counters.max_car_level, newLevel + 1);
    // Index 1 is the first step above the starting level 0, so later upgrades of the same machine
    // don't count here.
    if (newLevel == 1) ++counters.total_cars_upgraded;
}

}  // namespace

// A count, not an index: with 10 rows the highest level is 9.
int UpgradeManager::GetCarMaxLevel() {
    return static_cast<int>(Config::MachineProgression().size());
}

std::pair<Currency, int> UpgradeManager::GetCarUpgradeCost(int level) {
    // The range is checked here as well, because the 0 from AtLevel would make a level that
    // doesn't exist look free.
    bool isRow = level >= 0 && level < GetCarMaxLevel();
    return {Currency::Gold, isRow ? AtLevel(level, &ConfigLoader::MachinesProgression::gold) : -1};
}

int UpgradeManager::GetShardsForUpgrade(int level) {
    return AtLevel(level, &ConfigLoader::MachinesProgression::shards);
}

int UpgradeManager::GetPowerAtLevel(int level) {
    return AtLevel(level, &ConfigLoader::MachinesProgression::power);
}

int UpgradeManager::GetXPGainForUpgrade(int level) {
    return RoomStakes::WithPrivileges(AtLevel(level, &ConfigLoader::MachinesProgression::xpGain));
}

// Goes down to the nearest row that names a tier, since rows may leave it at 0. With tier 2 at row
// 3 and tier 3 at row 6, level 5 gives 2 and level 2 gives 1. Levels past the end start at the
// last row.
int UpgradeManager::GetCarTier(int level) {
    for (int at = std::min(level, GetCarMaxLevel() - 1); at > 0; --at)
        if (int tier = AtLevel(at, &ConfigLoader::MachinesProgression::tier); tier > 0) return tier;
    return 1;
}

bool UpgradeManager::IsMaxLevel(std::string_view carId) {
    return CarsManager::GetCarLevel(carId) >= GetCarMaxLevel() - 1;
}

UpgradeStatus UpgradeManager::CanUnlockCar(std::string_view carId) {
    return CarsManager::GetCarShards(carId) >= GetShardsForUpgrade(0) ? UpgradeStatus::Success
                                                                      : UpgradeStatus::NotEnoughShards;
}

UpgradeStatus UpgradeManager::CanUpgrade(std::string_view carId) {
    if (IsMaxLevel(carId)) return UpgradeStatus::LevelIsMaxedOut;
    int next = CarsManager::GetCarLevel(carId) + 1;
    // Shards are checked before gold. HasShardsForUpgrade relies on this order when it takes
    // NotEnoughResources to mean that the shards suffice.
    if (CarsManager::GetCarShards(carId) < GetShardsForUpgrade(next)) return UpgradeStatus::NotEnoughShards;
    auto [currency, price] = GetCarUpgradeCost(next);
    return CurrencyManager::HasCurrency(currency, price) ? UpgradeStatus::Success
                                                         : UpgradeStatus::NotEnoughResources;
}

bool UpgradeManager::HasShardsForUpgrade(std::string_view carId) {
    UpgradeStatus status = CanUpgrade(carId);
    return status == UpgradeStatus::Success || status == UpgradeStatus::NotEnoughResources;
}

int UpgradeManager::GetMaxAvailableLevelWithParts(int additionalParts, std::string_view carId) {
    int level = CarsManager::GetCarLevel(carId);
    // Added in 64 bits, so that two large counts can't overflow.
    int64_t parts = int64_t{additionalParts} + CarsManager::GetCarShards(carId);
    if (!Player::progress().PlayerHasUnlockedCar(carId)) {
        // A locked machine first pays row 0, and then climbs from level 0 with what is left.
        parts -= GetShardsForUpgrade(0);
        if (parts < 0) return -1;
        level = 0;
    }
    // From level 2 with 35 parts and prices of 20 and 30, the first step leaves 15 and gives level
    // 3; the second would leave -15, so the level stays at 3 and the loop ends.
    while (parts > 0 && level < GetCarMaxLevel() - 1) {
        parts -= GetShardsForUpgrade(level + 1);
        if (parts >= 0) ++level;
    }
    return level;
}

// The id is taken by value because the coroutine uses it after its waits, when the caller's string
// may be gone.
Task<UpgradeStatus> UpgradeManager::Upgrade(std::string carId) {
    if (PendingUpgrade::Has(carId)) co_return UpgradeStatus::NotEnoughResources;
    UpgradeStatus status = CanUpgrade(carId);
    if (status == UpgradeStatus::LevelIsMaxedOut) co_return status;

    // Lives in the coroutine until it ends, so each co_return below lifts the mark.
    PendingUpgrade pending(carId);
    int newLevel = CarsManager::GetCarLevel(carId) + 1;
    if (status == UpgradeStatus::NotEnoughShards) {
        // A price of 50 with 20 shards held gives a shortage of 30.
        int shortage =
            Amounts::Sum(GetShardsForUpgrade(newLevel), -int64_t{CarsManager::GetCarShards(carId)});
        // Whatever the popup brought, this call ends without an upgrade; the player has to ask
        // again.
        co_await CurrencyManager::TryOpenLackPopup(Currency::PartsLack, shortage);
        co_return UpgradeStatus::NotEnoughResources;
    }
    auto [currency, price] = GetCarUpgradeCost(newLevel);
    // A status of NotEnoughResources gets here too, and the spending call decides. Shards and
    // level stay untouched until it succeeds.
    if (!co_await CurrencyManager::TrySpendCurrency(currency, price, ReasonFor(newLevel)))
        co_return UpgradeStatus::NotEnoughResources;
    Raise(carId, newLevel);
    co_return UpgradeStatus::Success;
}
