/*
 * Shows rewards one at a time, paced by animation clips that call back. The first `Launch` builds
 * its tile at once; a later one only stores the reward and fires a trigger, and
 * `OnNextRewardPreparedToShow` swaps the tiles in mid-clip. `m_task` stands for the step that is
 * running and is completed from the clips, so a clip without its callback would leave the caller
 * waiting.
 */
#include "game/economy/screens/opening/SingleRewardTransition.h"

#include "engine/animation/Animator.h"
#include "engine/objects/Known.h"
#include "engine/ui/Image.h"
#include "engine/ui/Rectangle.h"
#include "game/core/ObjectUtilities.h"
#include "game/core/localization/LocalizedValues.h"
#include "game/economy/screens/tiles/RewardVisual.h"
#include "game/economy/screens/tiles/RewardsVisualStorage.h"
#include "game/economy/screens/tiles/ShardsRewardBar.h"
#include "game/ui/fitters/ScaleToParentFitter.h"

static const Known<SingleRewardTransition> known("SingleRewardTransition");

void SingleRewardTransition::OnCreate() {
    // It rests until the first `Launch` has filled the place, or the clip would start on an empty
    // one.
    m_animator->enabled(false);
}

bool SingleRewardTransition::CanShow(const Rewards::Reward& singleReward) const {
    return m_rewardsVisualStorage->Get(singleReward, true);
}

Task<> SingleRewardTransition::Launch(const Rewards::Reward& singleReward, bool isPrecious) {
    // The reward passed here is dropped, not queued, so the caller has to await one step before it
    // starts the next.
    if (m_task) return Task<>::Done();
    if (std::exchange(m_isFirstReward, false)) {
        InitReward(singleReward);
        m_animator->enabled(true);
    } else {
        m_nextReward = singleReward;
        m_animator->SetBool("IsPrecious", isPrecious);
        m_animator->SetTrigger("ShowNext");
    }
    return m_task.emplace().task();
}

Task<> SingleRewardTransition::Finish() {
    // Nothing was launched, so the animator is still off and no clip would ever lead to
    // `OnFinished`.
    if (m_isFirstReward) Destroy(&object());
    if (m_task || m_isFirstReward) return Task<>::Done();
    m_animator->SetTrigger("Hide");
    return m_task.emplace().task();
}

void SingleRewardTransition::InitReward(const Rewards::Reward& reward) {
    TransformExtentions::RemoveAllChildren(*m_rewardPlace);
    RewardVisual* tile = m_rewardsVisualStorage->Create(reward, *m_rewardPlace);
    // Without a tile the place stays empty, and the glow and title keep their former values.
    if (!tile) return;
    m_glowFitter->rectTransform().size(tile->object().rect()->size());
    m_glow->sprite(tile->glowSprite());
    m_glow->color(tile->glowColor());
    m_glowFitter->Invalidate();
    tile->FitInParent();
    tile->InitReceivingAnim(true);
    // Nobody would see it fill while the tile flies.
    LetBarFill(false);
    m_title->SetLocalizationKey(tile->localizedName());
}

void SingleRewardTransition::LetBarFill(bool isOn) {
    if (auto* bar = m_rewardPlace->GetBelow<ShardsRewardBar>()) bar->enabled(isOn);
}

void SingleRewardTransition::OnNextRewardPreparedToShow() {
    if (auto next = std::exchange(m_nextReward, std::nullopt)) InitReward(*next);
}

void SingleRewardTransition::OnRewardShown() {
    LetBarFill(true);
    RunTask();
}

void SingleRewardTransition::RunTask() {
    // The task leaves `m_task` before it completes, because whoever waits may call `Launch` at
    // once and would be turned away if it were still set.
    if (auto task = std::exchange(m_task, std::nullopt)) task->Complete();
}

void SingleRewardTransition::OnFinished() {
    RunTask();
    Destroy(&object());
}
