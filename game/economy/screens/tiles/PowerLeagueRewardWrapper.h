#pragma once

#include "game/core/EventManager.h"
#include "game/economy/rewards/Reward.h"

namespace GameEvents {
/// A reward has come to the end of its animation.
struct RewardTransitionEnded : GameEvent {
    explicit RewardTransitionEnded(const Rewards::Reward& reward) : reward(reward) {}
    const Rewards::Reward& reward;
};
}  // namespace GameEvents

/// Lets a clip tell the bus that a reward has arrived.
class PowerLeagueRewardWrapper : public Component {
public:
    void SetReward(Rewards::Reward reward) { m_reward = std::move(reward); }
    void OnRewardTransitionFinished();

    static void Describe(auto& wrapper) {
        wrapper.Awaited("OnRewardTransitionFinished", &PowerLeagueRewardWrapper::OnRewardTransitionFinished);
    }

private:
    Rewards::Reward m_reward;
};
