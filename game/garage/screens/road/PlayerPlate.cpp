/*
 * Fills a plate with the player's name, experience, level number, progress and next reward, read
 * afresh from the player and level services each time. UpdateValues does the whole fill, and the
 * event handlers lead back to it. With m_updateByLevelUp off, the handlers for profile, level and
 * currency do nothing, so that another screen can choose the moment. Parts that the scene has not
 * bound are skipped one by one.
 */
#include "game/garage/screens/road/PlayerPlate.h"

#include "engine/objects/Known.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "game/configuration/Config.h"
#include "game/core/ApplicationEvents.h"
#include "game/core/ObjectUtilities.h"
#include "game/economy/screens/tiles/RewardVisual.h"
#include "game/economy/screens/tiles/RewardsVisualStorage.h"
#include "game/economy/wallet/CurrencyManager.h"
#include "game/garage/cars/CarEvents.h"
#include "game/garage/levels/PlayerLevels.h"
#include "game/garage/screens/road/LevelRewards.h"
#include "game/garage/screens/road/PlayerPosition.h"
#include "game/player/Player.h"
#include "game/store/screens/vip/VIPCrown.h"
#include "game/store/vip/SubscriptionsController.h"

static const Known<PlayerPlate> known("PlayerPlate");

void PlayerPlate::OnEnable() {
    Listen(this, &PlayerPlate::OnProfileUpdated);
    Listen(this, &PlayerPlate::OnSubscriptionChanged);
    Listen(this, &PlayerPlate::OnLevelChanged);
    Listen(this, &PlayerPlate::OnCurrencyChanged);
}

/// The level-up fills its plate with the old level before it raises that.
void PlayerPlate::OnFirstRun() {
    // Only UpdateValues sets m_hasValues. A screen that calls just SetPosition or SetProgress
    // before this still gets the full fill here.
    if (m_updateByLevelUp || !m_hasValues) UpdateValues();
}

void PlayerPlate::UpdateValues() {
    constexpr Color vipName = {1, 0xcd / 255.0f, 0x02 / 255.0f, 1};
    m_hasValues = true;
    bool isVip = SubscriptionsController::isVipShown();
    if (m_playerName) {
        m_playerName->text(Label::Escape(Player::passport().name));
        m_playerName->color(isVip ? vipName : Color());
    }
    if (m_repValue) m_repValue->text(std::to_string(PlayerLevels::experience()));
    // With no current level, the number shown before stays.
    if (const auto* level = PlayerLevels::current()) SetPosition(level->level);
    SetProgress(PlayerLevels::GetProgressToNextReward());
    if (m_rewardPosition) ShowNextReward();
    if (m_progressBar) m_progressBar->color(isVip ? m_vipFillColor : m_regularFillColor);
    if (m_crownVisual) m_crownVisual->UpdateVisual();
}

void PlayerPlate::SetPosition(int number) {
    if (m_playerPosition) m_playerPosition->Init(number);
}

void PlayerPlate::SetProgress(float fraction) {
    if (m_playerProgress) m_playerProgress->value(fraction);
}

/// After the last reward, that one stays.
void PlayerPlate::ShowNextReward() {
    std::string rewardId = PlayerLevels::GetNextUncollectedReward();
    if (rewardId.empty()) return;
    // The old tile goes before the new one is known, so an id that rolls nothing leaves the place
    // empty.
    TransformExtentions::RemoveAllChildren(*m_rewardPosition);
    auto reward = LevelRewards::Roll(rewardId);
    RewardVisual* tile =
        reward ? LevelRewards::AddTile(*m_rewardsPrefabs, *reward, *m_rewardPosition) : nullptr;
    if (!tile) return;
    tile->MakeStatic(true);
    tile->ShowPictureOnly();
    tile->object().localScale({m_rewardVisualScale, m_rewardVisualScale});
}

void PlayerPlate::OnProfileUpdated(const ProfileUpdated&) {
    if (m_updateByLevelUp) UpdateValues();
}

// Unlike the other handlers, this one ignores m_updateByLevelUp, because the colors and the crown
// depend on the subscription. It refreshes the number and the progress as well.
void PlayerPlate::OnSubscriptionChanged(const SubscriptionStatusChanged&) {
    UpdateValues();
}

void PlayerPlate::OnLevelChanged(const PlayerLevelChanged&) {
    if (m_updateByLevelUp) UpdateValues();
}

void PlayerPlate::OnCurrencyChanged(const CurrencyChangeEvent& change) {
    // Other currencies change nothing on the plate.
    if (m_updateByLevelUp && change.currency == Currency::Xp) UpdateValues();
}
