#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "game/configuration/ConfigChanged.h"
#include "game/core/Service.h"
#include "game/terms/Rarity.h"

namespace Rewards {
class Reward;
}

namespace Cars {

/// The one place through which the game reads and writes the saved machines, and what follows from the
/// balance data for all of them. A machine without a record counts 0 everywhere.
class CarsManager : public Service<CarsManager> {
public:
    // Saved values
    static int GetCarLevel(std::string_view carId);
    static void SetCarLevel(std::string_view carId, int level);
    static int GetCarShards(std::string_view carId);
    static int GetCarTrophies(std::string_view carId);
    static int GetCarReputation(std::string_view carId);
    static int amountOfUpgradedCars();
    static int amountOfCarTrophies();
    static int maxCurrentCarLevel();

    // Reputation. That of all machines together is the player's experience.
    static int GetTotalCarReputation();
    static int GetMaxReputationPoints();
    static bool IsMaxReputation(std::string_view carId);
    /// Where the rank begins that this much reputation belongs to.
    static int GetBaseLevelReputation(int reputation);
    static int GetZeroBasedCarRank(int reputation);
    static int GetZeroBasedCarRank(std::string_view carId);
    /// Stays between 0 and the most that counts. Nobody saves it by this alone.
    static void AddReputation(std::string_view carId, int value, bool noEvent = false);
    /// For the machine that the player fights with.
    static void AddReputation(int value);
    /// Levels and shards stay.
    static void ResetCarProgress();
    /// The reward of a room, or none, with the reputation that the fight brought the selected machine.
    static Rewards::Reward GetUpdatedRoomReward(const Rewards::Reward* initialReward, bool win);

    // Rarity
    /// None, with an error line, for a text that names no rarity; silently for an empty one.
    static std::optional<Rarity> ParseRarity(std::string_view text);
    static Rarity GetRarity(std::string_view text) { return ParseRarity(text).value_or(Rarity::Common); }
    /// In the garage's order.
    static const std::vector<std::string>& GetCarsByRarity(Rarity rarity);

    void OnConfigChanged(const ConfigChanged&) { UpdateCarsByRarity(); }

    void OnEnable() override;

protected:
    void OnStart() override { UpdateCarsByRarity(); }

private:
    void UpdateCarsByRarity();

    std::map<Rarity, std::vector<std::string>> m_carsByRarity;
};

}  // namespace Cars

using Cars::CarsManager;
