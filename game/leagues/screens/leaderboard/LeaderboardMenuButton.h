#pragma once

#include <string>

#include "engine/objects/Component.h"
#include "game/leagues/CompetitiveLeagueController.h"

class Button;
class Label;
class LeagueColorScheme;
class LeagueIconCustomizer;
class RankIconWrapper;
class TwoSidedCustomButton;
namespace CompetitiveLeaderboard {
struct OnLeagueDataChanged;
}

/// The main menu's way to the leaderboard, with league, place and the time that is left. Until the back end
/// has answered it shows what was seen last, and can't be pressed.
class LeaderboardMenuButton : public Component {
public:
    void Init();
    void UpdateVisual(const std::string& schemeId);
    void ForceUpdateVisual() { UpdateVisual(m_schemeId); }
    void OnButtonClick();

    void OnEnable() override;
    void OnFirstRun() override;

    static void Describe(auto& button) {
        using Own = LeaderboardMenuButton;
        button.Needed("m_button", &Own::m_button);
        button.Needed("m_twoSidedCustomButton", &Own::m_twoSidedCustomButton);
        button.Needed("m_colorScheme", &Own::m_colorScheme);
        button.Needed("m_leagueIcon", &Own::m_leagueIcon);
        button("m_leagueIndex", &Own::m_leagueIndex);
        button.Needed("m_leagueName", &Own::m_leagueName);
        button.Needed("m_leaguePlaceIcon", &Own::m_leaguePlaceIcon);
        button.Needed("m_leagueExpired", &Own::m_leagueExpired);
        button("OnButtonClick", &Own::OnButtonClick);
    }

private:
    void UpdateDuration(const CompetitiveLeagueController::League& league);
    void OnLeagueDataChanged(const CompetitiveLeaderboard::OnLeagueDataChanged&) { Init(); }

    Ref<Button> m_button;
    Ref<TwoSidedCustomButton> m_twoSidedCustomButton;
    Ref<LeagueColorScheme> m_colorScheme;
    Ref<LeagueIconCustomizer> m_leagueIcon;
    Ref<Label> m_leagueIndex;  // on the emblem
    Ref<Label> m_leagueName;
    Ref<RankIconWrapper> m_leaguePlaceIcon;
    Ref<Label> m_leagueExpired;

    std::string m_schemeId;
    bool m_isCachedLeague = true;  // the back end has not named one yet
    bool m_hasDrawn = false;
};
