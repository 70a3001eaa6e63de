/*
 * Declares the full-screen plate for one offer and the parts that are bound to it by name.
 * OnEnable starts the listeners for server events, and Init supplies the offer. Until then m_offer
 * is empty, which CheckAvailability and the exit button allow for.
 */
#pragma once

#include "engine/time/Routine.h"
#include "game/store/offers/Offer.h"
#include "game/store/screens/FullScreenPlate.h"

class Button;
class Gradient;
class Image;
class Label;
class OffersRewardContainer;
namespace ApplicationEvents {
struct DisconnectedFromServer;
}
namespace Server {
struct OnProfile;
}
namespace VLocalizationSystem {
class LocalizeGUIText;
}

/// The screen of one offer.
class OffersPlateController : public FullScreenPlate {
public:
    /// Once; the reason is for analytics.
    void Init(Offers::SharedOffer offer, std::string analyticsReason);
    // Without a reward the container is left untouched.
    void InitRewards(const std::optional<Rewards::Reward>& reward);

    // Does nothing while the plate is closing or another purchase runs, so repeated presses cannot
    // start a second one.
    Task<> OnPressBuyButton();
    /// Asks first when the offer never comes back.
    Task<> OnPressExitButton();
    // Closes straight away, without the question that OnPressExitButton may ask.
    void OnPressExitButtonInWarningPopup() { Close(); }
    void OnShowRewards();

    void OnEnable() override;

    static void Describe(auto& plate) {
        using Own = OffersPlateController;
        FullScreenPlate::Describe(plate);
        plate.Needed("m_horisontalGradient", &Own::m_horisontalGradient);
        plate.Needed("m_backgroundImageWrapper", &Own::m_backgroundImageWrapper);
        plate.Needed("m_oldPriceContainer", &Own::m_oldPriceContainer);
        plate.Needed("m_badge", &Own::m_badge);
        plate.Needed("m_buyButton", &Own::m_buyButton);
        plate.Needed("m_crossLineParent", &Own::m_crossLineParent);
        plate("m_crossLineParentMargins", &Own::m_crossLineParentMargins);
        plate.Needed("m_crossLine", &Own::m_crossLine);
        plate("m_rays", &Own::m_rays);
        plate.Needed("m_rewards", &Own::m_rewards);
        plate.Needed("m_title", &Own::m_title);
        plate.Needed("m_description", &Own::m_description);
        plate.Needed("m_subscription", &Own::m_subscription);
        plate.Needed("m_price", &Own::m_price);
        plate.Needed("m_oldPrice", &Own::m_oldPrice);
        plate.Needed("m_badgeText", &Own::m_badgeText);
        plate("OnPressBuyButton", &Own::OnPressBuyButton);
        plate("OnPressExitButton", &Own::OnPressExitButton);
        plate("OnPressExitButtonInWarningPopup", &Own::OnPressExitButtonInWarningPopup);
        plate.Awaited("OnShowRewards", &Own::OnShowRewards);
    }

private:
    // Needs m_offer, and starts CrossLineRoutine, which does its work at the end of the frame.
    void InitVisual();
    // Needs m_offer, and also starts the countdown that closes the plate at expiry.
    void InitTexts();
    Routine CrossLineRoutine();
    /// Also enables or disables the button.
    bool CheckAvailability();
    // Neither handler reads its event: availability is worked out afresh from the connection and
    // the offer, so the order in which events arrive does not matter.
    void OnProfile(const Server::OnProfile&) { CheckAvailability(); }
    void OnDisconnected(const ApplicationEvents::DisconnectedFromServer&) { CheckAvailability(); }

    Ref<Gradient> m_horisontalGradient;
    Ref<Object> m_backgroundImageWrapper;
    Ref<Object> m_oldPriceContainer;
    Ref<Object> m_badge;
    Ref<Button> m_buyButton;
    Ref<Label> m_crossLineParent;
    // Added to the size of the text before the diagonal is taken, so larger values make the line
    // longer than the text's own diagonal.
    Vector2 m_crossLineParentMargins;
    Ref<Object> m_crossLine;
    std::vector<Ref<Image>> m_rays;
    Ref<OffersRewardContainer> m_rewards;
    Ref<VLocalizationSystem::LocalizeGUIText> m_title;
    Ref<VLocalizationSystem::LocalizeGUIText> m_description;
    Ref<Label> m_subscription;
    Ref<Label> m_price;
    Ref<Label> m_oldPrice;
    Ref<Label> m_badgeText;

    // Set once by Init and not replaced; its being set is what makes a second Init return at once.
    Offers::SharedOffer m_offer;
    // Passed to the offer both when it is seen and when its purchase is clicked, so the two carry
    // the same reason.
    std::string m_analyticReason;
};
