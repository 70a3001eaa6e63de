/*
 * Declares a road point whose look is chosen by Init and then moved on by animation clips and one
 * event. The owner gives the flight targets first, and then OnFirstRun hands them to the animator.
 * What Init learns about the reward and the state is kept in the fields at the end, because the
 * unlock, the payment and a later OnEnable may need it after Init has returned.
 */
#pragma once

#include <string>

#include "engine/base/Color.h"
#include "engine/objects/Component.h"

class Animator;
class Image;
class Label;
struct AllowCheckpointAnimation;

/// One point of the campaign road: a small one, or a checkpoint that holds gems.
class CampaignProgressPoint : public Component {
public:
    /// With `holdUnlock`, a checkpoint that was just reached stays locked until animations are allowed.
    void Init(bool isCheckpoint, bool isLocked, bool isCurrent, const std::string& rewardId, bool simple,
              bool holdUnlock);
    // Taken from the outer circle, so it is the checkpoint's width even on a small point.
    float GetBigPointWidth() const;
    // Where the gems and the heart fly; to be given before the first run
    void Hud(Object* value) { m_hud = value; }
    void HealthBar(Object* value) { m_hpBar = value; }

    // Called by its clips
    void UlockStarted() { ShowInnerCircle(m_activeColor); }
    void OnHeartFinishFlying();
    void OnRewardFinishFlying();

    void OnEnable() override;
    void OnFirstRun() override;

    static void Describe(auto& own) {
        own("m_completedColor", &CampaignProgressPoint::m_completedColor);
        own("m_activeColor", &CampaignProgressPoint::m_activeColor);
        own("m_smallColor", &CampaignProgressPoint::m_smallColor);
        own.Needed("m_lockImage", &CampaignProgressPoint::m_lockImage);
        own.Needed("m_heartElement", &CampaignProgressPoint::m_heartElement);
        own.Needed("m_outerCircle", &CampaignProgressPoint::m_outerCircle);
        own.Needed("m_innerCircle", &CampaignProgressPoint::m_innerCircle);
        own.Needed("m_smallCircle", &CampaignProgressPoint::m_smallCircle);
        own.Needed("m_completeIcon", &CampaignProgressPoint::m_completeIcon);
        own.Needed("m_rewardPlate", &CampaignProgressPoint::m_rewardPlate);
        own.Needed("m_downArrow", &CampaignProgressPoint::m_downArrow);
        own.Needed("m_rewardText", &CampaignProgressPoint::m_rewardText);
        own.Needed("m_animator", &CampaignProgressPoint::m_animator);
        own("m_hud", &CampaignProgressPoint::m_hud);
        own("m_hpBar", &CampaignProgressPoint::m_hpBar);
        own("UlockStarted", &CampaignProgressPoint::UlockStarted);
        own("OnHeartFinishFlying", &CampaignProgressPoint::OnHeartFinishFlying);
        own("OnRewardFinishFlying", &CampaignProgressPoint::OnRewardFinishFlying);
    }

private:
    // Both ids have to match transitions in the animator; a flight with another id is left alone.
    static constexpr const char* s_heartFlyId = "heartFly";
    static constexpr const char* s_gemsFlyId = "gemsFly";

    void OnAllowAnimations(const AllowCheckpointAnimation&);
    // Relies on m_isSimple, m_rewardId and m_isCurrent, which Init must set beforehand.
    void DrawCheckpoint(bool isLocked, bool holdUnlock);
    // With justUnlocked on a point that isn't simple, this also pays the gems, so it is more than
    // a drawing call.
    void DrawCurrent(bool justUnlocked);
    void DrawLocked();
    void ShowInnerCircle(Color color);

    Color m_completedColor;
    Color m_activeColor;
    // Marks locked points: small ones, and the inner circle of simple checkpoints.
    Color m_smallColor;
    Ref<Image> m_lockImage;
    Ref<Image> m_heartElement;
    Ref<Image> m_outerCircle;
    Ref<Image> m_innerCircle;
    Ref<Image> m_smallCircle;
    Ref<Image> m_completeIcon;
    Ref<Image> m_rewardPlate;
    Ref<Image> m_downArrow;
    Ref<Label> m_rewardText;
    Ref<Animator> m_animator;
    // Target of the gems' flight. If empty, that flight isn't prepared.
    Ref<Object> m_hud;
    Ref<Object> m_hpBar;
    // Kept because a held unlock names it in the payment long after Init.
    std::string m_rewardId;
    int m_gems = 0;  // rolled once, so that what is shown is what is paid
    bool m_isCurrent = false;
    // Turns true at the first OnEnable, which therefore doesn't touch the animator.
    bool m_startedInitially = false;
    // True from a held Init until the event that allows animations.
    bool m_heldUnlock = false;
    bool m_isSimple = false;
};
