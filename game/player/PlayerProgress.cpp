/*
 * Brings saved progress in line with the balance data and gives the player machines. `Validate`
 * does the first after a load or a reset, and its steps depend on their order. A machine from
 * `PlayerUnlockCar` waits in `playerNewUnlockedCars`, where it already counts as owned, until
 * `PopNewUnlockedCars` moves it to `playerUnlockedCars` and returns it for showing. Starting
 * machines and those of player levels go straight to the second list. Levels, shards and
 * reputation are kept by `CarsManager`, not here.
 */
#include "game/player/PlayerProgress.h"

#include <algorithm>
#include <optional>

#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/base/Utf8.h"
#include "engine/device/DeviceFacts.h"
#include "game/configuration/Config.h"
#include "game/economy/rewards/RewardsManager.h"
#include "game/economy/wallet/CurrencyManager.h"
#include "game/garage/cars/CarEvents.h"
#include "game/garage/cars/CarsManager.h"
#include "game/garage/cars/UpgradeManager.h"
#include "game/garage/levels/PlayerLevels.h"
#include "game/player/Player.h"
#include "game/services/analytics/AnalyticsController.h"

namespace {

bool Has(const std::vector<std::string>& list, std::string_view id) {
    return std::ranges::find(list, id) != list.end();
}

/// Forgets a machine that the game doesn't offer.
bool ClearUnknown(std::string& carId, const std::vector<std::string>& known) {
    if (Has(known, carId)) return false;
    carId.clear();
    return true;
}

/// The numbers of "1.2.3" without zeros at the end; none for any other text.
std::optional<std::vector<unsigned>> ParseVersion(std::string_view text) {
    std::vector<unsigned> numbers;
    for (size_t start = 0, dot = 0; dot != text.npos; start = dot + 1) {
        // Behind the last dot `find` gives `npos`; the count is then larger than the rest,
        // `substr` takes all of it, and the loop ends.
        dot = text.find('.', start);
        auto number = ParseNumber<unsigned>(text.substr(start, dot - start));
        if (!number) return {};
        numbers.push_back(*number);
    }
    while (!numbers.empty() && numbers.back() == 0) numbers.pop_back();
    // "1.20" and "1.20.0" both give {1, 20}. "0.0" gives an empty list, which is still a version,
    // unlike no value.
    return numbers;
}

bool IsNewer(const std::string& current, const std::string& last) {
    auto now = ParseVersion(current), before = ParseVersion(last);
    if (!now || !before) {
        Log::Warning("can't compare the app versions '{0}' and '{1}'; the saved one counts as older", current,
                     last);
        return true;
    }
    if (*now < *before) Log::Error("downgrading app version {0} < {1}", current, last);
    // Lists compare number by number, so 1.10 is newer than 1.9, which a comparison of texts would
    // turn round.
    return *now > *before;
}

/// With an error line when there is none.
const ConfigLoader::MachinePresets* PresetToUnlock(std::string_view carId) {
    const auto* preset = Config::Instance()->GetPresetSettings(carId);
    // An empty id gives null without an error line.
    if (!preset && !carId.empty()) Log::Error("the unknown machine '{0}' can't be unlocked", carId);
    return preset;
}

/// Without rows there is no price, and nothing is for sale.
bool HasShardsToUnlock(const PlayerProgress& progress, std::string_view carId) {
    return !progress.PlayerHasUnlockedCar(carId) && UpgradeManager::GetCarMaxLevel() > 0 &&
           UpgradeManager::CanUnlockCar(carId) == UpgradeManager::UpgradeStatus::Success;
}

}  // namespace

bool PlayerProgress::Validate() {
    const auto* settings = Config::Settings();
    if (!settings) return false;
    // Comes before the migration in `ValidateAppVersion`, which shares out experience by level: a
    // level beyond the table would draw too large a share.
    ValidateTopLevel();
    // Must run before the wallet is filled below, because it takes an empty wallet for a new
    // record that has nothing to migrate.
    bool hasChanged = ValidateAppVersion();
    maxReachedXp = std::max(maxReachedXp, PlayerLevels::experience());
    for (const std::string& id : settings->startingCars) {
        if (PlayerHasUnlockedCar(id)) continue;
        playerUnlockedCars.push_back(id);
        hasChanged = true;
    }
    // `exchange` empties the old list, so a second run moves no box twice. The old form has no
    // reason to carry over.
    for (const std::string& id : std::exchange(gachaRewardsToOpen, {}))
        gachaStoredRewardsToOpen.push_back({id, ""});
    hasChanged |= ClearUnknown(campaignSelectedCar, settings->presetCarIds);
    hasChanged |= ClearUnknown(trophyRoadSelectedCar, settings->presetCarIds);
    botSelected = 0;
    // Only a wallet without entries gets the initial amounts. A player who has spent everything
    // keeps entries of 0 and gets nothing again.
    if (currencies.empty()) {
        currencies = {{Currency::Gems, settings->initialGems}, {Currency::Gold, settings->initialGold}};
        hasChanged = true;
    }
    if (lastPlayedGameMode == GameMode::None) {
        lastPlayedGameMode = GameMode::Campaign;
        hasChanged = true;
    }
    if (!migrated17) {
        PlayerLevels::ResetExperience();
        migrated17 = true;
        hasChanged = true;
    }
    return hasChanged;
}

