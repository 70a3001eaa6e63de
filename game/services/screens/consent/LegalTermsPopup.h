#pragma once

#include "game/services/consent/AUserConsentPopup.h"

namespace Popups {

/// Leads to the terms of use and the privacy policy. Accepting them is the only way on.
class LegalTermsPopup : public AUserConsentPopup {
public:
    void OnButtonPressed();
    void OpenPrivacyPolicy();
    void OpenTermsOfService();

    void OnCreate() override;

    static void Describe(auto& popup) {
        popup("OnButtonPressed", &LegalTermsPopup::OnButtonPressed);
        popup("OpenPrivacyPolicy", &LegalTermsPopup::OpenPrivacyPolicy);
        popup("OpenTermsOfService", &LegalTermsPopup::OpenTermsOfService);
    }
};

}  // namespace Popups
