/*
 * Offers the level-up screen as a modal: it is due when a level-up is available and the main scene
 * or the road is on top, and showing it is left to LevelUpController.
 */
#include "game/garage/screens/road/LevelUpModalController.h"

#include "engine/objects/Known.h"
#include "engine/scenes/Scenes.h"
#include "game/core/scenes/ScenesConfig.h"
#include "game/garage/levels/PlayerLevels.h"
#include "game/garage/screens/road/LevelUpController.h"
#include "game/ui/canvases/CanvasManager.h"

namespace LevelUp {

static const Known<LevelUpModalController> known("LevelUpModalController");

bool LevelUpModalController::needToShow() {
    // May be null, so it is tested before its name is read.
    Scene* top = CanvasManager::topActiveScene();
    return top && (top->name() == k::Scenes::MAIN_SCENE || top->name() == k::Scenes::XP_ROAD) &&
           PlayerLevels::isLevelUpAvailable();
}

Task<> LevelUpModalController::InnerShow() {
    return LevelUpController::TryOpenLevelUp();
}

}  // namespace LevelUp
