/*
 * Runs one card: its face, its turning and its shaking. A click that counts goes to
 * `PrizeMachine`, which fills the face through `Init`, and then the card turns; the clip reports
 * back through `OnFlipped`. Once `m_selected` is set, the card takes no more clicks.
 */
#include "game/economy/screens/prizes/MysteryReward.h"

#include "engine/animation/Animator.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/objects/Known.h"
#include "engine/ui/Button.h"
#include "game/core/ObjectUtilities.h"
#include "game/economy/screens/prizes/PrizeMachine.h"
#include "game/economy/screens/tiles/RewardVisual.h"
#include "game/economy/screens/tiles/RewardsVisualStorage.h"

static const Known<MysteryReward> known("MysteryReward");

void MysteryReward::Init(const std::optional<Rewards::Reward>& reward, bool shouldFlipBack) {
    m_shouldFlipBack = shouldFlipBack;
    if (reward) return InitReward(reward);
    Log::Error("Trying to init reward with empty content");
    // Its preview is not what it gives.
    if (m_rewardSpace) TransformExtentions::RemoveAllChildren(*m_rewardSpace);
}

void MysteryReward::InitReward(const std::optional<Rewards::Reward>& reward) {
    if (!m_rewardSpace) return Log::Error("Space null");
    TransformExtentions::RemoveAllChildren(*m_rewardSpace);
    if (!reward) return Log::Error("Reward null");
    if (!m_rewardsVisualStorage) return;
    if (RewardVisual* tile = m_rewardsVisualStorage->Create(*reward, *m_rewardSpace)) tile->FitInParent();
}

void MysteryReward::Flip() {
    if (!m_animator) return Log::Error("animator null on flip");
    m_animator->SetTrigger("flip");
}

void MysteryReward::FlipBack() {
    if (!m_animator) return Log::Error("animator null on backFlip");
    m_animator->SetTrigger("flipBack");
}

void MysteryReward::OnFlipped() {
    if (m_prizeMachine) m_prizeMachine->OnChildFlipped(*this);
    // Preview cards turn back by themselves. A picked one was set up with false by
    // `PrizeMachine::OnChildClicked` and stays face up.
    if (m_shouldFlipBack) FlipBack();
}

void MysteryReward::SetCanClick(bool value) {
    if (m_selected) return;
    m_canClick = value;
    if (m_button) m_button->interactable(value);
}

void MysteryReward::EnableShakeAnim(bool value) {
    // A delayed shake may still be waiting, and without this it would start after the shaking was
    // switched off.
    Routine::StopAll(*this);
    if (!m_animator) return;
    if (value && !m_selected)
        ShakeLater();
    else
        m_animator->SetBool("shake", false);
}

Routine MysteryReward::ShakeLater() {
    // Each card draws its own delay so that they do not shake in step: with 0.4 one may begin
    // after 0.1 s and its neighbour after 0.3 s.
    co_await Seconds(Random::Looks().Range(0.0f, m_maxDelay));
    m_animator->SetBool("shake", true);
}

void MysteryReward::OnClicked() {
    if (!m_canClick) return;
    // This has to come before `m_selected` is set, since `SetCanClick` ignores a selected card and
    // the button would stay interactable.
    SetCanClick(false);
    m_selected = true;
    // The machine puts the prize on the face before the turn begins.
    if (m_prizeMachine) m_prizeMachine->OnChildClicked(*this);
    Flip();
}
