#pragma once

#include "engine/objects/Component.h"
#include "game/services/ads/IAdDelegate.h"

/// Tells the opening that the video of its hidden tile was watched.
class AdditionalReward : public Component {
public:
    void AdditionalRewardAdWatched(const AdReward& adReward);

    static void Describe(auto& reward) {
        reward("AdditionalRewardAdWatched", &AdditionalReward::AdditionalRewardAdWatched);
    }
};
