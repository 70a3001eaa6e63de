/*
 * Draws the shard bar of one machine in one of two states, full level or progress towards the next
 * step. `UpdateBar` stores the id, which `ShowProgress` and `UpdateArrow` read, and so has to come
 * first. Both states set the same labels and arrow, so a bar can be reused for another machine.
 */
#include "game/garage/screens/widgets/PartsBar.h"

#include <algorithm>

#include "engine/animation/Animator.h"
#include "engine/base/Format.h"
#include "engine/objects/Known.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "game/cars/assembly/CarHelper.h"
#include "game/core/localization/Localization.h"
#include "game/economy/rewards/Reward.h"
#include "game/garage/cars/CarsManager.h"
#include "game/garage/cars/UpgradeManager.h"
#include "game/player/Player.h"

static const Known<PartsBar> known("PartsBar");

void PartsBar::UpdateBar(const std::string& carId, bool canShowUpgrade) {
    m_carId = carId;
    // 0 means not measured yet. The width has to be read before `ShowProgress` first shrinks the
    // fill, or later bars would be scaled from a shortened one.
    if (m_maxShardsFillWidth == 0) m_maxShardsFillWidth = m_shardsFill->object().rect()->size().x;
    UpgradeManager::IsMaxLevel(carId) ? ShowMaxLevel() : ShowProgress(canShowUpgrade);
    m_partColor->color(CarHelper::GetRarityColor(Rewards::RarityOfCar(carId)));
}

void PartsBar::ShowMaxLevel() {
    m_shardsProgressText->object().active(false);
    m_arrowAnimator->object().active(false);
    m_shardsUpgradeMessage->object().active(true);
    m_shardsUpgradeMessage->text(Localization::GetText(LocalizationAlias::CAR_UPGRADE_MAX_LEVEL));
    m_shardsFill->color(m_progressColor);
    m_shardsFill->object().rect()->width(m_maxShardsFillWidth);
}

void PartsBar::ShowProgress(bool canShowUpgrade) {
    bool isOwned = Player::progress().PlayerHasUnlockedCar(m_carId);
    int have = CarsManager::GetCarShards(m_carId);
    // Level 0 asks for the price of unlocking; an owned machine at level 3 asks for that of level
    // 4.
    int need = UpgradeManager::GetShardsForUpgrade(isOwned ? CarsManager::GetCarLevel(m_carId) + 1 : 0);
    // With 30 of 120 shards the fill gets a quarter of its full width, and 150 of 120 is held at
    // the whole. A need of 0 would divide by zero, so the width then stays as it was.
    if (need > 0)
        m_shardsFill->object().rect()->width(m_maxShardsFillWidth *
                                             Clamp01(static_cast<float>(have) / static_cast<float>(need)));
    m_shardsFill->color(have < need ? m_progressColor : m_upgradeColor);

    bool isReady = canShowUpgrade && have >= need;
    m_shardsProgressText->object().active(!isReady);
    m_shardsProgressText->text(Format("{0}/{1}", have, need));
    m_shardsUpgradeMessage->object().active(isReady);
    m_shardsUpgradeMessage->text(Localization::GetText(LocalizationAlias::CAR_UPGRADE_BUTTON));
    m_arrowAnimator->object().active(isReady);
    UpdateArrow();
}

void PartsBar::UpdateArrow() {
    // A hidden arrow is passed over, which is why `ShowProgress` sets its visibility before it
    // calls this.
    if (m_carId.empty() || !m_arrowAnimator->object().active()) return;
    m_arrowAnimator->SetBool("jumping",
                             UpgradeManager::CanUpgrade(m_carId) == UpgradeManager::UpgradeStatus::Success);
}

void PartsBar::SetOpacity(float opacity) {
    m_canvasGroup->alpha(opacity);
}
