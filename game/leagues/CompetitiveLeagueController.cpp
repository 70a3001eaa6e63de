/*
 * Tracks the player's standing in a league and carries the league's end through to its reward.
 * Both kinds of server record meet in `TakeStanding`, which notes an ended league before it takes
 * over the new data, then starts a watch for the next end. An end passes through saved steps:
 * `NoteLeagueEnd` records it, `TakeRewardAsync` claims it, and `PayLeagueEnd` applies the reward
 * and forgets it. Because these steps are in the player's progress, they can be resumed in a later
 * session.
 */
#include "game/leagues/CompetitiveLeagueController.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/objects/Known.h"
#include "game/configuration/Config.h"
#include "game/configuration/ConfigChanged.h"
#include "game/core/ApplicationEvents.h"
#include "game/core/scenes/ScenesManager.h"
#include "game/economy/rewards/RewardsManager.h"
#include "game/leagues/LeagueEvents.h"
#include "game/leagues/screens/leaderboard/CompetitiveVisualLeagueController.h"
#include "game/network/ServerEvents.h"
#include "game/network/ServerTime.h"
#include "game/network/connection/ServerAccessor.h"
#include "game/network/requests/ClientMessages.h"
#include "game/player/Player.h"
#include "protocol_meta.pb.h"

namespace CompetitiveLeaderboard {

static const Known<CompetitiveLeagueController> known("CompetitiveLeagueController");

static CompetitiveLeagueProgress& Saved() {
    return Player::progress().competitiveLeagueProgress;
}

static bool IsEndNoted() {
    // The league's id doubles as the mark that an end is noted, so the other fields about the end
    // count only while it is filled.
    return !Saved().endedLeagueId.empty();
}

static void ForgetEnd() {
    CompetitiveLeagueProgress& saved = Saved();
    // The two kept values are given by position, so they have to match the start of
    // `CompetitiveLeagueProgress`. Whatever else it holds goes back to its default.
    saved = {saved.lastShownLeagueId, saved.lastShownPlayerPosition};
}

void CompetitiveLeagueController::OnStart() {
    UpdateConfigCache({});
}

void CompetitiveLeagueController::OnEnable() {
    Listen(this, &CompetitiveLeagueController::UpdateConfigCache);
    Listen(this, &CompetitiveLeagueController::OnMyLeaderboardPosition);
    Listen(this, &CompetitiveLeagueController::OnLeagueLeaderboard);
    Listen(this, &CompetitiveLeagueController::OnProfileReset);
    Listen(this, &CompetitiveLeagueController::OnRestartSession);
    Listen(this, &CompetitiveLeagueController::OnProfile);
}

double CompetitiveLeagueController::timeUntilLeagueEnd() {
    return Instance() ? std::max(0.0, Instance()->m_leagueEndTime - ServerTime::GetSecondsTimestamp()) : 0;
}

float CompetitiveLeagueController::extraGachaRewardBonus() {
    return currentLeague() ? currentLeague()->extraGachaRewardBonus() : 0;
}

const std::vector<CompetitiveLeaguePlace>& CompetitiveLeagueController::leaguePlaces() {
    static const std::vector<CompetitiveLeaguePlace> none;
    return Instance() ? Instance()->m_orderedPlaces : none;
}

// The ladder

void CompetitiveLeagueController::UpdateConfigCache(const ConfigChanged&) {
    m_namedLeagues.clear();
    m_orderedLeagues.clear();
    m_orderedPlaces.clear();
    // The map and the ladder share one object for a row. `CompetitiveLeague::isActive` compares
    // addresses, so a copy would not count as the player's league.
    for (const auto& row : Config::competitiveLeagues())
        m_namedLeagues[row.id] = m_orderedLeagues.emplace_back(std::make_shared<CompetitiveLeague>(row));
}

const std::vector<CompetitiveLeagueController::League>& CompetitiveLeagueController::leagues() {
    static const std::vector<League> none;
    return Instance() ? Instance()->m_orderedLeagues : none;
}

CompetitiveLeagueController::League CompetitiveLeagueController::GetLeagueById(const std::string& id) {
    if (!Instance()) return nullptr;
    const auto& named = Instance()->m_namedLeagues;
    // An unknown id falls back to "bronze_1"; the result is null if the ladder lacks that too.
    auto found = named.find(named.contains(id) ? id : "bronze_1");
    return found == named.end() ? nullptr : found->second;
}

int CompetitiveLeagueController::GetLeagueIndex(const std::string& id) {
    auto found = std::ranges::find(leagues(), id, &CompetitiveLeague::id);
    return found == leagues().end() ? -1 : static_cast<int>(found - leagues().begin());
}

std::string CompetitiveLeagueController::GetNeighbour(const std::string& id, int step) {
    if (leagues().empty()) return "";
    // The ends of the ladder are their own neighbours: of five leagues, index 4 with a step of 1
    // stays at 4. An unknown id has index -1, so a step of 1 leads to the first league.
    int index = std::clamp(GetLeagueIndex(id) + step, 0, static_cast<int>(leagues().size()) - 1);
    return leagues()[static_cast<size_t>(index)]->id();
}

// What the player has seen

CompetitiveLeagueController::League CompetitiveLeagueController::lastCachedLeague() {
    return GetLeagueById(Saved().lastShownLeagueId);
}

int CompetitiveLeagueController::lastCachedPlayerPosition() {
    return Saved().lastShownPlayerPosition;
}

void CompetitiveLeagueController::SetCurrentPlayerPositionShown() {
    Saved().lastShownLeagueId = currentLeague() ? currentLeague()->id() : "";
    Saved().lastShownPlayerPosition = playerPosition();
    Player::Save();
}

void CompetitiveLeagueController::InitFirstLeaguePlayerPosition() {
    // The very first standing counts as seen, so no move is shown for a player who has no earlier
    // place.
    if (currentLeague() && Saved().lastShownLeagueId.empty()) SetCurrentPlayerPositionShown();
}

bool CompetitiveLeagueController::shownPlayerPositionChanged() {
    // Places in different leagues cannot be compared, so after a change of league this is false
    // and `previousPlayerPosition` gives the present place.
    return currentLeague() && Saved().lastShownLeagueId == currentLeague()->id() &&
           Saved().lastShownPlayerPosition != playerPosition();
}

int CompetitiveLeagueController::previousPlayerPosition() {
    return shownPlayerPositionChanged() ? Saved().lastShownPlayerPosition : playerPosition();
}

void CompetitiveLeagueController::EnableAutomaticSequenceDisplay() {
    if (Instance()) Instance()->m_automaticSequenceDisplayEnabled = true;
}

void CompetitiveLeagueController::DisableAutomaticSequenceDisplay() {
    if (Instance()) Instance()->m_automaticSequenceDisplayEnabled = false;
}

bool CompetitiveLeagueController::automaticSequenceDisplayEnabled() {
    return Instance() && Instance()->m_automaticSequenceDisplayEnabled;
}

Task<> CompetitiveLeagueController::OpenLeaderboard(
    LeaderboardMode mode, std::function<void(CompetitiveVisualLeagueController*)> onOpen,
    std::function<void()> onClose) {
    // The mode and both callbacks are taken by value, since they are used after this coroutine may
    // have been suspended. `onClose` runs when the visit is over.
    co_await ScenesManager::Visit<CompetitiveVisualLeagueController>(
        k::Scenes::COMPETITIVE_LEADERBOARD,
        [mode, onOpen = std::move(onOpen)](CompetitiveVisualLeagueController* screen) {
            if (!screen) return;
            screen->Init(mode);
            if (onOpen) onOpen(screen);
        },
        true, ScenesManager::ActionWithBackgroundCanvases::DisableCanvas);
    if (onClose) onClose();
}

// The end of a league

bool CompetitiveLeagueController::hasResultSequences() {
    // A noted end counts even when the next league is already running. An expired one that is not
    // noted counts until its claim has marked it as spent.
    return currentLeague() && (IsEndNoted() || (leagueIsExpired() && !Instance()->m_isEndSpent));
}

CompetitiveLeagueController::League CompetitiveLeagueController::resultLeague() {
    // The noted league goes first, because the current one may already be its successor.
    return currentLeague() && IsEndNoted() ? GetLeagueById(Saved().endedLeagueId) : currentLeague();
}

int CompetitiveLeagueController::resultPosition() {
    return currentLeague() && IsEndNoted() ? Saved().endedPlayerPosition : playerPosition();
}

void CompetitiveLeagueController::NoteLeagueEnd() {
    // An end that is already noted is not overwritten, so it keeps its data until it is paid or
    // found to be false.
    if (!hasResultSequences() || IsEndNoted()) return;
    ForgetEnd();
    Saved().endedLeagueId = currentLeague()->id();
    Saved().endNotedScore = Instance()->m_reportedScores;
    Saved().endNotedTime = Instance()->m_leagueEndTime;
    Saved().endedPlayerPosition = playerPosition();
    Player::Save(true);
}

/// Whether the back end has done it. It has not when the wait was interrupted, though `onDone` may follow.
static Task<bool> Ask(void (*request)(ClientMessages::Callback), std::function<void()> onDone = [] {}) {
    // The flag is shared with the answer's callback, which may run after this coroutine has ended.
    auto isDone = std::make_shared<bool>(false);
    co_await ClientMessages::RequestAsync([=](ClientMessages::Callback answered) {
        request([=](const Server::Response* response) {
            *isDone = response && !response->has_error();
            if (*isDone)
                onDone();
            else
                Log::In("network").Error("the league's reward was refused, it is claimed again later");
            answered(response);
        });
    });
    co_return *isDone;
}

Task<bool> CompetitiveLeagueController::TakeRewardAsync() {
    // True means that the claim is settled and `PayLeagueEnd` may follow; without a noted end
    // there is nothing to claim.
    if (!IsEndNoted() || Saved().isEndClaimed) co_return IsEndNoted();
    // The standing is refreshed before the claim. During the wait the controller or the noted end
    // may have gone, so both are tested again.
    if (!co_await RequestLeagueAndPlaceAsync() || !Instance() || !IsEndNoted()) co_return false;
    if (Saved().isEndClaimed) co_return true;
    if (!isNotedEndReported()) {
        // The back end has gone on: by itself, or by a claim whose answer was lost.
        MarkEndClaimed();
        co_return true;
    }
    // Rivals may have passed the player since the end was noted; the back end moves by the final place.
    Saved().endedPlayerPosition = playerPosition();
    // A score of 0 or more also tells `isNotedEndFalse` that a claim was sent. It is saved before
    // the request, so that this is known even if the answer never arrives.
    Saved().endedPlayerScore = playerScore();
    Player::Save(true);
    co_return co_await Ask(ClientMessages::ClaimCompetitiveLeagueReward, [claimed = Saved()] {
        const CompetitiveLeagueProgress& noted = Saved();
        // A late answer is dropped if another end, or another final score, has been noted since
        // the claim was sent.
        if (!Instance() || noted.endedLeagueId != claimed.endedLeagueId ||
            noted.endedPlayerScore != claimed.endedPlayerScore)
            return;
        // While the standing held here is still that of the claimed end, it has to be marked as
        // spent. Otherwise `hasResultSequences` would let the same end be noted again once
        // `PayLeagueEnd` has forgotten it.
        Instance()->m_isEndSpent = isNotedEndReported();
        MarkEndClaimed();
    });
}

bool CompetitiveLeagueController::isNotedEndReported() {
    const CompetitiveLeagueProgress& noted = Saved();
    // Tells whether the latest standing is still that of the noted end. The same league id is not
    // enough, as the player may stay in a league for another round: that round is not expired, or
    // its score differs from the one that was claimed. A negative score means that no claim was
    // sent, so any score fits.
    return currentLeague() && leagueIsExpired() && currentLeague()->id() == noted.endedLeagueId &&
           (noted.endedPlayerScore < 0 || noted.endedPlayerScore == playerScore());
}

bool CompetitiveLeagueController::isNotedEndFalse() {
    // The end is computed anew from the time left in each record, so it may shift a little. If an
    // end was noted at second 1000 with 50 points, a running league with 50 points that ends at
    // 1040 is the same round and the note was wrong; one that ends at 5000 is the next round.
    constexpr double jitter = 60;
    const CompetitiveLeagueProgress& noted = Saved();
    const bool isClaimSent = noted.isEndClaimed || noted.endedPlayerScore >= 0;
    // The next round of the same league ends later.
    return IsEndNoted() && !isClaimSent && currentLeague() && !leagueIsExpired() &&
           currentLeague()->id() == noted.endedLeagueId &&
           Instance()->m_reportedScores >= noted.endNotedScore &&
           Instance()->m_leagueEndTime <= noted.endNotedTime + jitter;
}

void CompetitiveLeagueController::MarkEndClaimed() {
    Saved().isEndClaimed = true;
    Player::Save(true);
}

void CompetitiveLeagueController::PayLeagueEnd(const Rewards::Reward* reward) {
    if (!IsEndNoted() || !Saved().isEndClaimed) return;
    // Forgetting comes before paying, so a second call finds no noted end and pays nothing.
    // Without a reward the end is still closed.
    ForgetEnd();
    if (reward) RewardsManager::ApplyReward(*reward, "tournament");
    Player::Save(true);
}

// The back end

void CompetitiveLeagueController::RequestLeagueAndPlace() {
    ClientMessages::GetMyCompetitiveLeaguePosition();
}

void CompetitiveLeagueController::UpdateLeaderboard() {
    ClientMessages::GetCompetitiveLeagueLeaderboard();
}

Task<bool> CompetitiveLeagueController::RequestLeagueAndPlaceAsync() {
    return Ask(ClientMessages::GetMyCompetitiveLeaguePosition);
}

Task<> CompetitiveLeagueController::UpdateLeaderboardAsync() {
    return ClientMessages::RequestAsync(ClientMessages::GetCompetitiveLeagueLeaderboard);
}

void CompetitiveLeagueController::UpdatePlayerData(int place, int score) {
    m_playerPosition = place;
    m_playerScores = score;
}

void CompetitiveLeagueController::OnProfileReset(const ProfileReset&) {
    ForgetLeague();
    RequestLeagueAndPlace();
}

void CompetitiveLeagueController::ForgetLeague() {
    m_currentLeague = nullptr;
    // The watch belongs to the league that is dropped here; left running, it would still announce
    // that league's end.
    m_deferredBaseInfoRequest.Stop();
}

void CompetitiveLeagueController::OnMyLeaderboardPosition(const Server::OnMyLeaderboardPosition& record) {
    TakeStanding(record.position, record.score, record.timeUntilEnd, record.leagueId);
}

void CompetitiveLeagueController::OnLeagueLeaderboard(const Server::OnLeagueLeaderboard& record) {
    // Other kinds of leaderboard must not replace the player's league data.
    if (record.type != Leaderboards::LeaderboardType::Competitive) return;
    m_orderedPlaces.clear();
    for (const auto& row : record.positions) {
        auto position = static_cast<int64_t>(row.position);
        // Records count positions from 1 and the game counts from 0, so position 1 becomes place
        // 0. The player's own row is found by its position.
        m_orderedPlaces.push_back({static_cast<int>(position - 1), row.name,
                                   position == static_cast<int64_t>(record.myPosition),
                                   static_cast<int>(row.score), row.isVip});
    }
    TakeStanding(record.myPosition, record.myLeaguePoints, record.timeUntilEnd, record.leagueId);
}

void CompetitiveLeagueController::TakeStanding(int64_t position, int64_t score, uint64_t millisecondsLeft,
                                               const std::string& leagueId) {
    NoteLeagueEnd();  // this may be the first word of the next league
    // From here on the old standing is overwritten, so the end has to be noted above, while place,
    // score, league and end time still belong together.
    UpdatePlayerData(static_cast<int>(position - 1), static_cast<int>(score));
    m_reportedScores = m_playerScores;
    m_currentLeague = GetLeagueById(leagueId);
    if (!m_currentLeague)
        Log::In("configs").Error("there is neither a league '{0}' nor 'bronze_1'", leagueId);
    InitFirstLeaguePlayerPosition();
    // Time left becomes a point in server time: 1500 milliseconds left put the end 1.5 seconds
    // from now.
    m_leagueEndTime = static_cast<double>(millisecondsLeft) / 1000 + ServerTime::GetSecondsTimestamp();
    m_isEndSpent = false;
    // This compares the note with the new league, score and end time, so it has to follow their
    // assignment.
    if (isNotedEndFalse()) {
        ForgetEnd();
        Player::Save();
    }
    m_deferredBaseInfoRequest.Stop();
    // An expired league gets no watch, which would end almost at once and send one request after
    // another. The old watch is stopped first, so two never run side by side.
    if (m_currentLeague && !leagueIsExpired()) m_deferredBaseInfoRequest = WaitAndRequestBaseInfo();
    // Raised last, so that listeners find the whole standing updated.
    EventManager::Raise(OnLeagueDataChanged());
}

/// Watches the end and not a span of time, since the device may sleep meanwhile.
Routine CompetitiveLeagueController::WaitAndRequestBaseInfo() {
    co_await Until([this] { return ServerTime::GetSecondsTimestamp() >= m_leagueEndTime + 0.5; });
    // The end is noted before the event, so listeners can already read the result, and before the
    // request, whose answer may bring the next league.
    NoteLeagueEnd();
    EventManager::Raise(OnLeagueExpired());
    RequestLeagueAndPlace();
}

}  // namespace CompetitiveLeaderboard
