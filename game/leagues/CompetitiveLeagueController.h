#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>

#include "game/core/Service.h"

struct ConfigChanged;
namespace Server {
struct OnMyLeaderboardPosition;
}

namespace CompetitiveLeaderboard {

class CompetitiveLeague;

/// What the back end last said of the player's league.
class CompetitiveLeagueController : public Service<CompetitiveLeagueController> {
public:
    using League = std::shared_ptr<const CompetitiveLeague>;

    /// None until the back end has named one.
    static League currentLeague() { return Instance() ? Instance()->m_currentLeague : nullptr; }
    static int playerScore() { return Instance() ? Instance()->m_playerScores : 0; }
    /// Seconds; 0 without a league.
    static double timeUntilLeagueEnd();
    static bool leagueIsExpired() { return timeUntilLeagueEnd() <= 0; }
    /// The lowest league for an unknown id.
    static League GetLeagueById(const std::string& id);

    /// The table may open by itself once the fight is over.
    static void EnableAutomaticSequenceDisplay();
    static bool automaticSequenceDisplayEnabled();

    void UpdateConfigCache(const ConfigChanged& record);
    void OnMyLeaderboardPosition(const Server::OnMyLeaderboardPosition& record);

    void OnEnable() override;

private:
    void OnStart() override;
    void UpdateLeagueTimer(uint64_t millisecondsLeft, const std::string& leagueId);

    std::map<std::string, League> m_namedLeagues;
    League m_currentLeague;
    int m_playerScores = 0;
    double m_leagueEndTime = 0;  // seconds on the back end's clock
    bool m_automaticSequenceDisplayEnabled = false;
};

}  // namespace CompetitiveLeaderboard

using CompetitiveLeaderboard::CompetitiveLeagueController;
