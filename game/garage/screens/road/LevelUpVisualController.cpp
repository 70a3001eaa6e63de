/*
 * Runs the level-up screen. The first run draws the level plate and then synchronizes the
 * experience; a PlayerLevelChanged event fills the reward row, and a named animation event redraws
 * the plate with its sound. The button works once: it opens the stored boxes and then closes the
 * screen.
 */
#include "game/garage/screens/road/LevelUpVisualController.h"

#include "engine/base/Log.h"
#include "engine/objects/Known.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "game/configuration/Config.h"
#include "game/core/audio/AudioController.h"
#include "game/core/scenes/ScenesManager.h"
#include "game/economy/boxes/GachaManager.h"
#include "game/economy/screens/tiles/RewardsContainer.h"
#include "game/garage/cars/CarEvents.h"
#include "game/garage/levels/PlayerLevels.h"
#include "game/garage/screens/road/PlayerPlate.h"

namespace LevelUp {

static const Known<LevelUpVisualController> known("LevelUpVisualController");

constexpr int fewRewards = 4;

void LevelUpVisualController::OnEnable() {
    Listen(this, &LevelUpVisualController::OnLevelUp);
}

void LevelUpVisualController::OnFirstRun() {
    // Drawn before the synchronizing, so the plate keeps the earlier values until the animation
    // event redraws it.
    UpdateLevelPlate();
    PlayerLevels::SynchronizeExperienceWithLevelUp();
}

void LevelUpVisualController::OnLevelUp(const PlayerLevelChanged& change) {
    Rewards::Reward shown = change.combinedReward;
    m_rewardsContainer->UpdateRewards(shown, RewardsContainer::Applied::Yes, true);
    Object& row = m_rewardsContainer->object();
    // Up to 4 rewards stay where the row is; 5 or more move to the wide room, if there is one.
    if (!m_wideRoom || shown.countAfterSplit() <= fewRewards) return;
    // Has to come before the move, after which parent() would give the wide room.
    row.parent()->active(false);
    row.SetParent(m_wideRoom);
    row.rect()->anchoredPosition({0, 0});
}

void LevelUpVisualController::OnCustomAnimationEvent(const std::string& name) {
    if (name != m_changeLevelEvent) return;
    AudioController::Play(AudioIds::LevelUp);
    UpdateLevelPlate();
}

void LevelUpVisualController::UpdateLevelPlate() {
    m_playerPlate->UpdateValues();
    // Without a current level the labels keep their text.
    if (const auto* level = PlayerLevels::current())
        for (auto& label : m_levelTexts) label->text(std::to_string(level->level));
}

void LevelUpVisualController::OnButtonPressed() {
    // The exchange returns the old value, so the first press goes on and later ones stop here.
    if (std::exchange(m_buttonPressed, true)) return;
    DisableElementsDeferred();
    Leave().Forget();
}

Routine LevelUpVisualController::DisableElementsDeferred() {
    // Leave doesn't wait for this second; the elements go while the boxes are being opened.
    co_await Seconds(1);
    for (auto& element : m_elementsToHide) element->active(false);
}

Task<> LevelUpVisualController::Leave() {
    // The boxes may outlast this screen, so the Ref is tested before closing.
    Ref<LevelUpVisualController> self = this;
    try {
        co_await GachaManager::TryOpenAllStoredGachas(true);
    } catch (const std::exception& problem) {
        // Logged and not passed on, so that the screen still closes when the boxes fail.
        Log::Error("the boxes of a new level can't be opened: {0}", problem.what());
    }
    if (self) ScenesManager::CloseCurrent(*this);
}

}  // namespace LevelUp
