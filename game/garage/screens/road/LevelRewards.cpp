/*
 * Turns the reward id of a player level into a reward, and a reward into a tile fitted to its
 * parent. Either step may give nothing, so callers must check both results.
 */
#include "game/garage/screens/road/LevelRewards.h"

#include "engine/base/Log.h"
#include "engine/ui/AspectFitter.h"
#include "engine/ui/Rectangle.h"
#include "game/economy/rewards/RewardsManager.h"
#include "game/economy/screens/tiles/RewardVisual.h"
#include "game/economy/screens/tiles/RewardsVisualStorage.h"

std::optional<Rewards::Reward> LevelRewards::Roll(const std::string& rewardId) {
    if (rewardId.empty()) return {};
    auto reward = RewardsManager::GetReward(rewardId);
    if (!reward) Log::Warning("the unknown reward '{0}' of a player level can't be shown", rewardId);
    return reward;
}

RewardVisual* LevelRewards::AddTile(const RewardsVisualStorage& tiles, const Rewards::Reward& reward,
                                    Object& parent) {
    RewardVisual* tile = tiles.Create(reward, parent);
    if (!tile) return nullptr;
    tile->fitter().mode(AspectFitter::Mode::WidthFromHeight);
    Rectangle& rect = *tile->object().rect();
    // Anchors at 0 and 1 with no size delta give the tile its parent's height, from which the
    // fitter takes the width.
    rect.anchorMin({0, 0});
    rect.anchorMax({1, 1});
    rect.sizeDelta({});
    return tile;
}
