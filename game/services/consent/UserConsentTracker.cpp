/*
 * Sends an event when a consent popup is shown and another when it is answered, and adds the
 * consent state to the user data. Populate reads the module's state at each call, so the
 * properties follow a changed answer without any saving.
 */
#include "game/services/consent/UserConsentTracker.h"

#include "game/services/consent/UserConsentModule.h"

namespace VModules::UserConsent {

static const KnownAsset<UserConsentTracker> known("UserConsentTracker");

void UserConsentUserData::Populate(ValueMap& properties) const {
    properties["ads_personalized"] = UserConsentModule::personalizedAds.consent();
    properties["user_consent_module_version"] = UserConsentModule::VERSION;
    properties["isLAT"] = UserConsentModule::advertisingIdentifier.isTrackingAllowed();
}

const ValueType& UserConsentUserData::ownType() const {
    return TypeOf<UserConsentUserData>();
}

void UserConsentTracker::TrackShown(const char* name) {
    TrackEvent(AnalyticsEvents_UserConsent::SHOWN, {{"name", name}, {"screen_stage", 0}});
}

void UserConsentTracker::TrackClicked(const char* name, EConsent answer) {
    // Indexed by the number of EConsent: ACCEPT is 1 and gives "accept". A new answer needs its
    // text at the same place.
    constexpr const char* buttons[] = {"deny", "accept", "cancel"};
    TrackEvent(AnalyticsEvents_UserConsent::CLICKED,
               {{"name", name}, {"screen_stage", 0}, {"button", buttons[static_cast<int>(answer)]}});
}

}  // namespace VModules::UserConsent
