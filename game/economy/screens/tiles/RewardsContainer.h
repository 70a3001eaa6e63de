#pragma once

#include <vector>

#include "engine/objects/Component.h"
#include "game/terms/Currency.h"

class RowLayout;
class RewardsVisualStorage;
class RewardVisual;
namespace Rewards {
class Reward;
}

/// A row with a tile for everything in a reward. A ready one is the template "economy/reward-row".
class RewardsContainer : public Component {
public:
    /// Whether the player has the reward already, so that shard bars don't count it twice.
    enum class Applied { No, Yes };

    /// Folds the reward's capped amounts into its others, as far as they fit now.
    void UpdateRewards(Rewards::Reward& reward, Applied applied, bool isLeveledUp = false);
    /// The first tile with some of it, or none.
    RewardVisual* GetCachedReward(Currency currency) const;
    void RewardScale(float scale) { m_rewardScale = scale; }

    void OnFrame() override;

    static void Describe(auto& row) {
        row.Needed("m_rewardsVisualStorage", &RewardsContainer::m_rewardsVisualStorage);
        row("m_rewardScale", &RewardsContainer::m_rewardScale);
        row("m_gachaScale", &RewardsContainer::m_gachaScale);
        row("m_controlWidth", &RewardsContainer::m_controlWidth);
        row("m_selfRectTransform", &RewardsContainer::m_selfRectTransform);
        row("m_selfHorizontalLayoutGroup", &RewardsContainer::m_selfHorizontalLayoutGroup);
        row("m_minWidth", &RewardsContainer::m_minWidth);
        row("m_sideOffset", &RewardsContainer::m_sideOffset);
        row("m_controlParentSize", &RewardsContainer::m_controlParentSize);
        row("m_keysLast", &RewardsContainer::m_keysLast);
    }

private:
    void AddBox(const Rewards::Reward& part);
    void UpdateSize();

    Ref<RewardsVisualStorage> m_rewardsVisualStorage;
    float m_rewardScale = 1.3f;
    float m_gachaScale = 0.7f;
    std::vector<Ref<RewardVisual>> m_cachedRewards;
    bool m_controlWidth = false;
    // Those of its own object, unless content names others
    Ref<Object> m_selfRectTransform;
    Ref<RowLayout> m_selfHorizontalLayoutGroup;
    float m_minWidth = 100;
    float m_sideOffset = 10;
    bool m_controlParentSize = false;
    bool m_keysLast = false;
    bool m_needRealignOnNextFrame = false;
};
