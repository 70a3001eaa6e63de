#include "game/economy/rewards/RewardOpening.h"

#include "game/core/scenes/SceneLoader.h"
#include "game/core/scenes/ScenesManager.h"
#include "game/economy/rewards/RewardsManager.h"
#include "game/economy/screens/opening/RewardsOpeningController.h"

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
    TaskSource<> closed;
    ScenesManager::OpenWithController<RewardsOpeningController>(
        REWARD_OPENING,
        [=](RewardsOpeningController* controller) {
            if (!controller)
                SceneLoader::instance().UnloadScene(REWARD_OPENING);
            else if (box)
                controller->ShowGacha(box, reward, preserveBackground, openAllAvailableGachas);
            else
                controller->ShowReward(reward, preserveBackground, openAllAvailableGachas);
        },
        [closed] {
            running = nullptr;
            closed.Complete();
        },
        false, preserveBackground ? Canvases::None : Canvases::DisableCanvas);
    co_await Until([closed, game = running] { return closed.isDone() || !game; });
    co_await EndOfFrame();
}
