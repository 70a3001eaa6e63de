#pragma once

#include <optional>
#include <string>

#include "game/economy/rewards/Reward.h"

class Object;
class RewardVisual;
class RewardsVisualStorage;

/// The rewards of player levels, for showing them.
namespace LevelRewards {

/// None for "", and with a warning for an unknown id.
std::optional<Rewards::Reward> Roll(const std::string& rewardId);
/// As high as its parent; none, with an error line, when no tile fits.
RewardVisual* AddTile(const RewardsVisualStorage& tiles, const Rewards::Reward& reward, Object& parent);

}  // namespace LevelRewards