bool PlayerProgress::ValidateTopLevel() {
    // Levels count from 0: with 10 levels the last is 9, and a machine at 12 is lowered to 9.
    int topLevel = UpgradeManager::GetCarMaxLevel() - 1;
    // A table that is missing must not cost the player all levels.
    if (topLevel < 0) return false;
    bool hasLowered = false;
    for (const std::string& id : playerUnlockedCars) {
        if (CarsManager::GetCarLevel(id) <= topLevel) continue;
        CarsManager::SetCarLevel(id, topLevel);
        hasLowered = true;
    }
    return hasLowered;
}

bool PlayerProgress::ValidateAppVersion() {
    const std::string& version = DeviceFacts::Own().version;
    if (currencies.empty() || version.empty()) return false;
    // `contains` comes first because `[]` would add an entry to the wallet. Experience left there
    // is migrated even when the version is the same.
    bool hasOldExperience = currencies.contains(Currency::Xp) && currencies[Currency::Xp] > 0;
    if (!hasOldExperience && !lastPlayedVersion.empty() && !IsNewer(version, lastPlayedVersion)) return false;
    MigrateReputation();
    lastPlayedVersion = version;
    return true;
}

void PlayerProgress::MigrateReputation() {
    auto wallet = currencies.find(Currency::Xp);
    if (wallet == currencies.end() || wallet->second <= 0) return;
    // Where machines already have reputation, the old experience is dropped, not added on top.
    if (CarsManager::GetTotalCarReputation() <= 0) {
        // Leaves the amount in the wallet, so that a later run can share it out once there is a
        // machine.
        if (playerUnlockedCars.empty()) return;
        // The 1 gives machines at level 0 a share too. 64 bits keep the product of experience and
        // weight from overflowing.
        auto weight = [](const std::string& id) { return int64_t{CarsManager::GetCarLevel(id)} + 1; };
        int64_t sum = 0;
        for (const std::string& id : playerUnlockedCars) sum += weight(id);
        int left = wallet->second;
        for (const std::string& id : playerUnlockedCars) {
            // The last machine takes what rounding left over, so that nothing is lost: 100 for
            // levels 0, 1 and 3 has weights 1, 2 and 4 and gives 14, 28 and 58.
            int share = &id == &playerUnlockedCars.back()
                            ? left
                            : static_cast<int>(wallet->second * weight(id) / sum);
            CarsManager::AddReputation(id, share, true);
            left -= share;
        }
    }
    // Marks the migration as done: the next run finds nothing to share.
    wallet->second = 0;
}

// Machines

bool PlayerProgress::PlayerHasUnlockedCar(std::string_view carId) const {
    return Has(playerUnlockedCars, carId) || Has(playerNewUnlockedCars, carId);
}

std::string PlayerProgress::GetFirstLockedCar() const {
    if (Config::Settings())
        for (const std::string& id : Config::Settings()->presetCarIds)
            if (!PlayerHasUnlockedCar(id)) return id;
    return "";
}

std::string PlayerProgress::GetFirstUnlockedCar() const {
    if (Config::Settings())
        for (const std::string& id : Config::Settings()->presetCarIds)
            if (PlayerHasUnlockedCar(id)) return id;
    return "";
}

std::string PlayerProgress::GetLeagueSelectedCar(int index) const {
    return index >= 0 && index < std::ssize(leagueSelectedCars)
               ? leagueSelectedCars[static_cast<size_t>(index)]
               : "";
}

bool PlayerProgress::PlayerUnlockCar(std::string_view carId, std::string_view reason) {
    const auto* preset = PresetToUnlock(carId);
    if (!preset || PlayerHasUnlockedCar(carId)) return false;
    // The machine is in the list before the event, so listeners find it owned. Its level isn't set
    // here; that is left to the callers.
    playerNewUnlockedCars.emplace_back(carId);
    Player::Save();
    EventManager::Raise(CarUnlocked(carId));
    std::string rarity = Utf8::AsciiLower(preset->rarity);
    AnalyticsController::LogEvent(AnalyticsFlag::ServerEvent, "CAR_NEW_UNLOCKED",
                                  {{"car", preset->analyticsId},
                                   {"rarity", rarity},
                                   {"tier", UpgradeManager::GetCarTier(CarsManager::GetCarLevel(carId))},
                                   {"reason", reason}});
    return true;
}

