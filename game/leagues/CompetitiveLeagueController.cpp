#include "game/leagues/CompetitiveLeagueController.h"

#include <algorithm>

#include "engine/objects/Known.h"
#include "game/configuration/Config.h"
#include "game/configuration/ConfigChanged.h"
#include "game/leagues/CompetitiveLeague.h"
#include "game/network/ServerEvents.h"
#include "game/network/ServerTime.h"

namespace CompetitiveLeaderboard {

static const Known<CompetitiveLeagueController> known("CompetitiveLeagueController");

void CompetitiveLeagueController::OnStart() {
    UpdateConfigCache({});
}

void CompetitiveLeagueController::OnEnable() {
    Listen(this, &CompetitiveLeagueController::UpdateConfigCache);
    Listen(this, &CompetitiveLeagueController::OnMyLeaderboardPosition);
}

void CompetitiveLeagueController::UpdateConfigCache(const ConfigChanged&) {
    m_namedLeagues.clear();
    for (const auto& row : Config::competitiveLeagues())
        m_namedLeagues[row.id] = std::make_shared<CompetitiveLeague>(row);
}

CompetitiveLeagueController::League CompetitiveLeagueController::GetLeagueById(const std::string& id) {
    if (!Instance()) return nullptr;
    const auto& leagues = Instance()->m_namedLeagues;
    auto found = leagues.find(leagues.contains(id) ? id : "bronze_1");
    return found == leagues.end() ? nullptr : found->second;
}

void CompetitiveLeagueController::OnMyLeaderboardPosition(const Server::OnMyLeaderboardPosition& record) {
    m_playerScores = static_cast<int>(record.score);
    UpdateLeagueTimer(record.timeUntilEnd, record.leagueId);
}

void CompetitiveLeagueController::UpdateLeagueTimer(uint64_t millisecondsLeft, const std::string& leagueId) {
    m_currentLeague = GetLeagueById(leagueId);
    m_leagueEndTime = static_cast<double>(millisecondsLeft) / 1000 + ServerTime::GetSecondsTimestamp();
}

double CompetitiveLeagueController::timeUntilLeagueEnd() {
    return Instance() ? std::max(0.0, Instance()->m_leagueEndTime - ServerTime::GetSecondsTimestamp()) : 0;
}

void CompetitiveLeagueController::EnableAutomaticSequenceDisplay() {
    if (Instance()) Instance()->m_automaticSequenceDisplayEnabled = true;
}

bool CompetitiveLeagueController::automaticSequenceDisplayEnabled() {
    return Instance() && Instance()->m_automaticSequenceDisplayEnabled;
}

}  // namespace CompetitiveLeaderboard
