#pragma once

#include <optional>
#include <string>

#include "engine/objects/Component.h"
#include "engine/time/Task.h"

class Label;
class LeagueIconWithNameCustomizer;

/// Shows the league into which the player moves.
class LeaguePromotionDemotionSequence : public Component {
public:
    struct InputData {
        bool isPromoted = false;
        bool isDemoted = false;
        std::string nextLeagueId;          // "" for a player who stays
        int firstNotDemotionPosition = 0;  // the last safe place
    };

    /// Of the league that has ended.
    static InputData PrepareInputData();
    /// Completes when the button was pressed. A second launch completes at once.
    Task<> Launch(const InputData& input);
    void OnButtonPressed();
    Rectangle& rectTransform() const { return object().MakeRect(); }

    static void Describe(auto& screen) {
        using Own = LeaguePromotionDemotionSequence;
        screen("m_leagueIcon", &Own::m_leagueIcon);
        screen("m_boxesInfo", &Own::m_boxesInfo);
        screen("m_boxesText", &Own::m_boxesText);
        screen("m_bonusLayoutGroup", &Own::m_bonusLayoutGroup);
        screen("OnButtonPressed", &Own::OnButtonPressed);
    }

private:
    void Init(const InputData& input);

    Ref<LeagueIconWithNameCustomizer> m_leagueIcon;
    Ref<Object> m_boxesInfo;
    Ref<Label> m_boxesText;
    Ref<Object> m_bonusLayoutGroup;
    std::optional<TaskSource<>> m_task;
};
