#pragma once

#include <string>

#include "engine/objects/Component.h"
#include "engine/time/Routine.h"

class StringsObject;
namespace Server {
struct OnLeagueOpponent;
}

/// Searches for an opponent while its object is on, and opens the fight once there is one.
class MatchmakingScreenLogic : public Component {
public:
    // Seconds left
    float timeout = 0;
    float backButtonTimeout = 0;

    /// Back to the rooms, unless the fight is opening.
    Routine OnBackPressed();
    void OnLeagueOpponent(const Server::OnLeagueOpponent& opponent);
    /// Never the player's own; "" when there is no other.
    std::string GetRandomNickname() const;

    void OnEnable() override;
    void OnFrame() override;

    static void Describe(auto& screen) {
        screen.Needed("m_backButton", &MatchmakingScreenLogic::m_backButton);
        screen("m_nicknames", &MatchmakingScreenLogic::m_nicknames);
        screen("OnBackPressed", &MatchmakingScreenLogic::OnBackPressed);
    }

private:
    void Finish();

    Ref<Object> m_backButton;
    Ref<StringsObject> m_nicknames;
    bool m_triggered = false;
    std::string m_opponentName;
};
