#pragma once

#include <optional>

#include "engine/time/Routine.h"
#include "game/economy/rewards/Reward.h"

class RankIconWrapper;
class RewardsContainer;

/// Shows the player's final place, and hands over its reward at the press of the button.
class LeagueEndedSequence : public Component {
public:
    struct InputData {
        int playerPosition = 0;
        std::optional<Rewards::Reward> reward;
        int placesWithRewardCount = 0;
    };

    /// Of the league that has ended, with a reward that is drawn now.
    static InputData PrepareInputData();
    /// Completes when the button was pressed and all boxes are open. A second launch completes at once.
    Task<> Launch(InputData input);
    Routine OnButtonPressed();
    Rectangle& rectTransform() const { return object().MakeRect(); }

    static void Describe(auto& screen) {
        using Own = LeagueEndedSequence;
        screen("m_rewardsContainer", &Own::m_rewardsContainer);
        screen("m_placeIcon", &Own::m_placeIcon);
        screen.Needed("m_elements", &Own::m_elements);
        screen("m_lastRewardedPositionIcon", &Own::m_lastRewardedPositionIcon);
        screen("OnButtonPressed", &Own::OnButtonPressed);
    }

private:
    void Init(InputData input);
    Routine DisableElementsDeferred();

    Ref<RewardsContainer> m_rewardsContainer;
    Ref<RankIconWrapper> m_placeIcon;
    Ref<Object> m_elements;  // make way for the boxes
    Ref<RankIconWrapper> m_lastRewardedPositionIcon;
    std::optional<Rewards::Reward> m_reward;
    std::optional<TaskSource<>> m_task;
    bool m_buttonPressed = false;
};
