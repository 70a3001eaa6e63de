#include "game/garage/screens/road/LevelUpController.h"

#include "game/core/scenes/ScenesManager.h"

namespace {

/// Ends when the screen has closed, and also when the loader ends first and drops the call.
Task<> OpenScreen() {
    std::shared_ptr<TaskSource<>> closed(new TaskSource<>(), [](TaskSource<>* source) {
        source->Complete();
        delete source;
    });
    ScenesManager::Open(
        k::Scenes::LEVEL_UP, nullptr, [closed] { closed->Complete(); }, false,
        ScenesManager::ActionWithBackgroundCanvases::DisableCanvas);
    return closed->task();
}

}  // namespace

Task<> LevelUp::LevelUpController::TryOpenLevelUp() {
    if (ScenesManager::IsOpen(k::Scenes::LEVEL_UP)) co_return;
    co_await OpenScreen();
    co_await EndOfFrame();
}
