/*
 * Hands the game's events to the tracking base class, together with the controller's global
 * properties and, for a few events, some extra data. LogEvent lets an event through only when the
 * analytics module runs and the player's country allows it; otherwise the event is dropped, not
 * kept for later.
 */
#include "game/services/analytics/AnalyticsTracker.h"

#include "game/player/Player.h"
#include "game/services/analytics/AnalyticsController.h"
#include "game/services/analytics/GeolocationHelper.h"
#include "game/services/analytics/module/AnalyticsModule.h"
#include "game/services/reminders/LocalNotificationsHelper.h"

static const KnownAsset<AnalyticsTracker> known("AnalyticsTracker");

void AnalyticsGlobalData::Populate(ValueMap& properties) const {
    for (auto& [key, value] : AnalyticsController::Instance().GetGlobalProperties()) properties[key] = value;
}

const ValueType& AnalyticsGlobalData::ownType() const {
    return TypeOf<AnalyticsGlobalData>();
}

void AnalyticsTracker::LogEvent(const std::string& eventName, ValueMap parameters,
                                ETrackingEndpoint endpoint) {
    if (AnalyticsModule::isInitialized() && GeolocationHelper::EventAvailableInCurrentCountry(eventName))
        TrackEvent(eventName, std::move(parameters), endpoint);
}

void AnalyticsTracker::PopulateExtraEventData(const std::string& eventName, ValueMap& data) {
    if (eventName == "LAUNCH_SESSION_STARTED") {
        std::string push = LocalNotificationsHelper::GetLastNotificationData().value_or("");
        if (!push.empty()) data["push"] = push;
    }
    // "ADS_BOX_WATCHED" would match, "ADS_BOX_SHOWN" would not. This uuid is the passport's, while
    // the global properties carry the device's id under the same name.
    if (eventName == "INSTALL_PARAMETERS_RECEIVED" ||
        (eventName.starts_with("ADS") && eventName.ends_with("WATCHED")))
        data["uuid"] = Player::passport().uuid;
}
