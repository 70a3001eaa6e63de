#pragma once

#include "game/services/consent/AAdvertisingIdentifier.h"
#include "game/services/consent/AConsentArea.h"

namespace VModules::UserConsent {

/// What the player allows: `UserConsentModule::personalizedAds.consent()`.
struct UserConsentModule {
    static constexpr const char* VERSION = "1.3.4";

    static LegalTerms legalTerms;
    static PersonalizedAds personalizedAds;
    static AAdvertisingIdentifier& advertisingIdentifier;

    /// Once in a run: the answers are read from the preferences when they are next needed.
    static void Initialize();
};

}  // namespace VModules::UserConsent

using VModules::UserConsent::UserConsentModule;
