/*
 * Describes the settings asset of the consent module: the canvas and popup templates, the tracker
 * and a flag. AConsentArea copies the templates for each question and leaves the originals alone.
 * The getters hand out references, so the asset must be fully linked before they are used.
 */
#pragma once

#include "game/services/consent/AUserConsentPopup.h"
#include "game/services/consent/UserConsentTracker.h"

namespace VModules::UserConsent {

/// What the consent module asks with: "User Consent/Settings".
class UserConsentSettings : public Asset {
public:
    /// Throws without them.
    static UserConsentSettings& Own();

    bool forceLegalTermsPopup = false;

    // Templates
    const Object& canvas() const { return *m_canvas; }
    const AUserConsentPopup& legalTermsPopup() const { return *m_legalTermsPopup; }
    const AUserConsentPopup& personalizedAdsPopup() const { return *m_personalizedAdsPopup; }

    UserConsentTracker& tracker() const { return *m_tracker; }

    static void Describe(auto& settings) {
        // The getters follow these four without a null test, which is why they are declared as
        // needed; the flag has a default and isn't.
        settings.Needed("m_canvas", &UserConsentSettings::m_canvas);
        settings.Needed("m_legalTermsPopup", &UserConsentSettings::m_legalTermsPopup);
        settings.Needed("m_personalizedAdsPopup", &UserConsentSettings::m_personalizedAdsPopup);
        settings.Needed("m_tracker", &UserConsentSettings::m_tracker);
        settings("forceLegalTermsPopup", &UserConsentSettings::forceLegalTermsPopup);
    }

private:
    Ref<Object> m_canvas;
    Ref<AUserConsentPopup> m_legalTermsPopup;
    Ref<AUserConsentPopup> m_personalizedAdsPopup;
    Ref<UserConsentTracker> m_tracker;
};

}  // namespace VModules::UserConsent
