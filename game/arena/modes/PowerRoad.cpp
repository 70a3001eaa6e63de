/*
 * Keeps the campaign's progress in the player's stored data and brings a machine back after a
 * fight. Repair returns the selected car and ChangeForBackup draws another owned one; both end in
 * AddSelectedCar, which saves and queues it.
 */
#include <algorithm>

#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "game/arena/modes/GameModeManager.h"
#include "game/cars/weapons/UltimateController.h"
#include "game/configuration/Config.h"
#include "game/garage/cars/CarsManager.h"
#include "game/player/Player.h"

// What is left of the power road, a long row of fights with a single machine

void GameModeManager::OnCampaignWon() {
    PlayerProgress& progress = Player::progress();
    AnalyticsData& analytics = Player::analytics();
    // Taken before the id moves on: finishing campaign 0 makes 1 completed.
    analytics.power_roads_completed = progress.currentCampaignId + 1;
    if (Config::IsLastCampaign(progress.currentCampaignId)) {
        Log::In("gameplay").Info("last campaign reached");
    } else {
        analytics.campaign_attempts = 0;
        ++progress.currentCampaignId;
    }
    progress.topCampaignResult = 0;
    progress.repairsUsed = 0;
    progress.campaignStoredUltimate = 0;
    analytics.current_power_road_fights = 0;
    Player::Save();
}

void GameModeManager::OnCheckpointReached() {
    Player::progress().currentCampaignSafePoint = m_fightNumber;
}

void GameModeManager::ResetToLastCheckpoint(bool) {
    // Other modes keep their fight number, since the safe point belongs to the campaign.
    if (m_gameMode == GameMode::Campaign) m_fightNumber = Player::progress().currentCampaignSafePoint;
}

std::vector<std::string> GameModeManager::GetCarsForBackup() const {
    std::vector<std::string> cars = Player::progress().playerUnlockedCars;
    std::erase(cars, Player::progress().campaignSelectedCar);
    return cars;
}

void GameModeManager::ChangeForBackup() {
    std::vector<std::string> cars = GetCarsForBackup();
    if (cars.empty()) return;
    PlayerProgress& progress = Player::progress();
    ++progress.backupsUsed;
    // Swap and repair exclude each other in the report, so each clears the other's flag.
    m_replaceUsedInFight = true;
    m_repairUsedInFight = false;
    if (m_ultimateController) progress.campaignStoredUltimate = 0;
    progress.campaignSelectedCar = Random::Game().Among(cars);
    AddSelectedCar();
}

void GameModeManager::Repair() {
    // An emptied queue still passes; only a side that never had one is refused.
    if (!m_playerCars.contains(1)) return;
    PlayerProgress& progress = Player::progress();
    ++progress.repairsUsed;
    m_repairUsedInFight = true;
    m_replaceUsedInFight = false;
    // The repaired car keeps its charge, while a swap resets it to 0.
    if (m_ultimateController) progress.campaignStoredUltimate = m_ultimateController->GetUltimateValue(1);
    AddSelectedCar();
}

void GameModeManager::AddSelectedCar() {
    const std::string& car = Player::progress().campaignSelectedCar;
    // Saves what the callers changed just before, so they must finish their changes first. The car
    // joins the end of the queue and fights next only if no other waits.
    Player::Save();
    AddCarForPlayer(1, {car, -1, CarsManager::GetCarLevel(car), CarsManager::GetZeroBasedCarRank(car)});
}
