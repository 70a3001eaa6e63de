/*
 * Prepares the main menu on its first run: it annotates the performance data, sets the last played
 * mode to the competitive league, and replaces the sound of the game scene with looping menu
 * music. The play button opens the game through ScenesManager.
 */
#include "game/garage/menu/CarSelectionScene.h"

#include "engine/objects/Known.h"
#include "game/core/AndroidPerformanceTunerManager.h"
#include "game/core/audio/AudioController.h"
#include "game/core/player/Player.h"
#include "game/core/scenes/ScenesManager.h"

static const Known<CarSelectionScene> known("CarSelectionScene");

void CarSelectionScene::OnFirstRun() {
    AndroidPerformanceTunerManager::Instance()->AddAnnotation(3, false, context::MainMenu);
    Player::progress().lastPlayedGameMode = GameMode::CompetitiveLeague;
    AudioController::Stop(AudioSources::GameScene);
    AudioController::Play(AudioIds::MainMusic, AudioSources::MainMenu, -1, -1,
                          AudioController::PlayType::LOOP);
}

void CarSelectionScene::OnPlayPressed() {
    ScenesManager::OpenGame();
}
