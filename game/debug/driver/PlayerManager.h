#pragma once

#include <string>
#include <vector>

/// What cases ask about the player, the machines and the running fight. What can't be answered throws.
class PlayerManager {
public:
    using Ids = std::vector<std::string>;

    // In the order of the balance data
    static Ids GetUnlockedCars();
    static Ids GetLockedCars();
    void SetNewUnlockedCar(const Ids&) {}
    void SetUnlockedCar(const Ids&) {}

    static int GetPowerRoad_ID() { return 0; }
    static std::string GetPlayerCarID();
    static std::string GetBotCarID();
    static std::string GetCarName(const std::string& carId);
    static std::string GetCarAnalyticsId(const std::string& carId);

    // As the health bars show them
    static int GetPlayerCarLevel();
    static int GetOppenentCarLevel();
    static std::string GetLayoutID();
};
