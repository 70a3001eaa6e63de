#include "game/garage/cars/UpgradeManager.h"

#include <algorithm>

#include "game/configuration/Config.h"
#include "game/core/Amounts.h"
#include "game/economy/wallet/CurrencyManager.h"
#include "game/garage/cars/CarsManager.h"
#include "game/player/Player.h"
#include "game/store/vip/SubscriptionsController.h"

using UpgradeStatus = UpgradeManager::UpgradeStatus;

namespace {

int AtLevel(int level, int ConfigLoader::MachinesProgression::* value) {
    const auto& rows = Config::MachineProgression();
    return level >= 0 && level < std::ssize(rows) ? rows[static_cast<size_t>(level)].*value : 0;
}

}  // namespace

int UpgradeManager::GetCarMaxLevel() {
    return static_cast<int>(Config::MachineProgression().size());
}

std::pair<Currency, int> UpgradeManager::GetCarUpgradeCost(int level) {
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
    int gain = AtLevel(level, &ConfigLoader::MachinesProgression::xpGain);
    const auto* vip = Config::VIPSettings();
    if (!vip || !SubscriptionsController::IsActive(Subscription::VipStatus) || Config::Settings()->hideRooms)
        return gain;
    return Amounts::Round((1 + vip->bonusReputation) * static_cast<float>(gain));
}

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
    int64_t parts = int64_t{additionalParts} + CarsManager::GetCarShards(carId);
    if (!Player::progress().PlayerHasUnlockedCar(carId)) {
        parts -= GetShardsForUpgrade(0);
        if (parts < 0) return -1;
        level = 0;
    }
    while (parts > 0 && level < GetCarMaxLevel() - 1) {
        parts -= GetShardsForUpgrade(level + 1);
        if (parts >= 0) ++level;
    }
    return level;
}
