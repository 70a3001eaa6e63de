#pragma once

#include "game/economy/rewards/Reward.h"
#include "game/ui/modal/ModalElement.h"

namespace Popups {
class PopupFrame;
}

/// Offers a returning player a gift in the main menu, by the device's clock.
class DailyRewardController : public ModalElement {
public:
    bool needToShow() override;
    ModalType type() const override { return ModalType::DailyReward; }

    static bool EnoughTimePassed();
    static bool EnoughAdsSkipped();
    /// When the player goes on after a fight.
    static void OnFightFinished(bool watchedAnyRewardedAd);
    static void OnWatchRewardedAd();

    // For the popup
    /// None, with an error line, when the balance data has none.
    static std::optional<Rewards::Reward> ChooseGift();
    static void OnShown(const std::optional<Rewards::Reward>& gift);
    /// Shows nothing.
    static void Claim(const Rewards::Reward& gift, std::string_view reason);

    static void Describe(auto& controller) {
        ModalElement::Describe(controller);
        controller.Needed("m_popup", &DailyRewardController::m_popup);
    }

protected:
    Task<> InnerShow() override;

private:
    Ref<Popups::PopupFrame> m_popup;  // an `UnmanagedPopup`
};
