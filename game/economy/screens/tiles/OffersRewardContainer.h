#pragma once

#include <vector>

#include "engine/objects/Component.h"
#include "engine/time/Routine.h"
#include "engine/time/Task.h"

class AnimatedContainer;
class RewardsVisualStorage;
namespace Rewards {
class Reward;
}

/// A row of tiles that come in one after the other. A ready one is the template "economy/reward-list".
class OffersRewardContainer : public Component {
public:
    /// Machines first, gold last. Nothing is seen until it is shown.
    void Init(const Rewards::Reward& reward);
    /// One tile for each, in this order.
    void Init(const std::vector<Rewards::Reward>& rewards);
    /// At the end; a hidden one needs no reward. None where there is no tile for it.
    AnimatedContainer* AddExtraReward(const Rewards::Reward* reward, bool isHidden) {
        return AddReward(reward, isHidden);
    }
    void RemoveReward(AnimatedContainer* container);

    /// Brings in those that are not seen yet, and ends when the last of them stands or is removed.
    Task<> ShowWithDurationAsync();
    void ShowWithDuration() { ShowWithDurationAsync().Forget(); }
    void ShowNow();

    static void Describe(auto& list) {
        list.Needed("m_rewardsVisualStorage", &OffersRewardContainer::m_rewardsVisualStorage);
        list.Needed("m_containerTemplate", &OffersRewardContainer::m_containerTemplate);
        list("m_showItemDuration", &OffersRewardContainer::m_showItemDuration);
        list("m_showReceivingAnimation", &OffersRewardContainer::m_showReceivingAnimation);
        list("m_evolvePlate", &OffersRewardContainer::m_evolvePlate);
        list("ShowWithDuration", &OffersRewardContainer::ShowWithDuration);
        list("ShowNow", &OffersRewardContainer::ShowNow);
    }

    void OnDestroy() override { EndWaits(nullptr); }

private:
    struct Wait {
        Ref<AnimatedContainer> last;
        TaskSource<> done;
    };

    /// True when it took the place of the remaining tiles.
    bool TryShowEvolution(const Rewards::Reward& reward);
    AnimatedContainer* AddReward(const Rewards::Reward* reward, bool isHidden);
    void EqualiseSizes();
    Routine ShowRoutine(std::vector<Ref<AnimatedContainer>> containers);
    /// Those for this container, or all.
    void EndWaits(const AnimatedContainer* container);

    Ref<RewardsVisualStorage> m_rewardsVisualStorage;
    Ref<AnimatedContainer> m_containerTemplate;
    float m_showItemDuration = 1;
    bool m_showReceivingAnimation = false;  // for rewards that are applied already
    Ref<Object> m_evolvePlate;              // with a `StarsBar` in it, for a machine with a level
    std::vector<Ref<AnimatedContainer>> m_containers;
    std::vector<Wait> m_waits;
};
