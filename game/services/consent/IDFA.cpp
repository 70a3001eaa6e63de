/*
 * Reads the iOS advertising identifier and asks for permission to track, through whichever
 * IosDevice provider is set. The wait for the player's reply is shared by all callers and ended by
 * the first reply.
 */
#include "game/services/consent/IDFA.h"

#include <cstdio>

namespace VModules::UserConsent {

/// Major and minor.
static std::pair<int, int> SystemVersion() {
    // Starts as 0.0, which remains if the text can't be read.
    std::pair<int, int> version;
    std::sscanf(IosDevice::provider->systemVersion().c_str(), "%d.%d", &version.first, &version.second);
    return version;
}

bool IDFA::isTrackingAllowed() const {
    // Up to 13 the device's own switch decides, later the player's authorization.
    if (SystemVersion().first <= 13) return IosDevice::provider->advertisingTrackingEnabled();
    return GetTrackingAuthorizationStatusExtern() == TrackingAuthorizationStatus::AUTHORIZED;
}

Task<> IDFA::RequestTrackingAuthorizationAsync() {
    // Pairs compare major first: 14.4 is too old to ask, 15.0 is not.
    if (IsValid(IosDevice::provider->advertisingIdentifier()) || SystemVersion() < std::pair(14, 5) ||
        GetTrackingAuthorizationStatusExtern() != TrackingAuthorizationStatus::NOT_DETERMINED)
        co_return;
    // Whoever asks meanwhile waits for the same reply.
    if (!m_trackingAuthorizationRequest) m_trackingAuthorizationRequest.emplace();
    // Taken before the request, because a provider may reply at once and so empty the member.
    Task<bool> replied = m_trackingAuthorizationRequest->task();
    RequestTrackingAuthorizationExtern(OnTrackingAuthorizationReply);
    co_await replied;
}

void IDFA::OnTrackingAuthorizationReply() {
    if (auto request = std::exchange(m_trackingAuthorizationRequest, std::nullopt)) request->SetCompleted();
}

void IDFA::RequestTrackingAuthorizationExtern(std::function<void()> reply) {
    IosDevice::provider->RequestTrackingAuthorization(std::move(reply));
}

IDFA::TrackingAuthorizationStatus IDFA::GetTrackingAuthorizationStatusExtern() {
    return IosDevice::provider->trackingAuthorizationStatus();
}

Task<std::string> IDFA::GetInternal() {
    return Task<std::string>::Done(IosDevice::provider->advertisingIdentifier());
}

}  // namespace VModules::UserConsent
