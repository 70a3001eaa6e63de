/*
 * Declares the component that joins the league list and the player plates with the result screens
 * of a league that has ended. What those screens show travels as the InputData of
 * LeagueEndedSequence and LeaguePromotionDemotionSequence, and each kind has its own routine here
 * to take it. An OnLeagueExpired event starts the result routines as well, so they don't depend on
 * the leaderboard being opened anew. Describe lists the fields and methods that are bound by name.
 */
#pragma once

#include <memory>
#include <vector>

#include "game/core/scenes/LoadingManager.h"
#include "game/leagues/CompetitiveLeagueController.h"
#include "game/leagues/screens/leaderboard/LeagueEndedSequence.h"
#include "game/leagues/screens/leaderboard/LeaguePromotionDemotionSequence.h"

class Canvas;
class Dropdown;
class Label;
class LeaguesList;
class PlayerPlates;
class Rectangle;
class ResultBackgrounds;
enum class context;
namespace CompetitiveLeaderboard {
struct OnLeagueExpired;
}

/// The leaderboard: the ladder and the rows of the player's league, and before them all that comes of a
/// league that has ended.
class CompetitiveVisualLeagueController : public Component {
public:
    using Mode = LeaderboardMode;

    void Init(Mode mode);
    /// Whatever the screen was waiting for, it goes no further.
    void Close();
    // Uses the button without a null check, which holds because Describe registers it as Needed.
    void ShowTemporaryBackButton() { m_temporaryLoadingBackButton->active(true); }
    void HideTemporaryBackButton() { m_temporaryLoadingBackButton->active(false); }
    // Static, so it works on the given element alone; rectTransform() of the sequences yields a
    // Rectangle that fits.
    static void SetFullScreen(Rectangle& element);
    /// Tells the frame-time telemetry which part of this screen is seen.
    static void Annotate(context where);

    // For developers; nothing is claimed or granted
    Routine ShowDebugPromo();
    Routine ShowDebugLeagueEnded();

    void OnEnable() override;
    void OnFirstRun() override;

    static void Describe(auto& screen) {
        using Own = CompetitiveVisualLeagueController;
        screen.Needed("m_leaguesContainer", &Own::m_leaguesContainer);
        screen.Needed("m_leaguesList", &Own::m_leaguesList);
        screen.Needed("m_playerPlates", &Own::m_playerPlates);
        screen("m_autoModeElements", &Own::m_autoModeElements);
        screen("m_manualModeElements", &Own::m_manualModeElements);
        screen.Needed("m_resultScreenContainer", &Own::m_resultScreenContainer);
        screen.Needed("m_resultScreenBackground", &Own::m_resultScreenBackground);
        screen.Needed("m_leagueEndedSequenceWithReward", &Own::m_leagueEndedSequenceWithReward);
        screen.Needed("m_leagueEndedSequenceWithoutReward", &Own::m_leagueEndedSequenceWithoutReward);
        screen.Needed("m_leaguePromotionSequence", &Own::m_leaguePromotionSequence);
        screen.Needed("m_leagueDemotionSequence", &Own::m_leagueDemotionSequence);
        screen.Needed("m_temporaryLoadingBackButton", &Own::m_temporaryLoadingBackButton);
        // Registered without Needed, like the mode elements above, so test it for null before use.
        screen("m_scoreTab", &Own::m_scoreTab);
        screen("m_leagueDebugDropdown", &Own::m_leagueDebugDropdown);
        // Methods are registered by name too, so they can be reached without a C++ call that a
        // search would find.
        screen("Close", &Own::Close);
        screen("ShowDebugPromo", &Own::ShowDebugPromo);
        screen("ShowDebugLeagueEnded", &Own::ShowDebugLeagueEnded);
    }

private:
    void UpdateMode();
    void SendAnalytics() const;
    void InitDebug();
    Routine RunInitialization();
    void UpdateVisual();

    // The returned Routine is not awaited, so the handler doesn't wait for the player to get
    // through the sequences.
    void OnLeagueExpired(const CompetitiveLeaderboard::OnLeagueExpired&) { RunResultSequences(); }
    Routine RunResultSequences();
    Routine ShowResults();
    // The input comes by value because a coroutine keeps its own copy across suspensions, while a
    // reference could outlive the caller's object.
    Routine RunLeaguesEndedSequence(LeagueEndedSequence::InputData input);
    Routine RunLeaguesPromotionDemotionSequence(LeaguePromotionDemotionSequence::InputData input);
    /// The sign of loading, and a way out for when the back end stays silent.
    void WaitForBackEnd(bool isWaiting);

    Ref<Canvas> m_leaguesContainer;
    Ref<LeaguesList> m_leaguesList;
    Ref<PlayerPlates> m_playerPlates;
    std::vector<Ref<Object>> m_autoModeElements;
    std::vector<Ref<Object>> m_manualModeElements;
    Ref<Object> m_resultScreenContainer;
    Ref<ResultBackgrounds> m_resultScreenBackground;
    // One class serves both variants: its reward container and icons are optional and tested
    // before use, so a layout may leave them out.
    Ref<LeagueEndedSequence> m_leagueEndedSequenceWithReward;
    Ref<LeagueEndedSequence> m_leagueEndedSequenceWithoutReward;
    Ref<LeaguePromotionDemotionSequence> m_leaguePromotionSequence;
    Ref<LeaguePromotionDemotionSequence> m_leagueDemotionSequence;
    Ref<Object> m_temporaryLoadingBackButton;
    Ref<Label> m_scoreTab;
    Ref<Dropdown> m_leagueDebugDropdown;

    // Manual is what the menu button asks for; LeagueModalOpener asks for PartOfSequence.
    Mode m_mode = Mode::Manual;
    bool m_inSequence = false;
    std::shared_ptr<LoadingManager::Token> m_loadingToken;
};
