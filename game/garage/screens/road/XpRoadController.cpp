/*
 * On its first run, tags the scene for the performance tuner, stops the game scene's audio source
 * and starts the main music in a loop on the menu's source. The back button opens the main menu.
 */
#include "game/garage/screens/road/XpRoadController.h"

#include "engine/objects/Known.h"
#include "game/core/AndroidPerformanceTunerManager.h"
#include "game/core/audio/AudioController.h"
#include "game/core/scenes/ScenesManager.h"

static const Known<XpRoadController> known("XpRoadController");

void XpRoadController::OnFirstRun() {
    AndroidPerformanceTunerManager::Annotate(k::Scenes::XP_ROAD, context::RpRoad);
    AudioController::Stop(AudioSources::GameScene);
    AudioController::Play(AudioIds::MainMusic, AudioSources::MainMenu, -1, -1,
                          AudioController::PlayType::LOOP);
}

void XpRoadController::OnBackPressed() {
    ScenesManager::OpenMainMenu();
}
