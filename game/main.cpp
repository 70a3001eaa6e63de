/*
 * Sets up the run from its options, picks the first scene, goes online unless fights were asked
 * for, and runs the application to its end. A requested scene takes one of two ways: main loads it
 * directly, or loads the initial scene and leaves the name in Login::sceneInstead.
 */
#include "engine/device/Application.h"
#include "engine/device/Option.h"
#include "engine/scenes/Scenes.h"
#include "game/arena/runs/ArrangedFightsGameMode.h"
#include "game/arena/runs/FightRuns.h"
#include "game/bots/BotController.h"
#include "game/configuration/ApplicationSettings.h"
#include "game/core/GameComponentsLocator.h"
#include "game/core/scenes/ScenesManager.h"
#include "game/debug/suites/SuiteRunner.h"
#include "game/start/BackEndAtHome.h"
#include "game/start/Login.h"

static const Option scene("--scene", "NAME", "asks nothing and opens this scene");

// Chooses between the two ways: a negative index or the local PvP scene is loaded directly.
static bool StartsByItself(const std::string& name) {
    return k::Scenes::IndexOf(name) < 0 || name == k::Scenes::INITIAL_LOCAL_PVP_SCENE;
}

/// Before anything is opened or saved.
static void CheckOptions() {
    if (scene.isGiven()) {
        std::vector<std::string> scenes = Content::Names("scenes");
        std::erase_if(scenes, [](const std::string& name) {
            return !StartsByItself(name) && !ScenesManager::IsScreen(name);
        });
        scene.Expect(scenes);
    }
    BotController::CheckOptions();
    ArrangedFightsGameMode::CheckOptions();
}

int main(int argc, char** argv) {
    Application application(argc, argv,
                            {"--headless", "--fight", "Scout_IV", "Tank_I", "--picture", GAME_NAME ".png"});
    ApplicationSettings::ReadOptions();
    GameComponentsLocator::CreateInstance();
    Login::sceneInstead = FightRuns::isWanted() ? k::Scenes::GAME_SCENE : scene.text();
    if (FightRuns::isWanted()) FightRuns::Prepare();
    if (SuiteRunner::isWanted()) SuiteRunner::Prepare();
    application.ClaimDataFolder();
    CheckOptions();
    // A run of fights skips this, so BackEnd::Reach answers false and no balancer is asked.
    if (!FightRuns::isWanted()) BackEnd::GoOnline(std::make_shared<BackEndAtHome>());
    Scenes::Load(scene.isGiven() && StartsByItself(scene.text()) ? scene.text() : k::Scenes::INITIAL_SCENE);
    if (SuiteRunner::isWanted()) SuiteRunner::Start();
    int result = application.Run();
    // From here on a balancer query that is still under way raises no outcome.
    BackEnd::GoOffline();
    return result;
}
