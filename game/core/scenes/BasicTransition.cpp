/*
 * Ties a transition picture to the scene loader while it is enabled: progress of loading or
 * unloading shows it, and the end of a load takes it away.
 */
#include "game/core/scenes/BasicTransition.h"

#include "game/core/scenes/SceneLoader.h"

namespace VSceneManagement {

void BasicTransition::OnEnable() {
    SceneLoader& loader = SceneLoader::instance();
    loader.OnGeneralSceneLoadProgressUpdate.Add(this, &BasicTransition::onGeneralProgressUpdate);
    loader.OnGeneralSceneUnloadProgressUpdate.Add(this, &BasicTransition::onGeneralProgressUpdate);
    loader.OnLoadingComplete.Add(this, &BasicTransition::onComplete);
}

// Mirrors OnEnable handler for handler, since one left in would go on calling a disabled
// transition.
void BasicTransition::OnDisable() {
    SceneLoader& loader = SceneLoader::instance();
    loader.OnGeneralSceneLoadProgressUpdate.Remove(this, &BasicTransition::onGeneralProgressUpdate);
    loader.OnGeneralSceneUnloadProgressUpdate.Remove(this, &BasicTransition::onGeneralProgressUpdate);
    loader.OnLoadingComplete.Remove(this, &BasicTransition::onComplete);
}

}  // namespace VSceneManagement
