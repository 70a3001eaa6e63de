/*
 * Passes itself to ScenesManager, which unloads the scene this component stands in.
 */
#include "game/core/scenes/SceneCloser.h"

#include "game/core/scenes/ScenesManager.h"

static const Known<SceneCloser> known("SceneCloser");

void SceneCloser::CloseScene() {
    ScenesManager::CloseCurrent(*this);
}
