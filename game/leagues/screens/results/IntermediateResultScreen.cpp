/*
 * Shows a short message and, when its animation ends, moves the game on. A decided series leads to
 * the menu; otherwise a decided fight restarts the arena for the next one, with flags that depend
 * on the mode and on a loss.
 */
#include "game/leagues/screens/results/IntermediateResultScreen.h"

#include "engine/animation/Animator.h"
#include "engine/objects/Known.h"
#include "engine/ui/Label.h"
#include "game/arena/ArenaController.h"
#include "game/arena/modes/GameModeManager.h"
#include "game/ui/effects/Afterimage.h"

static const Known<IntermediateResultScreen> known("IntermediateResultScreen");

void IntermediateResultScreen::Init(const std::string& message) {
    m_text->text(message);
    m_animator->SetTrigger("start");
}

void IntermediateResultScreen::OnShowEnded() {
    const GameModeManager& manager = *GameModeManager::Instance();
    ArenaController& arena = *ArenaController::m_instance;
    GameResult series = manager.GetGameState(), fight = manager.GetFightState();
    if (series == GameResult::Won || series == GameResult::Lost) return arena.ExitToMenu();
    // With neither a win nor a loss there is nothing to go on from.
    if (fight != GameResult::Won && fight != GameResult::Lost) return;
    // Held in a local so that it lives until the restart call has returned.
    const auto afterimage = Afterimage::Hold();
    arena.Restart(true, fight == GameResult::Lost, manager.GameMode() != GameMode::LocalMultiplayer,
                  manager.GameMode() != GameMode::CompetitiveLeague);
}
