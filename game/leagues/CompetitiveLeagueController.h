#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/time/Routine.h"
#include "game/core/Service.h"
#include "game/leagues/CompetitiveLeague.h"

class CompetitiveVisualLeagueController;
struct ConfigChanged;
struct ProfileReset;
namespace GameEvents {
struct RestartSession;
}
namespace Rewards {
class Reward;
}
namespace Server {
struct OnLeagueLeaderboard;
struct OnMyLeaderboardPosition;
struct OnProfile;
}  // namespace Server

/// Who opened the leaderboard: the player, or the game on the way to somewhere else.
enum class LeaderboardMode { Manual = 0, PartOfSequence = 1 };

namespace CompetitiveLeaderboard {

/// What the back end last said of the player's league. Places count from 0. Without a controller there is no
/// league.
class CompetitiveLeagueController : public Service<CompetitiveLeagueController> {
public:
    using League = std::shared_ptr<const CompetitiveLeague>;

    /// None until the back end has named one.
    static League currentLeague() { return Instance() ? Instance()->m_currentLeague : nullptr; }
    static int playerPosition() { return Instance() ? Instance()->m_playerPosition : 0; }
    static int playerScore() { return Instance() ? Instance()->m_playerScores : 0; }
    /// Seconds; 0 without a league.
    static double timeUntilLeagueEnd();
    static bool leagueIsExpired() { return timeUntilLeagueEnd() <= 0; }
    static float extraGachaRewardBonus();
    /// The rows of the last leaderboard.
    static const std::vector<CompetitiveLeaguePlace>& leaguePlaces();

    // The ladder, from the lowest league up
    static const std::vector<League>& leagues();
    /// "bronze_1" for an unknown id, none when even that is missing.
    static League GetLeagueById(const std::string& id);
    /// -1 for an unknown id.
    static int GetLeagueIndex(const std::string& id);
    /// The ends of the ladder lead to themselves. "" without leagues.
    static std::string GetNextLeagueFor(const std::string& id) { return GetNeighbour(id, 1); }
    static std::string GetPreviousLeagueFor(const std::string& id) { return GetNeighbour(id, -1); }

    // What the player has seen
    static League lastCachedLeague();
    static int lastCachedPlayerPosition();
    static void SetCurrentPlayerPositionShown();
    static void InitFirstLeaguePlayerPosition();
    static bool shownPlayerPositionChanged();
    static int previousPlayerPosition();

    /// The leaderboard may open by itself, once, when there is something new.
    static void EnableAutomaticSequenceDisplay();
    static void DisableAutomaticSequenceDisplay();
    static bool automaticSequenceDisplayEnabled();

    /// Completes when the screen has closed.
    static Task<> OpenLeaderboard(LeaderboardMode mode,
                                  std::function<void(CompetitiveVisualLeagueController*)> onOpen = nullptr,
                                  std::function<void()> onClose = nullptr);

    // The end of a league is noted, claimed and paid, in this order. The saved note carries it over a kill.
    /// A league has ended and the player has not had what comes of it.
    static bool hasResultSequences();
    /// League and place of the noted end, else the current ones.
    static League resultLeague();
    static int resultPosition();
    /// Leaves a note that is there alone.
    static void NoteLeagueEnd();
    /// Claims the noted end unless that was done. False when it was refused or the wait interrupted; an
    /// answer that comes later still counts.
    static Task<bool> TakeRewardAsync();
    /// Grants the reward, which may be none, and forgets the claimed end in one save.
    static void PayLeagueEnd(const Rewards::Reward* reward);

    // Asking the back end. The tasks also end at `ClientMessages::InterruptAsyncRequests`.
    void RequestLeagueAndPlace();
    static void UpdateLeaderboard();
    /// False when that was refused or the wait interrupted.
    static Task<bool> RequestLeagueAndPlaceAsync();
    static Task<> UpdateLeaderboardAsync();
    /// What the game knows before the back end says so. Raises nothing.
    void UpdatePlayerData(int place, int score);

    void UpdateConfigCache(const ConfigChanged& record);
    void OnProfile(const Server::OnProfile&) { RequestLeagueAndPlace(); }
    void OnProfileReset(const ProfileReset&);
    void OnRestartSession(const GameEvents::RestartSession&) { ForgetLeague(); }
    void OnMyLeaderboardPosition(const Server::OnMyLeaderboardPosition& record);
    void OnLeagueLeaderboard(const Server::OnLeagueLeaderboard& record);

    void OnEnable() override;

private:
    void OnStart() override;
    static std::string GetNeighbour(const std::string& id, int step);
    /// Whether the back end still waits for the claim of the noted end.
    static bool isNotedEndReported();
    /// Whether the league that is said to have ended is running: a clock was ahead when that was noted.
    static bool isNotedEndFalse();
    static void MarkEndClaimed();
    /// When another player begins: its end is none of theirs.
    void ForgetLeague();
    void TakeStanding(int64_t position, int64_t score, uint64_t millisecondsLeft,
                      const std::string& leagueId);
    Routine WaitAndRequestBaseInfo();

    std::map<std::string, League> m_namedLeagues;
    std::vector<League> m_orderedLeagues;
    std::vector<CompetitiveLeaguePlace> m_orderedPlaces;
    League m_currentLeague;
    int m_playerPosition = 0;
    int m_playerScores = 0;
    int m_reportedScores = 0;    // without what only the game knows
    double m_leagueEndTime = 0;  // seconds on the back end's clock
    bool m_isEndSpent = false;   // it was claimed: only a newer reply can tell of another
    Routine m_deferredBaseInfoRequest;
    bool m_automaticSequenceDisplayEnabled = false;
};

}  // namespace CompetitiveLeaderboard

using CompetitiveLeaderboard::CompetitiveLeagueController;
