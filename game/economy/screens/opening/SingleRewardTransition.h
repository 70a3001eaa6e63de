#pragma once

#include "engine/objects/Component.h"
#include "engine/time/Task.h"
#include "game/economy/rewards/Reward.h"

class Animator;
class Image;
class RewardsVisualStorage;
class ScaleToParentFitter;
namespace VLocalizationSystem {
class BasicLocalizeValue;
}

/// Shows what came out of a box, large and one thing at a time. While a step runs, another does nothing.
class SingleRewardTransition : public Component {
public:
    /// Whether there is a tile for it.
    bool CanShow(const Rewards::Reward& singleReward) const;
    /// Takes the place of the one before, and ends when it stands. A precious one keeps the player
    /// waiting a little.
    Task<> Launch(const Rewards::Reward& singleReward, bool isPrecious = false);
    /// Ends when the last one has gone, and this component with it.
    Task<> Finish();

    // Called by the clips
    void OnNextRewardPreparedToShow();
    void RunTask();
    void OnRewardShown();
    void OnFinished();

    void OnCreate() override;

    static void Describe(auto& single) {
        using Own = SingleRewardTransition;
        single.Needed("m_rewardsVisualStorage", &Own::m_rewardsVisualStorage);
        single.Needed("m_animator", &Own::m_animator);
        single.Needed("m_rewardPlace", &Own::m_rewardPlace);
        single.Needed("m_glow", &Own::m_glow);
        single.Needed("m_glowFitter", &Own::m_glowFitter);
        single.Needed("m_title", &Own::m_title);
        single.Awaited("OnNextRewardPreparedToShow", &Own::OnNextRewardPreparedToShow);
        single.Awaited("OnRewardShown", &Own::OnRewardShown);
        single("RunTask", &Own::RunTask);
        single.Awaited("OnFinished", &Own::OnFinished);
    }

private:
    void InitReward(const Rewards::Reward& reward);
    void LetBarFill(bool isOn);

    Ref<RewardsVisualStorage> m_rewardsVisualStorage;
    Ref<Animator> m_animator;
    Ref<Object> m_rewardPlace;
    Ref<Image> m_glow;
    Ref<ScaleToParentFitter> m_glowFitter;
    Ref<VLocalizationSystem::BasicLocalizeValue> m_title;
    std::optional<TaskSource<>> m_task;
    bool m_isFirstReward = true;
    std::optional<Rewards::Reward> m_nextReward;
};
