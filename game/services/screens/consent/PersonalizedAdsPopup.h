#pragma once

#include "game/services/consent/AUserConsentPopup.h"

namespace Popups {

/// Asks whether ads may be chosen for the player, at start-up or over the settings.
class PersonalizedAdsPopup : public AUserConsentPopup {
public:
    int canvasSortingOrderOverride = 10;

    void OnAcceptButtonPressed() { Answer(true); }
    void OnDenyButtonPressed() { Answer(false); }
    void OpenPrivacyPolicy();

    void OnAuthored() override;
    void OnCreate() override;

    static void Describe(auto& popup) {
        popup("canvasSortingOrderOverride", &PersonalizedAdsPopup::canvasSortingOrderOverride);
        popup("OnAcceptButtonPressed", &PersonalizedAdsPopup::OnAcceptButtonPressed);
        popup("OnDenyButtonPressed", &PersonalizedAdsPopup::OnDenyButtonPressed);
        popup("OpenPrivacyPolicy", &PersonalizedAdsPopup::OpenPrivacyPolicy);
    }

private:
    void Answer(bool isAllowed);
};

}  // namespace Popups
