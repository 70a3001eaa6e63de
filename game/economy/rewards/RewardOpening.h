#pragma once

#include "engine/time/Task.h"
#include "game/economy/rewards/Reward.h"

/// The way into the scene "RewardOpening", which shows one thing at a time.
class RewardOpening {
public:
    /// From `Show` until the scene has closed or has failed to load.
    static bool isRunning();
    /// What came out of a box, or without one a plain reward. It grants nothing, and ends when the scene has
    /// closed.
    static Task<> Show(Gacha::Box box, Rewards::Reward reward, bool preserveBackground,
                       bool openAllAvailableGachas);
};
