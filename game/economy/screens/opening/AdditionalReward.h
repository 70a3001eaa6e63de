#pragma once

#include "engine/objects/Component.h"

/// Tells the opening that the video of its hidden tile was watched.
class AdditionalReward : public Component {
public:
    void AdditionalRewardAdWatched();

    static void Describe(auto& reward) {
        reward("AdditionalRewardAdWatched", &AdditionalReward::AdditionalRewardAdWatched);
    }
};
