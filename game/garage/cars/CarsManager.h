#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "game/configuration/ConfigChanged.h"
#include "game/core/Service.h"
#include "game/garage/cars/Shards.h"
#include "game/terms/Rarity.h"

class ProgressionHelper;
namespace Rewards {
class Reward;
}

namespace Cars {

/// The one place through which the game reads and writes the saved machines, and what follows from the
/// balance data for all of them. A machine without a record counts 0 everywhere.
class CarsManager : public Service<CarsManager> {
public:
    /// The machines of one rarity while shards are dealt out. A picked one moves to the used lists.
    struct CarsGroup {
        using Ids = std::vector<std::string>;
        Ids cars;
        Ids availableCars;     // owned, and not at the last level
        Ids notAvailableCars;  // not owned
        Ids usedCars;
        Ids usedAvailbleCars;
        Ids usedUnavailableCars;

        static CarsGroup empty() { return {}; }
    };

    // Saved values. A level is never below 0.
    static int GetCarLevel(std::string_view carId);
    static void SetCarLevel(std::string_view carId, int level);
    static int GetCarShards(std::string_view carId);
    static void ConsumeShards(std::string_view carId, int count);
    static int GetCarTrophies(std::string_view carId);
    static int GetCarReputation(std::string_view carId);
    static int amountOfUpgradedCars();
    static int amountOfCarTrophies();
    static int currentTrophyCarTrophies();
    static int maxCurrentCarLevel();
    /// The owned machines, in the garage's order.
    static std::vector<std::string> availableCars();
    /// Only in builds for developers.
    static void ZeroCarShards();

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
    static Rarity ChooseSmallerRarity(Rarity rarity);
    static bool IsSmallestRarity(Rarity rarity) { return rarity == Rarity::Common; }
    static bool PlayerHasRarity(Rarity rarity);
    /// In the garage's order.
    static const std::vector<std::string>& GetCarsByRarity(Rarity rarity);

    // What unlocks a machine. The reward is rolled for each answer; -1 when no player level brings it.
    static bool RewardGivesCar(std::string_view rewardId, std::string_view carId);
    static int FindLevelToUUnlockCar(std::string_view carId);
    static int FindRepToUnlockCar(std::string_view carId);

    // Shards, by the ids of their rows; none for an unknown one
    static const ShardRange* GetShardRange(std::string_view shardId);
    static const DynamicShardRange* GetDynamicShardRange(std::string_view shardId);
    static Shards::Type GetShardType(std::string_view shardId);
    /// Picks a machine for each dynamic entry and sums all up by machine. With a chance, machines at their
    /// last level come only when no other is left, and owned ones are preferred that often.
    static std::vector<Shard> ResolveShards(const std::vector<Shard>& staticShards,
                                            const std::vector<DynamicShard>& dynamicShards,
                                            std::optional<float> chanceToAvailableCarShards = {});
    /// Of those that it holds and these, how many a machine will never need.
    static int GetOverflowShards(std::string_view carId, int unappliedAmount);
    /// The machine keeps what it can use. The rest is returned, for the caller to pay out as gold.
    static int ApplyShard(const Shard& shard, std::string_view analyticsReason);
    static int GetRarityConversionRate(Rarity rarity);
    static int GetCoinsForShards(int amount, Rarity rarity);

    /// Fresh lists for one deal.
    std::map<Rarity, CarsGroup> GetClonedCarsByRarityAndAvailable() const;

    // Read the balance data anew
    void UpdateCarsByRarity();
    void UpdateShards();
    void UpdateCache();
    void OnConfigChanged(const ConfigChanged&);

    void OnEnable() override;

protected:
    void OnStart() override;

private:
    std::map<Rarity, std::vector<std::string>> m_carsByRarity;
    std::map<std::string, DynamicShardRange, std::less<>> m_dynamicShardRanges;
    std::map<std::string, ShardRange, std::less<>> m_shardRanges;
    std::shared_ptr<ProgressionHelper> m_progressionHelper;
};

}  // namespace Cars

using Cars::CarsManager;
