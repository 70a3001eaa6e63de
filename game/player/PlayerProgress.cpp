#include "game/player/PlayerProgress.h"

#include <algorithm>

#include "game/configuration/Config.h"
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
    if (carId.empty() || Has(known, carId)) return false;
    carId.clear();
    return true;
}

}  // namespace

bool PlayerProgress::Validate() {
    const auto* settings = Config::Settings();
    if (!settings) return false;
    bool hasChanged = false;

    int topLevel = UpgradeManager::GetCarMaxLevel() - 1;
    for (const std::string& id : playerUnlockedCars)
        if (CarsManager::GetCarLevel(id) > topLevel) CarsManager::SetCarLevel(id, topLevel);
    for (const std::string& id : settings->startingCars) {
        if (PlayerHasUnlockedCar(id)) continue;
        playerUnlockedCars.push_back(id);
        hasChanged = true;
    }
    for (const std::string& id : std::exchange(gachaRewardsToOpen, {}))
        gachaStoredRewardsToOpen.push_back({id, ""});
    hasChanged |= ClearUnknown(campaignSelectedCar, settings->presetCarIds);
    hasChanged |= ClearUnknown(trophyRoadSelectedCar, settings->presetCarIds);
    botSelected = 0;
    if (currencies.empty()) {
        currencies = {{Currency::Gems, settings->initialGems}, {Currency::Gold, settings->initialGold}};
        hasChanged = true;
    }
    if (lastPlayedGameMode == GameMode::None) {
        lastPlayedGameMode = GameMode::Campaign;
        hasChanged = true;
    }
    maxReachedXp = std::max(maxReachedXp, PlayerLevels::experience());
    if (!migrated17) {
        PlayerLevels::ResetExperience();
        migrated17 = true;
        hasChanged = true;
    }
    return hasChanged;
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

bool PlayerProgress::PlayerUnlockCar(std::string_view carId, std::string_view reason) {
    const auto* preset = Config::Instance()->GetPresetSettings(carId);
    if (!preset || PlayerHasUnlockedCar(carId)) return false;
    playerNewUnlockedCars.emplace_back(carId);
    Player::Save();
    EventManager::Raise(CarUnlocked(carId));
    std::string rarity = preset->rarity;
    std::ranges::transform(rarity, rarity.begin(), [](unsigned char letter) { return std::tolower(letter); });
    AnalyticsController::LogEvent(AnalyticsFlag::ServerEvent, "CAR_NEW_UNLOCKED",
                                  {{"car", preset->analyticsId},
                                   {"rarity", rarity},
                                   {"tier", UpgradeManager::GetCarTier(CarsManager::GetCarLevel(carId))},
                                   {"reason", reason}});
    return true;
}

void PlayerProgress::UnlockCar(std::string_view carId, int level, std::string_view reason) {
    bool wasOwned = PlayerHasUnlockedCar(carId);
    if (!wasOwned) PlayerUnlockCar(carId, reason);
    if (CarsManager::GetCarLevel(carId) >= level) return;
    CarsManager::SetCarLevel(carId, level);
    const auto* preset = Config::Instance()->GetPresetSettings(carId);
    if (!wasOwned || !preset) return;
    AnalyticsController::LogEvent(AnalyticsFlag::ServerEvent, "CAR_UPGRADE_MADE",
                                  {{"car", preset->analyticsId},
                                   {"level", level + 1},
                                   {"rarity", preset->rarity},
                                   {"tier", UpgradeManager::GetCarTier(level)},
                                   {"reason", reason}});
}

// Lessons and trophies

int PlayerProgress::getTutorialState(TutorialStage stage) const {
    auto found = tutorialStages.find(stage);
    return found == tutorialStages.end() ? 0 : found->second;
}

void PlayerProgress::setTutorialState(TutorialStage stage, int state) {
    tutorialStages[stage] = state;
    Player::Save();
}

void PlayerProgress::UpdateMaxLeagueTrophies() {
    m_maxTrophiesReached = std::max(m_maxTrophiesReached, CurrencyManager::GetCurrency(Currency::Trophies));
}
