#pragma once

namespace Rewards {

class Reward;

/// Remembers what a row of rewards held, to tell the screens once it was seen.
class RewardInfluence {
public:
    void Add(const Reward& reward);
    /// And forgets it.
    void RaiseEvents();

private:
    bool m_hasShards = false;
    bool m_hasGold = false;
    bool m_hasGems = false;
    bool m_hasFreeGachaBox = false;
};

}  // namespace Rewards
