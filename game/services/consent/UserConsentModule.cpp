/*
 * Owns the consent areas and the identifier source. Initialize forgets only the cached answers;
 * the stored ones stay and are read again on demand.
 */
#include "game/services/consent/UserConsentModule.h"

#include "game/services/consent/GAID.h"

namespace VModules::UserConsent {

static GAID gaid;

LegalTerms UserConsentModule::legalTerms;
PersonalizedAds UserConsentModule::personalizedAds;
AAdvertisingIdentifier& UserConsentModule::advertisingIdentifier = gaid;

void UserConsentModule::Initialize() {
    legalTerms.m_cachedConsent.reset();
    personalizedAds.m_cachedConsent.reset();
}

}  // namespace VModules::UserConsent
