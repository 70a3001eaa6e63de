/*
 * Draws a point of the campaign road and pays the gems of a checkpoint when it unlocks. Init
 * finishes small points itself and passes checkpoints to DrawCheckpoint, which picks the current,
 * locked or completed look. After a won fight the unlock can be held back: the point then looks
 * locked until AllowCheckpointAnimation arrives and DrawCurrent plays the unlock and pays.
 */
#include "game/garage/screens/campaign/CampaignProgressPoint.h"

#include <utility>

#include "engine/objects/Known.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "game/arena/modes/GameModeManager.h"
#include "game/core/EventManager.h"
#include "game/core/audio/AudioController.h"
#include "game/core/audio/AudioIds.h"
#include "game/economy/rewards/RewardEvents.h"
#include "game/economy/rewards/RewardsManager.h"
#include "game/economy/wallet/CurrencyManager.h"
#include "game/garage/cars/CarEvents.h"
#include "game/garage/screens/campaign/CampaignFlight.h"
#include "game/ui/modal/AllowCheckpointAnimation.h"

static const Known<CampaignProgressPoint> known("CampaignProgressPoint");

void CampaignProgressPoint::OnEnable() {
    Listen(this, &CampaignProgressPoint::OnAllowAnimations);
    if (std::exchange(m_startedInitially, true) && m_isCurrent) m_animator->SetBool("isCurrent", true);
}

void CampaignProgressPoint::OnFirstRun() {
    // Both flights take their start and end positions now, so a target that is set or moved later
    // has no effect on them.
    PrepareFlight(*m_animator, s_heartFlyId, m_heartElement->object(), m_hpBar);
    PrepareFlight(*m_animator, s_gemsFlyId, m_rewardPlate->object(), m_hud);
}

void CampaignProgressPoint::Init(bool isCheckpoint, bool isLocked, bool isCurrent,
                                 const std::string& rewardId, bool simple, bool holdUnlock) {
    m_isSimple = simple;
    m_rewardId = rewardId;
    m_isCurrent = isCurrent;
    m_animator->SetBool("checkpoint", isCheckpoint);
    // Cleared for each Init, since only the completed branch of DrawCheckpoint sets it again.
    m_animator->SetBool("completed", false);
    m_outerCircle->object().active(isCheckpoint);
    m_smallCircle->object().active(!isCheckpoint);
    if (isCheckpoint) return DrawCheckpoint(isLocked, holdUnlock);

    m_innerCircle->object().active(false);
    m_lockImage->object().active(false);
    // Being current outranks being locked.
    m_smallCircle->color(isCurrent ? m_activeColor : isLocked ? m_smallColor : m_completedColor);
}

void CampaignProgressPoint::DrawCheckpoint(bool isLocked, bool holdUnlock) {
    if (m_isSimple) m_animator->SetBool("simple", true);
    auto reward = RewardsManager::GetReward(m_rewardId);
    // An unknown reward counts as 0 gems, which means no plate and no payment.
    m_gems = reward ? reward->GetCurrency(Currency::Gems) : 0;

    auto* series = GameModeManager::Instance();
    bool isWon = series && series->GetFightState() == GameResult::Won;
    // Held only if the point is current, the fight was won and the caller asks for it. Without a
    // game mode manager the fight counts as not won.
    m_heldUnlock = m_isCurrent && isWon && holdUnlock;
    if (m_isCurrent && !m_heldUnlock) {
        DrawCurrent(isWon);
    } else if (isLocked || m_heldUnlock) {
        DrawLocked();
    } else {
        ShowInnerCircle(m_completedColor);
        m_completeIcon->object().active(true);
        m_animator->SetBool("completed", true);
    }

    if (m_gems == 0) return;
    m_rewardPlate->object().active(true);
    m_rewardText->object().active(true);
    m_rewardText->text(std::to_string(m_gems));
}

void CampaignProgressPoint::OnAllowAnimations(const AllowCheckpointAnimation&) {
    // The flag is cleared as it is read, so a second event doesn't unlock and pay again.
    if (std::exchange(m_heldUnlock, false)) DrawCurrent(true);
}

void CampaignProgressPoint::DrawCurrent(bool justUnlocked) {
    // A simple point shows the current look at once, without animation, sound or payment.
    bool unlocks = justUnlocked && !m_isSimple;
    m_downArrow->object().active(true);
    m_animator->SetBool("isCurrent", true);
    // The lock stays visible for the unlock animation; UlockStarted then brings in the inner
    // circle.
    m_lockImage->object().active(unlocks);
    if (!unlocks) return ShowInnerCircle(m_activeColor);

    m_animator->SetBool("unlock", true);
    AudioController::Play(AudioIds::PowerRoadPointUnlocking);
    // The gems enter the wallet here, before their flight ends. A held checkpoint therefore isn't
    // paid until its event has come.
    if (m_gems != 0)
        CurrencyManager::ChangeCurrencyValue(Currency::Gems, m_gems, "safe_point_reward", m_rewardId);
}

void CampaignProgressPoint::DrawLocked() {
    // A simple point shows a circle in the small colour behind the lock; others show none.
    m_innerCircle->object().active(m_isSimple);
    if (m_isSimple) m_innerCircle->color(m_smallColor);
    m_lockImage->object().active(true);
    m_heartElement->object().active(true);
}

void CampaignProgressPoint::ShowInnerCircle(Color color) {
    m_innerCircle->object().active(true);
    m_innerCircle->color(color);
}

float CampaignProgressPoint::GetBigPointWidth() const {
    return m_outerCircle->object().rect()->size().x;
}

void CampaignProgressPoint::OnHeartFinishFlying() {
    EventManager::Raise(HeartFlyInCampaignScreen());
}

void CampaignProgressPoint::OnRewardFinishFlying() {
    // The wallet was changed in DrawCurrent; this only tells listeners that the flying gems have
    // arrived.
    if (m_gems != 0) EventManager::Raise(CurrencyVisualUpdate(Currency::Gems));
}
