#include "game/garage/cars/UpgradeManager.h"

#include <algorithm>

#include "game/configuration/Config.h"

namespace {

int AtLevel(int level, int ConfigLoader::MachinesProgression::* value) {
    const auto& rows = Config::MachineProgression();
    return level >= 0 && level < std::ssize(rows) ? rows[static_cast<size_t>(level)].*value : 0;
}

}  // namespace

int UpgradeManager::GetCarMaxLevel() {
    return static_cast<int>(Config::MachineProgression().size());
}

int UpgradeManager::GetShardsForUpgrade(int level) {
    return AtLevel(level, &ConfigLoader::MachinesProgression::shards);
}

int UpgradeManager::GetPowerAtLevel(int level) {
    return AtLevel(level, &ConfigLoader::MachinesProgression::power);
}

int UpgradeManager::GetCarTier(int level) {
    for (int at = std::min(level, GetCarMaxLevel() - 1); at > 0; --at)
        if (int tier = AtLevel(at, &ConfigLoader::MachinesProgression::tier); tier > 0) return tier;
    return 1;
}
