/*
 * Runs the leaderboard screen: it loads the table, plays what an ended league brings and reports
 * the showing to analytics. `Init` starts it; unless an ended league is already waiting, the table
 * is fetched and drawn first, and then the result loop runs. For an ended league the loop claims
 * the reward, shows the result and a move up or down if there was one, and fetches the new
 * standing. These steps share the loading token and the result container.
 */
#include "game/leagues/screens/leaderboard/CompetitiveVisualLeagueController.h"

#include "engine/device/DeviceFacts.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "game/configuration/Config.h"
#include "game/core/AndroidPerformanceTunerManager.h"
#include "game/core/ObjectUtilities.h"
#include "game/core/localization/Localization.h"
#include "game/core/scenes/ScenesManager.h"
#include "game/leagues/LeagueEvents.h"
#include "game/leagues/screens/leaderboard/LeaguesList.h"
#include "game/leagues/screens/leaderboard/PlayerPlates.h"
#include "game/network/requests/ClientMessages.h"
#include "game/services/analytics/AnalyticsController.h"
#include "game/ui/animation/FadeOut.h"
#include "game/ui/widgets/ResultBackgrounds.h"
#include "game/ui/widgets/ShowHideController.h"

static const Known<CompetitiveVisualLeagueController> known("CompetitiveVisualLeagueController");

using Leagues = CompetitiveLeagueController;

void CompetitiveVisualLeagueController::OnEnable() {
    Listen(this, &CompetitiveVisualLeagueController::OnLeagueExpired);
}

void CompetitiveVisualLeagueController::OnFirstRun() {
    Annotate(context::Leaderboard);
}

void CompetitiveVisualLeagueController::Annotate(context where) {
    AndroidPerformanceTunerManager::Annotate(k::Scenes::COMPETITIVE_LEADERBOARD, where);
}

void CompetitiveVisualLeagueController::Init(Mode mode) {
    m_mode = mode;
    UpdateMode();
    RunInitialization();
    SendAnalytics();
    InitDebug();
    if (m_scoreTab)
        m_scoreTab->text(Localization::GetText(LocalizationAlias::COMPETITIVE_LEAGUES_COLUMN_EARNINGS_RP));
}

void CompetitiveVisualLeagueController::UpdateMode() {
    for (Object* element : m_autoModeElements) element->active(m_mode == Mode::PartOfSequence);
    // Applied last, so an element in both lists follows the manual mode.
    for (Object* element : m_manualModeElements) element->active(m_mode == Mode::Manual);
}

Routine CompetitiveVisualLeagueController::RunInitialization() {
    // With an ended league waiting, the table is not fetched here, as the loop does that after the
    // claim.
    if (!Leagues::hasResultSequences()) {
        m_loadingToken = LoadingManager::ShowLoading(true);
        co_await Leagues::UpdateLeaderboardAsync();
        m_loadingToken = nullptr;
        UpdateVisual();
    }
    RunResultSequences();  // also for an end of which only this reply has told
}

void CompetitiveVisualLeagueController::UpdateVisual() {
    m_playerPlates->UpdateVisual(Leagues::leaguePlaces(), Leagues::currentLeague().get(),
                                 Leagues::previousPlayerPosition());
    m_leaguesList->UpdateVisual(Leagues::leagues());
    // Comes last, because the plates above still compare with the place that was shown before.
    Leagues::SetCurrentPlayerPositionShown();
}

void CompetitiveVisualLeagueController::Close() {
    enabled(false);
    Routine::StopAll(*this);  // or the interruption would look like an answer to them
    // The stopped routines no longer get to release the token, so that happens here.
    m_loadingToken = nullptr;
    ClientMessages::InterruptAsyncRequests();
    Get<ShowHideController>()->Close();
}

// The end of a league

Routine CompetitiveVisualLeagueController::RunResultSequences() {
    // The flag is raised before the first wait, so a second start during that wait ends at once.
    if (m_inSequence) co_return;
    m_inSequence = true;
    bool isClaimed = true;
    // The refresh at the end of a round may tell of another ended league, which gets a round of
    // its own. A refused claim ends the loop after one refresh, so it is not repeated endlessly.
    while (isClaimed && Leagues::hasResultSequences()) {
        // Must come before the claim, which works on the noted end.
        Leagues::NoteLeagueEnd();
        // Set in every round, because a demotion in the round before leaves the defeat background
        // behind.
        m_resultScreenBackground->SetBackground(m_resultScreenBackground->type(),
                                                ResultBackgrounds::Status::Won);
        m_resultScreenContainer->active(true);
        WaitForBackEnd(true);
        isClaimed = co_await Leagues::TakeRewardAsync();
        if (isClaimed) {
            // The loading cover has to go while the result screens wait for their buttons, and it
            // returns for the refresh.
            WaitForBackEnd(false);
            co_await ShowResults();
            WaitForBackEnd(true);
        }
        co_await Leagues::UpdateLeaderboardAsync();
        WaitForBackEnd(false);
        // Drawn before the container fades, so the table comes into view with the new standing.
        UpdateVisual();
        co_await FadeOut(m_resultScreenContainer);
    }
    m_inSequence = false;
}

// The loading token and the temporary back button come and go together, so the player has a button
// to press while an answer is awaited.
void CompetitiveVisualLeagueController::WaitForBackEnd(bool isWaiting) {
    m_loadingToken = isWaiting ? LoadingManager::ShowLoading(true) : nullptr;
    isWaiting ? ShowTemporaryBackButton() : HideTemporaryBackButton();
}