void PlayerProgress::UnlockCar(std::string_view carId, int level, std::string_view reason) {
    const auto* preset = PresetToUnlock(carId);
    if (!preset) return;
    // Asked before `PlayerUnlockCar`, which makes the machine owned. A new machine is logged as
    // unlocked there and must not count as an upgrade as well.
    bool wasOwned = PlayerHasUnlockedCar(carId);
    if (!wasOwned) PlayerUnlockCar(carId, reason);
    // Never lowers: level 2 for a machine at 5 changes nothing.
    if (CarsManager::GetCarLevel(carId) >= level) return;
    CarsManager::SetCarLevel(carId, level);
    if (!wasOwned) return;
    AnalyticsController::LogEvent(AnalyticsFlag::ServerEvent, "CAR_UPGRADE_MADE",
                                  {{"car", preset->analyticsId},
                                   {"level", level + 1},
                                   {"rarity", preset->rarity},
                                   {"tier", UpgradeManager::GetCarTier(level)},
                                   {"reason", reason}});
}

void PlayerProgress::UnlockNewCars() {
    int experience = PlayerLevels::experience();  // a level that is still to be shown brings its own
    for (const auto& row : Config::PlayerProgression()) {
        // Relies on rows in rising order of experience; a lower row behind a higher one would be
        // missed.
        if (row.experience > experience) break;
        auto reward = RewardsManager::GetReward(row.reward);
        if (!reward) continue;
        for (const std::string& entry : reward->cars()) {
            const auto* preset = PresetToUnlock(entry);
            if (!preset || PlayerHasUnlockedCar(preset->id)) continue;
            // Bypasses the list of new machines, so `PopNewUnlockedCars` doesn't return this one.
            playerUnlockedCars.push_back(preset->id);
            Player::Save();
        }
    }

    int price = UpgradeManager::GetShardsForUpgrade(0);
    for (const std::string& id : Config::Settings()->presetCarIds) {
        // Shards are tested first, so the error line for a missing preset comes only for a machine
        // that could be paid for. Without a preset no shards are spent.
        const auto* preset = HasShardsToUnlock(*this, id) ? PresetToUnlock(id) : nullptr;
        if (!preset) continue;
        CarsManager::ConsumeShards(id, price);
        PlayerUnlockCar(id, "unlock");
        CarsManager::SetCarLevel(id, 0);
        AnalyticsController::LogEvent(AnalyticsFlag::ServerEvent, "SHARD_SHARD_SPENT",
                                      {{"value", price},
                                       {"car", preset->analyticsId},
                                       {"rarity", preset->rarity},
                                       {"level", 1},
                                       {"reason", "unlock"}});
    }
}

std::vector<std::string> PlayerProgress::PopNewUnlockedCars() {
    // First, so that machines just paid for with shards are among those returned.
    UnlockNewCars();
    // Empties the list, so each machine is handed out once.
    std::vector<std::string> newCars = std::exchange(playerNewUnlockedCars, {});
    for (const std::string& id : newCars)
        if (!Has(playerUnlockedCars, id)) playerUnlockedCars.push_back(id);
    Player::Save();
    return newCars;
}

bool PlayerProgress::hasCarsToUnlock() const {
    return !playerNewUnlockedCars.empty() ||
           std::ranges::any_of(Config::Settings()->presetCarIds, [this](const std::string& id) {
               // Asks what `UnlockNewCars` asks before it spends shards, but changes nothing and
               // writes no error line for a missing preset.
               return HasShardsToUnlock(*this, id) && Config::Instance()->GetPresetSettings(id);
           });
}

// Lessons and trophies

int PlayerProgress::getTutorialState(TutorialStage stage) const {
    // `find` adds no entry for a stage that was never set; such a stage reads as 0.
    auto found = tutorialStages.find(stage);
    return found == tutorialStages.end() ? 0 : found->second;
}

void PlayerProgress::setTutorialState(TutorialStage stage, int state) {
    tutorialStages[stage] = state;
    Player::Save();
}

void PlayerProgress::UpdateMaxLeagueTrophies() {
    // A high mark: it stays when trophies are lost. Saving is left to the caller.
    m_maxTrophiesReached = std::max(m_maxTrophiesReached, CurrencyManager::GetCurrency(Currency::Trophies));
}

void PlayerProgress::UpdateMaxShownLeagueTrophies(int value) {
    // A higher value is taken as it is; otherwise the mark stays, but not above what was reached.
    // With 40 shown and 100 reached, 60 gives 60 and 30 leaves 40; with 120 shown, 90 gives 100.
    m_maxTrophiesShown =
        m_maxTrophiesShown < value ? value : std::min(m_maxTrophiesShown, m_maxTrophiesReached);
}
