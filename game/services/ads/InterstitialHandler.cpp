/*
 * Passes what the ad service tells of interstitials on to AdsModule as callback data. Init
 * registers the handler as the service's listener and OnDestroy takes it off again. Service events
 * go through Report, while the start of a show goes straight to Invoke, which calls the module.
 * Both ways of ending a show meet in ReportAdEnded.
 */
#include "game/services/ads/InterstitialHandler.h"

#include "engine/objects/Known.h"
#include "game/services/ads/AdsModule.h"

namespace VModules::Ads {

static const Known<InterstitialHandler> known("InterstitialHandler");

using enum InterstitialAdsCallbackData::ECallbackType;

void InterstitialHandler::Init() {
    AdService::Own().SetInterstitialListener(this);
}

void InterstitialHandler::OnDestroy() {
    // The service is asked for only while it is plugged. Clearing the listener keeps it from
    // calling a destroyed handler.
    if (AdService::isPlugged()) AdService::Own().SetInterstitialListener(nullptr);
}

void InterstitialHandler::OnWillShowVideo() {
    m_isShowingVideo = true;
    Invoke({AdStartShow});
}

void InterstitialHandler::Invoke(const InterstitialAdsCallbackData& callback) {
    AdsModule::InvokeInterstitialCallback(callback);
}

void InterstitialHandler::InterstitialAdReadyEvent() {
    Report({AdAvailable});
}

void InterstitialHandler::InterstitialAdLoadFailedEvent(const std::string& error) {
    Report({AdNotAvailable, error});
}

void InterstitialHandler::InterstitialAdClosedEvent() {
    ReportAdEnded({AdEndSucceded});
}

void InterstitialHandler::InterstitialAdShowFailedEvent(const std::string& error) {
    ReportAdEnded({AdEndFail, error});
}

void InterstitialHandler::InterstitialAdClickedEvent() {
    Report({AdClicked});
}

// The flag falls before anything is reported. The end comes first and then AdNotAvailable, since
// the ad just used cannot be shown again; a later ready event makes ads available once more.
void InterstitialHandler::ReportAdEnded(InterstitialAdsCallbackData end) {
    m_isShowingVideo = false;
    Report(std::move(end));
    Report({AdNotAvailable});
}

}  // namespace VModules::Ads
