#pragma once

#include <string>
#include <vector>

#include "game/terms/Currency.h"

/// What cases read of the player's progress, and the shards that they grant.
class TestModeDataController {
public:
    static int GetPlayerLevel();
    static std::vector<std::string>& GetPlayerUnlockedCarIds();
    static std::string GetCurrentSelectedCar();
    /// Zero-based; 0 for a machine that isn't owned.
    static int GetCarLevel(const std::string& carId);
    static int GetCurrency(Currency currencyId);
    static int GetCurrentPowerRoadId() { return 0; }
    static int GetCurrentPowerRoadStepsCompleted();
    static std::vector<std::string> GetArenas();
    static void SetCardShards(const std::string& cardId, int countOfShards);
};
