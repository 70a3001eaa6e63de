/*
 * Declares the popup component of the daily gift, with its labels, buttons and tiles bound by
 * name. `OnCreate` chooses the gift and fills the popup, and `OnFirstRun` reports it to the
 * controller as shown. After that either handler leads to the private `Claim`, each with its own
 * reason string.
 */
#pragma once

#include "engine/objects/Component.h"
#include "game/economy/rewards/Reward.h"
#include "game/services/ads/IAdDelegate.h"

class Label;
class RewardVisual;
namespace Popups {
class PopupFrame;
}

/// Shows the gift in its popup. It is claimed once: for a video, or by who has bought the ads off.
class DailyReward : public Component, public IAdOffer {
public:
    // The ad's data is not read, since the gift was already chosen when the popup was created.
    void OnReward(const AdReward&) { Claim("daily_reward_video"); }
    void OnFreeGet() { Claim("daily_reward_free"); }
    // Takes the gift as it is at the time of the call; after a claim the returned function does
    // nothing.
    AdPrize LatePrize() const override;

    void OnCreate() override;
    void OnFirstRun() override;

    static void Describe(auto& gift) {
        // The code uses these references without a null check, so each of them must be bound.
        gift.Needed("m_title", &DailyReward::m_title);
        gift.Needed("m_badgeText", &DailyReward::m_badgeText);
        gift.Needed("m_buttonText", &DailyReward::m_buttonText);
        gift.Needed("m_freeButtonText", &DailyReward::m_freeButtonText);
        gift.Needed("m_unmanagedPopup", &DailyReward::m_unmanagedPopup);
        gift.Needed("m_adButton", &DailyReward::m_adButton);
        gift.Needed("m_button", &DailyReward::m_button);
        gift.Needed("m_goldReward", &DailyReward::m_goldReward);
        gift.Needed("m_goldRewardValue", &DailyReward::m_goldRewardValue);
        gift.Needed("m_gemsReward", &DailyReward::m_gemsReward);
        gift.Needed("m_gemsRewardValue", &DailyReward::m_gemsRewardValue);
        gift.Needed("m_gachaReward", &DailyReward::m_gachaReward);
        gift.Needed("m_gachaRewardContainer", &DailyReward::m_gachaRewardContainer);
        gift.Needed("m_partsReward", &DailyReward::m_partsReward);
        gift.Needed("m_partsRewardContent", &DailyReward::m_partsRewardContent);
        gift("OnReward", &DailyReward::OnReward);
        gift("OnFreeGet", &DailyReward::OnFreeGet);
    }

private:
    // Switches a tile on but none off, so all four must be off before the call.
    void Present(const Rewards::Reward& gift);
    // The reason is passed on to both the controller and the reward screen. Does nothing when no
    // gift is held.
    void Claim(std::string_view reason);

    Ref<Label> m_title;
    Ref<Label> m_badgeText;
    Ref<Label> m_buttonText;
    Ref<Label> m_freeButtonText;
    Ref<Popups::PopupFrame> m_unmanagedPopup;
    Ref<Object> m_adButton;
    Ref<Object> m_button;
    Ref<Object> m_goldReward;
    Ref<Label> m_goldRewardValue;
    Ref<Object> m_gemsReward;
    Ref<Label> m_gemsRewardValue;
    Ref<Object> m_gachaReward;
    Ref<Object> m_gachaRewardContainer;
    Ref<Object> m_partsReward;
    Ref<RewardVisual> m_partsRewardContent;
    std::optional<Rewards::Reward> m_reward;  // until it is claimed
};
