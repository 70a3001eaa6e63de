/*
 * Draws the boss point and prepares the flight of its heart to the health bar. Init sets the look
 * and the animator's flags, the clip starts the flight through UnlockAnimationStarted, and the
 * heart's arrival is announced as an event.
 */
#include "game/garage/screens/campaign/CampaignBossPoint.h"

#include <utility>

#include "engine/objects/Known.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "game/core/EventManager.h"
#include "game/core/audio/AudioController.h"
#include "game/core/audio/AudioIds.h"
#include "game/economy/rewards/RewardsManager.h"
#include "game/economy/screens/tiles/RewardVisual.h"
#include "game/garage/cars/CarEvents.h"
#include "game/garage/screens/campaign/CampaignFlight.h"

static const Known<CampaignBossPoint> known("CampaignBossPoint");

void CampaignBossPoint::OnEnable() {
    // The first enabling only sets the flag; later ones give a current point its animator flag
    // again without a new Init.
    if (std::exchange(m_launchedOnce, true) && m_isActive) m_animator->SetBool("isCurrent", true);
}

void CampaignBossPoint::Init(bool isNext, bool justUnlocked, const std::string& rewardId, int) {
    m_isActive = isNext;
    m_arrowImage->object().active(isNext);
    m_animator->SetBool("isCurrent", isNext);
    // A point unlocked just now keeps its lock and heart visible, since the heart still has to
    // fly.
    if (isNext && !justUnlocked) ShowActiveLook();
    m_animator->SetBool("justUnlocked", justUnlocked);
    if (justUnlocked) AudioController::Play(AudioIds::PowerRoadPointUnlocking);
    if (auto reward = RewardsManager::GetReward(rewardId)) DisplayReward(*reward);
}

void CampaignBossPoint::ShowActiveLook() {
    Rectangle& name = *m_bossName->object().rect();
    name.anchoredPosition({0, name.anchoredPosition().y});
    m_bossName->color(m_activeColor);
    m_lock->object().active(false);
    m_heart->active(false);
}

void CampaignBossPoint::DisplayReward(const Rewards::Reward& reward) {
    m_rewardVisual->content(reward);
}

void CampaignBossPoint::HealthBar(Object* value) {
    m_hpBar = value;
    // Prepares the flight again, in case the clip started before the target was known.
    UnlockAnimationStarted();
}

void CampaignBossPoint::UnlockAnimationStarted() {
    PrepareFlight(*m_animator, s_heartFlyId, *m_heart, m_hpBar);
}

void CampaignBossPoint::OnHeartFinishFlying() {
    EventManager::Raise(HeartFlyInCampaignScreen());
}
