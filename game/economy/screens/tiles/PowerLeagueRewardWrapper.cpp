/*
 * Raises `RewardTransitionEnded` when its clip calls in. The event refers to `m_reward` itself, so
 * later use needs a copy.
 */
#include "game/economy/screens/tiles/PowerLeagueRewardWrapper.h"

#include "engine/base/Log.h"
#include "engine/objects/Known.h"

static const Known<PowerLeagueRewardWrapper> known("PowerLeagueRewardWrapper");

void PowerLeagueRewardWrapper::OnRewardTransitionFinished() {
    Log::In("gameplay").Info("transition");
    EventManager::Raise(GameEvents::RewardTransitionEnded(m_reward));
}
