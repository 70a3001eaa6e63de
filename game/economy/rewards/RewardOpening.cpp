#include "game/economy/rewards/RewardOpening.h"

bool RewardOpening::isRunning() {
    return false;
}

Task<> RewardOpening::Show(Gacha::Box, Rewards::Reward, bool, bool) {
    co_return;
}
