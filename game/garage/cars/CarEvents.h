#pragma once

#include <string>
#include <vector>

#include "game/core/EventManager.h"
#include "game/economy/rewards/Reward.h"
#include "game/garage/cars/Shards.h"

/// The player owns another machine.
struct CarUnlocked : GameEvent {
    explicit CarUnlocked(std::string_view carId) : carId(carId) {}
    std::string carId;
};

/// A machine has reached this level, counted from zero.
struct CarUpgraded : GameEvent {
    CarUpgraded(std::string_view carId, int level) : carId(carId), level(level) {}
    std::string carId;
    int level;
};

/// A machine looks different: it has got its gadget.
struct CarVisualsUpdated : GameEvent {
    explicit CarVisualsUpdated(std::string_view carId) : carId(carId) {}
    std::string carId;
};

/// A machine has kept some of these.
struct ShardsApplied : GameEvent {
    explicit ShardsApplied(Shard shards) : shards(std::move(shards)) {}
    Shard shards;  // with those that it could not use
};

/// A heart has flown to its place on the campaign's way.
struct HeartFlyInCampaignScreen : GameEvent {};

/// The player sees another level, counted from zero, and has got what it brings.
struct PlayerLevelChanged : GameEvent {
    PlayerLevelChanged(int oldLevel, int newLevel, std::vector<std::string> rewards,
                       Rewards::Reward combinedReward)
        : oldLevel(oldLevel),
          newLevel(newLevel),
          rewards(std::move(rewards)),
          combinedReward(std::move(combinedReward)) {}
    int oldLevel;
    int newLevel;
    std::vector<std::string> rewards;  // their ids
    Rewards::Reward combinedReward;
};
