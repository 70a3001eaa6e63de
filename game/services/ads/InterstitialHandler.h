/*
 * Defines the message that describes each step of an interstitial, and the handler that makes such
 * messages from the service's listener calls.
 */
#pragma once

#include "engine/outside/AdService.h"
#include "game/services/ads/AdHandler.h"

namespace VModules::Ads {

struct InterstitialAdsCallbackData {
    enum class ECallbackType {
        AdAvailable,
        AdNotAvailable,
        AdStartShow,
        AdEndSucceded,
        AdEndFail,
        AdClicked
    };

    ECallbackType callbackType;
    // Set when loading or showing has failed. The AdNotAvailable that follows the end of a show
    // carries none, so its absence does not mean that an ad is there.
    std::optional<std::string> error;
};

/// Listens to the service for interstitials.
class InterstitialHandler : public AdHandler<InterstitialAdsCallbackData>,
                            public AdService::InterstitialListener {
public:
    void Init();
    void OnWillShowVideo();

    void InterstitialAdReadyEvent() override;
    void InterstitialAdLoadFailedEvent(const std::string& error) override;
    void InterstitialAdClosedEvent() override;
    void InterstitialAdShowFailedEvent(const std::string& error) override;
    void InterstitialAdClickedEvent() override;

    void OnDestroy() override;

protected:
    void Invoke(const InterstitialAdsCallbackData& callback) override;

private:
    // Takes the message for the end, a success or a failure with its error, and follows it with
    // AdNotAvailable.
    void ReportAdEnded(InterstitialAdsCallbackData end);
};

}  // namespace VModules::Ads
