#pragma once

#include <string>
#include <vector>

#include "game/core/EventManager.h"
#include "game/economy/rewards/Reward.h"

/// The player owns another machine.
struct CarUnlocked : GameEvent {
    explicit CarUnlocked(std::string_view carId) : carId(carId) {}
    std::string carId;
};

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
