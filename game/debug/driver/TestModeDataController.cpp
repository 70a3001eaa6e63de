/*
 * Answers the cases' questions from the live player, wallet and configuration, and passes shards
 * on to the cars; it keeps no copy or state of its own.
 */
#include "game/debug/driver/TestModeDataController.h"

#include "game/configuration/Config.h"
#include "game/economy/wallet/CurrencyManager.h"
#include "game/garage/cars/CarsManager.h"
#include "game/garage/levels/PlayerLevels.h"
#include "game/player/Player.h"

int TestModeDataController::GetPlayerLevel() {
    return PlayerLevels::current()->level;
}

// Hands out the list inside the progress itself, not a copy: changing it changes what the player
// owns.
std::vector<std::string>& TestModeDataController::GetPlayerUnlockedCarIds() {
    return Player::progress().playerUnlockedCars;
}

std::string TestModeDataController::GetCurrentSelectedCar() {
    return Player::progress().campaignSelectedCar;
}

// An owned machine at the lowest level also gives 0, so the log line is what tells the two apart.
int TestModeDataController::GetCarLevel(const std::string& carId) {
    if (Player::progress().PlayerHasUnlockedCar(carId)) return CarsManager::GetCarLevel(carId);
    Log::In("autotest").Info("Car with id {0} not unlocked", carId);
    return 0;
}

int TestModeDataController::GetCurrency(Currency currencyId) {
    return CurrencyManager::GetCurrency(currencyId);
}

int TestModeDataController::GetCurrentPowerRoadStepsCompleted() {
    return Player::analytics().current_power_road_fights;
}

std::vector<std::string> TestModeDataController::GetArenas() {
    return Config::Settings()->arenaIds;
}

// The count goes to ApplyShard as shards to apply, not as a total to write.
void TestModeDataController::SetCardShards(const std::string& cardId, int countOfShards) {
    CarsManager::ApplyShard({cardId, countOfShards}, "cheat");
}
