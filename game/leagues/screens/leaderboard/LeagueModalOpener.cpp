/*
 * Decides whether the leaderboard should open by itself, and opens it in the PartOfSequence mode.
 */
#include "game/leagues/screens/leaderboard/LeagueModalOpener.h"

#include "engine/objects/Known.h"
#include "engine/scenes/Scenes.h"
#include "game/core/scenes/ScenesConfig.h"
#include "game/leagues/CompetitiveLeagueController.h"
#include "game/ui/canvases/CanvasManager.h"

static const Known<LeagueModalOpener> known("LeagueModalOpener");

using Leagues = CompetitiveLeagueController;

bool LeagueModalOpener::needToShow() {
    const Scene* top = CanvasManager::topActiveScene();
    if (!top || (top->name() != k::Scenes::MAIN_SCENE && top->name() != k::Scenes::XP_ROAD)) return false;
    if (!Leagues::automaticSequenceDisplayEnabled()) return false;
    if (!Leagues::hasResultSequences() && !Leagues::shownPlayerPositionChanged()) return false;
    // Comes after all the tests, so a refusal for the wrong scene or for lack of news leaves the
    // permission for a later call.
    Leagues::DisableAutomaticSequenceDisplay();
    return true;
}

Task<> LeagueModalOpener::InnerShow() {
    return Leagues::OpenLeaderboard(LeaderboardMode::PartOfSequence);
}
