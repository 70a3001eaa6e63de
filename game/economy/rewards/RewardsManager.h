#pragma once

#include <optional>
#include <string_view>

#include "game/core/EventManager.h"
#include "game/core/Service.h"
#include "game/economy/rewards/Reward.h"

/// The player got something.
struct RewardApplied : GameEvent {
    explicit RewardApplied(const Rewards::Reward& reward) : reward(reward) {}
    const Rewards::Reward& reward;
};

namespace Rewards {

/// Draws rewards from the balance data and is the only one who hands them over.
class RewardsManager : public Service<RewardsManager> {
public:
    /// Drawn anew each time; none for an unknown id.
    static std::optional<Reward> GetReward(std::string_view rewardId);
    static void ApplyReward(const Reward& reward, std::string_view reason);
    static void ApplyReward(std::string_view rewardId, std::string_view reason);
};

}  // namespace Rewards

using Rewards::RewardsManager;
