/*
 * Waits until the game has started, opens the game and only then asks for the scene it came from
 * to be unloaded.
 */
#include "game/start/StartLocalMultiplayer.h"

#include "engine/objects/Known.h"
#include "game/core/scenes/SceneLoader.h"
#include "game/core/scenes/ScenesManager.h"
#include "game/start/ApplicationLoad.h"

static const Known<StartLocalMultiplayer> known("StartLocalMultiplayer");

Routine StartLocalMultiplayer::Begin() {
    co_await Until(ApplicationLoad::isGameStarted);
    ScenesManager::OpenGame();
    SceneLoader::instance().UnloadScene(k::Scenes::INITIAL_LOCAL_PVP_SCENE);
}