Routine CompetitiveVisualLeagueController::ShowResults() {
    auto move = LeaguePromotionDemotionSequence::PrepareInputData();  // the reward takes the note away
    co_await RunLeaguesEndedSequence(LeagueEndedSequence::PrepareInputData());
    // The end of the league is shown on the winning background even before a demotion; only the
    // screen after it gets the defeat one.
    if (move.isDemoted)
        m_resultScreenBackground->SetBackground(m_resultScreenBackground->type(),
                                                ResultBackgrounds::Status::Defeat);
    co_await RunLeaguesPromotionDemotionSequence(move);
}

void CompetitiveVisualLeagueController::SetFullScreen(Rectangle& element) {
    TransformExtentions::FillParent(element.object());
}

/// Shows a copy of the screen in place of the table, until its button is pressed.
template <class Screen>
static Routine Run(Component&, const Screen& original, typename Screen::InputData input, Canvas& table,
                   Object& parent) {
    table.enabled(false);
    // Working on a copy leaves the original as it was for the next league. The copy is destroyed
    // after its fade, and only then does the table return.
    Screen& screen = Copy(original, &parent);
    CompetitiveVisualLeagueController::SetFullScreen(screen.rectTransform());
    co_await screen.Launch(std::move(input));
    co_await FadeOut(&screen.object(), 0.8f);
    Destroy(&screen.object());
    table.enabled(true);
}

Routine CompetitiveVisualLeagueController::RunLeaguesEndedSequence(LeagueEndedSequence::InputData input) {
    // The screen is chosen before the input is moved on, since the choice reads `input.reward`.
    auto& original = input.reward ? *m_leagueEndedSequenceWithReward : *m_leagueEndedSequenceWithoutReward;
    co_await Run(*this, original, std::move(input), *m_leaguesContainer, *m_resultScreenContainer);
}

Routine CompetitiveVisualLeagueController::RunLeaguesPromotionDemotionSequence(
    LeaguePromotionDemotionSequence::InputData input) {
    // A player who stays in the league sees no second screen. If both flags were set, the
    // promotion would be shown.
    if (!input.isPromoted && !input.isDemoted) co_return;
    auto& original = input.isPromoted ? *m_leaguePromotionSequence : *m_leagueDemotionSequence;
    co_await Run(*this, original, std::move(input), *m_leaguesContainer, *m_resultScreenContainer);
}

// Analytics

static void LogEvent(const char* name, const ValueMap& parameters) {
    AnalyticsController::LogEvent(AnalyticsFlag::ServerEvent, name, parameters, ETrackingEndpoint::AMPLITUDE);
}

/// Tells of a promotion or a demotion, and gives the word for what has come of the league.
static const char* LogLeagueResult() {
    auto move = LeaguePromotionDemotionSequence::PrepareInputData();
    if (move.isDemoted) {
        // A demotion is logged with the league that has ended, a promotion with the league that
        // comes next.
        LogEvent("LEAGUE_DEMOTION_MADE", {{"value", Leagues::resultLeague()->analyticsId()}});
        return "demoted";
    }
    if (!move.isPromoted) return "stayed";
    if (auto next = Leagues::GetLeagueById(move.nextLeagueId))
        LogEvent("LEAGUE_PROMOTION_MADE", {{"value", next->analyticsId()}});
    return "promoted";
}

void CompetitiveVisualLeagueController::SendAnalytics() const {
    bool isOver = Leagues::leagueIsExpired();
    // A press of the button stays the reason even when the league is over; the result is filled in
    // all the same.
    const char* reason = m_mode == Mode::Manual ? "button_pressed"
                         : isOver               ? "tournament_finished"
                                                : "place_changed";
    // The helper logs a promotion or demotion itself, so that event goes out before the one for
    // the screen. While the league runs, the result is left empty.
    Value result = isOver ? Value(LogLeagueResult()) : Value();
    auto league = Leagues::currentLeague();
    // `gold_earned` carries the league score, and places are sent counted from 1, so position 0
    // becomes 1.
    LogEvent("LEADERBOARD_SCREEN_SHOWN", {{"type", "tournament"},
                                          {"reason", reason},
                                          {"result", result},
                                          {"gold_earned", Leagues::playerScore()},
                                          {"place", Leagues::playerPosition() + 1},
                                          {"league", league ? Value(league->name()) : Value()}});
}

// For developers

void CompetitiveVisualLeagueController::InitDebug() {
    // A layout without the dropdown is accepted, and then there is no list to fill.
    if (!m_leagueDebugDropdown) return;
    std::vector<std::string> ids;
    for (const auto& row : Config::competitiveLeagues()) ids.push_back(row.id);
    m_leagueDebugDropdown->options(std::move(ids));
}

Routine CompetitiveVisualLeagueController::ShowDebugPromo() {
    // Ends without showing anything outside debug builds or when there is no league id to choose.
    if (!DeviceFacts::Own().isDebugBuild || !m_leagueDebugDropdown ||
        m_leagueDebugDropdown->options().empty())
        co_return;
    auto input = LeaguePromotionDemotionSequence::PrepareInputData();
    // The real standing is only the base. Promotion is tested before demotion when the screen is
    // chosen, so a demotion in the input does not get in the way.
    input.isPromoted = true;
    input.nextLeagueId = m_leagueDebugDropdown->chosen();
    m_resultScreenContainer->active(true);
    co_await RunLeaguesPromotionDemotionSequence(input);
    m_resultScreenContainer->active(false);
}

Routine CompetitiveVisualLeagueController::ShowDebugLeagueEnded() {
    auto input = LeagueEndedSequence::PrepareInputData();
    // Without a reward the layout for that case is chosen, whatever the league has really brought.
    input.reward.reset();
    m_resultScreenContainer->active(true);
    co_await RunLeaguesEndedSequence(input);
    m_resultScreenContainer->active(false);
}
