/*
 * Starts the social network's SDK from the module settings and passes on whether it may collect
 * the advertiser's identifier. No events are sent from here; automatic app events do the counting.
 */
#include "game/services/analytics/module/FacebookAdapter.h"

#include "engine/outside/SocialNetwork.h"
#include "game/core/tracking/ModuleLog.h"
#include "game/services/analytics/module/AnalyticsModuleSettings.h"

namespace VModules::Analytics {

void FacebookAdapter::Initialize(const AnalyticsModuleSettings& settings) {
    if (!settings.enableFacebook) return AnalyticsDebug::Log("Skipping Facebook Initialization");
    AnalyticsDebug::Log("Initialize Facebook");
    // Set before the start, so that the SDK comes up with automatic events already on.
    SocialNetwork::Own().SetAutomaticAppEvents(true);
    SocialNetwork::Own().Initialize({.appId = settings.facebookAppId,
                                     .cookie = true,
                                     .logging = true,
                                     .status = true,
                                     .xfbml = false,
                                     .frictionlessRequests = true,
                                     .locale = "en_US"});
}

void FacebookAdapter::SetCollectAdvertiserID(bool isAllowed) {
    // Goes straight to the SDK; the adapter keeps no copy.
    SocialNetwork::Own().SetAdvertiserIdCollection(isAllowed);
}

}  // namespace VModules::Analytics
