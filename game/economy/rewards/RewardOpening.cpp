/*
 * Runs the reward scene from loading to closing as one awaitable task and keeps a file-wide mark
 * for as long as it lasts. Show sets the mark, visits the scene, passes the content to its
 * controller and clears the mark again; isRunning just reads it.
 */
#include "game/economy/rewards/RewardOpening.h"

#include "game/core/scenes/SceneLoader.h"
#include "game/core/scenes/ScenesManager.h"
#include "game/economy/rewards/RewardsManager.h"
#include "game/economy/screens/opening/RewardsOpeningController.h"
#include "game/ui/modal/ModalManager.h"

using k::Scenes::REWARD_OPENING;

namespace {

/// Set while an opening runs, which it cannot do for longer than the game.
Ref<RewardsManager> running;

}  // namespace

bool RewardOpening::isRunning() {
    return running;
}

Task<> RewardOpening::Show(Gacha::Box box, Rewards::Reward reward, bool preserveBackground,
                           bool openAllAvailableGachas) {
    using Canvases = ScenesManager::ActionWithBackgroundCanvases;
    running = RewardsManager::Instance();
    co_await ScenesManager::Visit<RewardsOpeningController>(
        REWARD_OPENING,
        [=](RewardsOpeningController* controller) {
            // A null controller means that the scene gave nothing to show with, so it is unloaded
            // instead of being left behind.
            if (!controller)
                SceneLoader::instance().UnloadScene(REWARD_OPENING);
            else if (box)
                controller->ShowGacha(box, reward, preserveBackground, openAllAvailableGachas);
            else
                controller->ShowReward(reward, preserveBackground, openAllAvailableGachas);
        },
        false, preserveBackground ? Canvases::None : Canvases::DisableCanvas);
    // Cleared before the waiting windows are asked for, so one that checks isRunning no longer
    // finds an opening in its way.
    running = nullptr;
    ModalManager::RequestShow();  // some windows have stood back for it
    co_await EndOfFrame();
}
