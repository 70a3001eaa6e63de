/*
 * Passes the module's settings, events, revenue and upload requests on to the one shared
 * ProductAnalytics service. The adapter holds no state of its own, so each method fetches the
 * service anew, and Initialize comes first because it hands over the API key.
 */
#include "game/services/analytics/module/AmplitudeAdapter.h"

#include "engine/outside/ProductAnalytics.h"
#include "game/core/tracking/ModuleLog.h"
#include "game/services/analytics/module/AnalyticsModuleSettings.h"

namespace VModules::Analytics {

void AmplitudeAdapter::Initialize(const AnalyticsModuleSettings& settings,
                                  const std::optional<std::string>& customUserId) {
    AnalyticsDebug::Log("Initialize Amplitude");
    ProductAnalytics& service = ProductAnalytics::Own();
    service.SetLogging(settings.enableAmplitudeLogs);
    service.Initialize(settings.amplitudeApiKey);
    if (customUserId) service.SetUserId(*customUserId);
    // The settings say what may be tracked, but the service asks what to disable, so each flag is
    // negated: trackCity = true becomes disableCity = false.
    service.SetTrackingOptions({{"disableCity", !settings.trackCity},
                                {"disableIPAddress", !settings.trackIPAddress},
                                {"disableIDFV", !settings.trackIDFV},
                                {"disableIDFA", !settings.trackIDFA},
                                {"disableCountry", !settings.trackCountry},
                                {"disableCarrier", !settings.trackCarrier},
                                {"disableADID", !settings.trackAdvertisingId}});
}

void AmplitudeAdapter::TrackEvent(const std::string& name, const ValueMap& eventData, ValueMap userData) {
    ProductAnalytics& service = ProductAnalytics::Own();
    // Clearing has to come before setting. A key that this event's map lacks would otherwise keep
    // the value an earlier event gave it.
    service.ClearUserProperties();
    service.SetUserProperties(std::move(userData));
    service.LogEvent(name, eventData);
}

void AmplitudeAdapter::TrackRevenue(const std::string& itemId, int quantity, double priceInUSD) {
    ProductAnalytics::Own().LogRevenue(itemId, quantity, priceInUSD);
    AnalyticsDebug::Log("TrackRevenue [{0}]:\nQuantity: {1}\nPrice in USD: {2}", itemId, quantity,
                        priceInUSD);
}

void AmplitudeAdapter::UploadEvents() {
    ProductAnalytics::Own().UploadEvents();
}

}  // namespace VModules::Analytics
