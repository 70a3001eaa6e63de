/*
 * Sends events to the second analytics, but only after its dependency check has come back well.
 * Initialize starts the check, TrackEvent holds converted events back meanwhile, and
 * OnDependenciesChecked sends them in the order they came. Events tracked before Initialize, or
 * with Firebase disabled, are dropped with a warning.
 */
#include "game/services/analytics/module/FirebaseAdapter.h"

#include <algorithm>

#include "engine/outside/SecondAnalytics.h"
#include "game/core/tracking/ModuleLog.h"
#include "game/services/analytics/module/AnalyticsModuleSettings.h"
#include "game/services/analytics/module/NumberIn.h"
#include "game/services/analytics/module/TrackEventCacheDataQueue.h"

namespace VModules::Analytics {

void FirebaseAdapter::Initialize(const AnalyticsModuleSettings& settings) {
    m_isEnabled = settings.isFirebaseEnabled();
    if (!m_isEnabled) return AnalyticsDebug::Log("Skipping Firebase Initialization");
    AnalyticsDebug::Log("Initialize Firebase");
    // The reply may come after this adapter is gone, hence the Ref and the test instead of a bare
    // this.
    SecondAnalytics::Own().CheckDependencies([self = Ref<FirebaseAdapter>(this)](const std::string& status) {
        if (self) self->OnDependenciesChecked(status);
    });
}

void FirebaseAdapter::OnDependenciesChecked(const std::string& status) {
    // Three states: empty while the check runs, then true or false for good or bad.
    m_hasDependenciesOk = status == SecondAnalytics::available;
    if (!*m_hasDependenciesOk)
        return AnalyticsDebug::LogError("Could not resolve all Firebase dependencies: {0}", status);
    AnalyticsDebug::Log("Firebase dependencies OK");
    // The list is taken out of the member first, so the loop runs over one that nobody else can
    // add to.
    for (auto& [name, parameters] : std::exchange(m_eventsToTrack, {}))
        SecondAnalytics::Own().LogEvent(name, parameters);
}

void FirebaseAdapter::TrackEvent(const std::string& name, const ValueMap& eventData) {
    if (!m_isEnabled)
        AnalyticsDebug::LogWarning(
            "Trying to log events to Firebase, but Firebase is disabled! :: Event: {0}", name);
    else if (!m_hasDependenciesOk)
        m_eventsToTrack.push_back({name, ConvertEventData_Firebase(eventData)});
    else if (*m_hasDependenciesOk)
        SecondAnalytics::Own().LogEvent(name, ConvertEventData_Firebase(eventData));
}

ValueMap FirebaseAdapter::ConvertEventData_Firebase(const ValueMap& eventData) {
    ValueMap parameters;
    // A copy of each pair, as the name is changed: "car level" becomes "car_level". Two names that
    // differ only in this end as one entry.
    for (auto [name, value] : eventData) {
        std::ranges::replace(name, ' ', '_');
        if (auto number = NumberIn(value))
            parameters[name] = *number;
        else
            parameters[name] = value.type() == Value::Type::None ? STRING_NULL_VALUE : value.Text();
    }
    return parameters;
}

}  // namespace VModules::Analytics
