/*
 * Turns the callback of Android's advertising identifier service into a task, which yields INVALID
 * on an error or when tracking is off.
 */
#include "game/services/consent/GAID.h"

#include "engine/outside/AdvertisingIdService.h"
#include "game/core/tracking/ModuleLog.h"

namespace VModules::UserConsent {

Task<std::string> GAID::GetInternal() {
    TaskSource<std::string> source;
    auto reply = [source](const std::string& id, bool isTrackingEnabled, const std::string& error) {
        if (!error.empty())
            UserConsentDebug::LogError("Error while getting Advertising Identifier:\n{0}", error);
        source.Complete(error.empty() && isTrackingEnabled && IsValid(id) ? id : INVALID);
    };
    // A request that wasn't taken is answered here, or the task would never end.
    if (!AdvertisingIdService::Own().Request(reply)) reply(INVALID, false, "");
    return source.task();
}

}  // namespace VModules::UserConsent
