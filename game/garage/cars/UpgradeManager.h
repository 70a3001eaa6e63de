#pragma once

#include <string>
#include <string_view>
#include <utility>

#include "engine/time/Task.h"
#include "game/terms/Currency.h"

/// The rules by which a machine climbs the rows of the balance data. Levels are zero-based.
class UpgradeManager {
public:
    enum class UpgradeStatus {
        NotEnoughResources = 0,
        LevelIsMaxedOut = 1,
        NotEnoughShards = 2,
        Success = 3
    };

    /// How many levels there are.
    static int GetCarMaxLevel();
    /// The gold that reaching this level costs; -1 outside the rows.
    static std::pair<Currency, int> GetCarUpgradeCost(int level);
    /// What reaching this level costs; the first one is the price of the machine itself. 0 outside the rows.
    static int GetShardsForUpgrade(int level);
    static int GetPowerAtLevel(int level);
    static int GetXPGainForUpgrade(int level);
    /// Stars, at least 1.
    static int GetCarTier(int level);

    static bool IsMaxLevel(std::string_view carId);
    static UpgradeStatus CanUnlockCar(std::string_view carId);
    /// Whoever owns it. `NotEnoughResources` means that only gold is short.
    static UpgradeStatus CanUpgrade(std::string_view carId);
    /// There is a next level, and the machine holds its shards.
    static bool HasShardsForUpgrade(std::string_view carId);
    /// How far its shards and these would take it; -1 when they don't even unlock it.
    static int GetMaxAvailableLevelWithParts(int additionalParts, std::string_view carId);

    /// Buys the next level, after offering what is short. One at a time for a machine: a second call
    /// meanwhile ends with `NotEnoughResources`.
    static Task<UpgradeStatus> Upgrade(std::string carId);
};
