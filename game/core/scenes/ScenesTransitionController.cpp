/*
 * Holds a loading token from the first progress report of a load until one reaches 100, so the
 * overlay lasts as long as the reports go on.
 */
#include "game/core/scenes/ScenesTransitionController.h"

#include "engine/objects/Known.h"
#include "game/core/scenes/SceneLoader.h"

static const Known<ScenesTransitionController> known("ScenesTransitionController");

void ScenesTransitionController::OnCreate() {
    SceneLoader::instance().OnGeneralSceneLoadProgressUpdate.Add(this,
                                                                 &ScenesTransitionController::OnProgress);
}

void ScenesTransitionController::OnProgress(float percent) {
    // One token serves the whole load. If the first report is already 100, the token is taken here
    // and dropped by the next line.
    if (!m_loadingToken) m_loadingToken = LoadingManager::ShowLoading(false);
    if (percent >= 100) m_loadingToken.reset();
}
