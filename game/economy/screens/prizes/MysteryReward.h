#pragma once

#include "engine/objects/Component.h"
#include "engine/time/Routine.h"
#include "game/economy/rewards/Reward.h"

class Animator;
class Button;
class PrizeMachine;
class RewardsVisualStorage;

/// One card of the prize machine.
class MysteryReward : public Component {
public:
    /// Without a reward its face is blank.
    void Init(const std::optional<Rewards::Reward>& reward, bool shouldFlipBack);
    void InitReward(const std::optional<Rewards::Reward>& reward);
    void Flip();
    void FlipBack();
    /// A card that was picked stays as it is.
    void SetCanClick(bool value);
    void EnableShakeAnim(bool value);
    void OnClicked();
    /// Called by the clip that turns it face up.
    void OnFlipped();

    static void Describe(auto& card) {
        card("m_prizeMachine", &MysteryReward::m_prizeMachine);
        card("m_rewardSpace", &MysteryReward::m_rewardSpace);
        card("m_rewardsVisualStorage", &MysteryReward::m_rewardsVisualStorage);
        card("m_button", &MysteryReward::m_button);
        card("m_animator", &MysteryReward::m_animator);
        card("m_maxDelay", &MysteryReward::m_maxDelay);
        card("OnClicked", &MysteryReward::OnClicked);
        card.Awaited("OnFlipped", &MysteryReward::OnFlipped);
    }

private:
    Routine ShakeLater();

    Ref<PrizeMachine> m_prizeMachine;
    Ref<Object> m_rewardSpace;
    Ref<RewardsVisualStorage> m_rewardsVisualStorage;
    Ref<Button> m_button;
    Ref<Animator> m_animator;
    float m_maxDelay = 0.4f;  // before it begins to shake
    bool m_shouldFlipBack = false;
    bool m_canClick = false;
    bool m_selected = false;
};
