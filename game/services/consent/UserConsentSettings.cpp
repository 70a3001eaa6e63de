/*
 * Loads the consent module's settings asset by its path and throws if it isn't there, so callers
 * get a reference without testing.
 */
#include "game/services/consent/UserConsentSettings.h"

namespace VModules::UserConsent {

static const KnownAsset<UserConsentSettings> known("UserConsentSettings");

UserConsentSettings& UserConsentSettings::Own() {
    auto settings = Load<UserConsentSettings>("User Consent/Settings");
    if (!settings) throw std::runtime_error("the consent module has no settings");
    return *settings;
}

}  // namespace VModules::UserConsent
