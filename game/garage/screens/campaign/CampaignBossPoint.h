/*
 * Declares the boss point, which is driven from two sides. Its owner calls Init and supplies the
 * health bar, while animation clips call the methods that Describe lists by name. The flags at the
 * end carry the state from Init to a later OnEnable.
 */
#pragma once

#include <string>

#include "engine/base/Color.h"
#include "engine/objects/Component.h"

class Animator;
class Image;
class Label;
class RewardVisual;
namespace Rewards {
class Reward;
}

/// The boss at the end of a stretch of the campaign road, with what beating it brings.
class CampaignBossPoint : public Component {
public:
    void Init(bool isNext, bool justUnlocked, const std::string& rewardId, int campaignId);
    void DisplayReward(const Rewards::Reward& reward);
    /// Where the heart flies.
    void HealthBar(Object* value);

    // Called by its clips
    void UnlockAnimationStarted();
    void OnHeartFinishFlying();

    void OnEnable() override;

    static void Describe(auto& own) {
        own.Needed("m_arrowImage", &CampaignBossPoint::m_arrowImage);
        own.Needed("m_animator", &CampaignBossPoint::m_animator);
        own.Needed("m_rewardVisual", &CampaignBossPoint::m_rewardVisual);
        own("m_activeColor", &CampaignBossPoint::m_activeColor);
        own.Needed("m_bossName", &CampaignBossPoint::m_bossName);
        own.Needed("m_heart", &CampaignBossPoint::m_heart);
        own.Needed("m_lock", &CampaignBossPoint::m_lock);
        own("m_hpBar", &CampaignBossPoint::m_hpBar);
        own("UnlockAnimationStarted", &CampaignBossPoint::UnlockAnimationStarted);
        own("OnHeartFinishFlying", &CampaignBossPoint::OnHeartFinishFlying);
    }

private:
    // Has to equal the id of the transition in the animator, because PrepareFlight skips all
    // others.
    static constexpr const char* s_heartFlyId = "heartFlyBoss";

    // Hides the heart and the lock, so it isn't for a point whose unlocking is about to play.
    void ShowActiveLook();

    Ref<Image> m_arrowImage;
    Ref<Animator> m_animator;
    Ref<RewardVisual> m_rewardVisual;
    Color m_activeColor;
    Ref<Label> m_bossName;
    Ref<Object> m_heart;
    Ref<Image> m_lock;
    // May be empty; PrepareFlight then leaves the heart's flight as it is.
    Ref<Object> m_hpBar;
    bool m_launchedOnce = false;
    // The isNext of the last Init, kept for OnEnable.
    bool m_isActive = false;
};
