#include "engine/device/Application.h"
#include "engine/device/Option.h"
#include "engine/scenes/Scenes.h"
#include "game/arena/runs/FightRuns.h"
#include "game/configuration/ApplicationSettings.h"
#include "game/core/GameComponentsLocator.h"
#include "game/core/scenes/ScenesConfig.h"
#include "game/start/Login.h"

static const Option scene("--scene", "NAME", "asks nothing and opens this scene");

int main(int argc, char** argv) {
    Application application(argc, argv,
                            {"--headless", "--fight", "Scout_IV", "Tank_I", "--picture", GAME_NAME ".png"});
    ApplicationSettings::ReadOptions();
    GameComponentsLocator::CreateInstance();
    Login::sceneInstead = FightRuns::isWanted() ? k::Scenes::GAME_SCENE : scene.text();
    if (FightRuns::isWanted()) FightRuns::Prepare();
    bool startsByItself = scene.isGiven() && (Scenes::IndexOf(scene.text()) < 0 ||
                                              scene.text() == k::Scenes::INITIAL_LOCAL_PVP_SCENE);
    Scenes::Load(startsByItself ? scene.text() : k::Scenes::INITIAL_SCENE);
    return application.Run();
}
