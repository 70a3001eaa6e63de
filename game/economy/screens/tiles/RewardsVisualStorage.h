#pragma once

#include <vector>

#include "engine/objects/Asset.h"

class RewardVisual;
namespace Rewards {
class Reward;
}

/// The settings "RewardsVisualStorage": a tile for each kind of reward.
class RewardsVisualStorage : public Asset {
public:
    /// The template of the first tile that accepts it, or none.
    RewardVisual* Get(const Rewards::Reward& reward, bool ignoreCarUnlock) const;
    /// The one that stands for what a video would bring.
    RewardVisual* GetHidden() const { return m_hidden; }
    /// A filled tile below `parent`. None, with an error line, where there is no tile for it.
    RewardVisual* Create(const Rewards::Reward& reward, Object& parent) const;

    static void Describe(auto& storage) {
        storage("m_common", &RewardsVisualStorage::m_common);
        storage("m_hidden", &RewardsVisualStorage::m_hidden);
    }

private:
    std::vector<Ref<RewardVisual>> m_common;
    Ref<RewardVisual> m_hidden;
};
