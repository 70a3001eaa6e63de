/*
 * Opens the level-up screen unless it is open, waits for the visit to end and then for the end of
 * the frame.
 */
#include "game/garage/screens/road/LevelUpController.h"

#include "game/core/scenes/ScenesManager.h"

Task<> LevelUp::LevelUpController::TryOpenLevelUp() {
    if (ScenesManager::IsOpen(k::Scenes::LEVEL_UP)) co_return;
    co_await ScenesManager::Visit(k::Scenes::LEVEL_UP, nullptr, false,
                                  ScenesManager::ActionWithBackgroundCanvases::DisableCanvas);
    co_await EndOfFrame();
}
