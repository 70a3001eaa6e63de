#include "game/services/consent/IDFA.h"

#include <cstdio>

namespace VModules::UserConsent {

/// Major and minor.
static std::pair<int, int> SystemVersion() {
    std::pair<int, int> version;
    std::sscanf(IosDevice::provider->systemVersion().c_str(), "%d.%d", &version.first, &version.second);
    return version;
}

bool IDFA::isTrackingAllowed() const {
    if (SystemVersion().first <= 13) return IosDevice::provider->advertisingTrackingEnabled();
    return IosDevice::provider->trackingAuthorizationStatus() == TrackingAuthorizationStatus::AUTHORIZED;
}

Task<> IDFA::RequestTrackingAuthorizationAsync() {
    IosDevice::IProvider& device = *IosDevice::provider;
    if (IsValid(device.advertisingIdentifier()) || SystemVersion() < std::pair(14, 5) ||
        device.trackingAuthorizationStatus() != TrackingAuthorizationStatus::NOT_DETERMINED)
        return Task<>::Done();
    TaskSource<> request;
    device.RequestTrackingAuthorization([request] { request.Complete(); });
    return request.task();
}

Task<std::string> IDFA::GetInternal() {
    return Task<std::string>::Done(IosDevice::provider->advertisingIdentifier());
}

}  // namespace VModules::UserConsent
