/*
 * Drives the ad service and turns its callbacks into events, one set for interstitials and one for
 * rewarded videos. Initialize creates a single persistent object that carries the module and both
 * handlers, and has to succeed before an ad can be loaded or shown. A show is checked against the
 * service and the handler of its kind, then the tracker and the handler are prepared, and the
 * service is asked last. Callbacks come back through the two Invoke functions, which share
 * Dispatch.
 */
#include "game/services/ads/AdsModule.h"

#include "engine/device/Application.h"
#include "engine/device/DeviceFacts.h"
#include "engine/objects/EnumNames.h"
#include "engine/objects/Known.h"
#include "engine/scenes/Scenes.h"
#include "game/core/tracking/ModuleLog.h"
#include "game/services/PausePlace.h"
#include "game/services/ads/AdsModuleSettings.h"
#include "game/services/consent/UserConsentModule.h"

namespace VModules::Ads {

static const Known<AdsModule> known("AdsModule");

namespace {

/// What both kinds of ad report alike.
template <class Events>
void Dispatch(const char* prefix, const auto& callback, bool (*isAvailable)()) {
    using Type = decltype(callback.callbackType);
    // The two kinds of callback have enums of their own, so the type is taken from the callback.
    // Each enum must have all the names used below.
    Type type = callback.callbackType;
    if (callback.error)
        AdsDebug::LogWarning("{0}{1} error: {2}", prefix, EnumName(type), *callback.error);
    else
        AdsDebug::Log("{0}{1}", prefix, EnumName(type));
    // The callback may have waited in a handler's queue, so the service is asked again. An
    // AdAvailable can therefore announce false if the ad has gone in the meantime.
    if (type == Type::AdAvailable || type == Type::AdNotAvailable)
        Events::OnAvailabilityChanged(isAvailable());
    if (type == Type::AdStartShow) Events::OnAdStartShow();
    if (type == Type::AdEndSucceded) Events::OnAdEndSuccess();
    if (type == Type::AdEndFail) Events::OnAdEndFail(callback.error.value_or(""));
    if (type == Type::AdClicked) Events::OnAdClicked();
}

// Returns false so that a caller can log the reason and give up in one statement.
bool Refuse(const char* why) {
    AdsDebug::LogWarning(why);
    return false;
}

}  // namespace

// Starting

bool AdsModule::Initialize() {
    if (m_instance) return Refuse("AdsModule is already initialized");
    // Set before the rest of the start, since the availability checks at the end of
    // InternalInitialize go through m_instance.
    m_instance = &Create<AdsModule>("__AdsModule__");
    m_instance->InternalInitialize();
    return true;
}

void AdsModule::InternalInitialize() {
    Scenes::MakePersistent(object());
    m_settings = AdsModuleSettings::Load();
    // The tracker and the application key come from the settings, so there is nothing to start
    // with when they are absent.
    if (!m_settings) throw std::runtime_error("Ads Module was not setup!");
    m_tracker = m_settings->adsModuleTracker;

    AdService& service = AdService::Own();
    service.TrackNetworkState(m_settings->shouldTrackNetworkState);
    m_interstitialHandler = &object().Add<InterstitialHandler>();
    m_interstitialHandler->Init();
    // Once this is set, isWorking() is true. It comes after the interstitial handler, so whoever
    // passes that check finds both.
    m_rewardedVideoHandler = &object().Add<RewardedVideoHandler>();
    m_rewardedVideoHandler->Init();
    service.UseClientSideCallbacks();
    // Takes both the setting and a debug build, so a release build with debugMode left on doesn't
    // do it.
    if (m_settings->debugMode && DeviceFacts::Own().isDebugBuild) service.DebugAdapters();
    // A later answer is handed on whenever the consent dialog closes; the direct call below gives
    // the service the present one before it is initialized.
    UserConsentModule::personalizedAds.onClose.Add({this, &SetConsent});
    SetConsent();
    service.Initialize(m_settings->applicationKey(), {"interstitial", "rewardedvideo"});

    // The place is 10 on pause and -10 on resume: the ads are paused before the analytics at 20
    // and 30, and resumed after them.
    Application::paused.Add(PausePlace::adsModule, this, &AdsModule::OnPaused);
    Application::resumed.Add(-PausePlace::adsModule, this, &AdsModule::OnResumed);
    // Tells those who began listening before the start, such as AdsManager, what the state is now,
    // without waiting for the first callback.
    Interstitial::OnAvailabilityChanged(IsInterstitialAvailable());
    RewardedVideo::OnAvailabilityChanged(IsRewardedVideoAvailable());
    AdsDebug::Log("Initialized");
}

void AdsModule::SetConsent() {
    bool consent = UserConsentModule::personalizedAds.consent();
    AdService::Own().SetConsent(consent);
    // The metadata asks the opposite question, so consent given is sent as "false" and consent
    // refused as "true".
    AdService::Own().SetMetadata("DO_NOT_SELL", consent ? "false" : "true");
    AdsDebug::Log("Set consent (GDPR & CCPA): {0}", consent);
}

// With the setting off, neither pause nor resume reaches the service.
void AdsModule::OnPaused() {
    if (m_settings->handleApplicationPauseAutomatically) AdService::Own().SetPaused(true);
}

void AdsModule::OnResumed() {
    if (m_settings->handleApplicationPauseAutomatically) AdService::Own().SetPaused(false);
}

std::string AdsModule::GetAdvertiserId() {
    return AdService::Own().GetAdvertiserId();
}

void AdsModule::PrintIntegrationValidation() {
    AdsDebug::Log(
        "Printing Integration validation. This will only be visible on the native side. Please use XCode or "
        "Android Studio.");
    AdService::Own().ValidateIntegration();
}

// Showing

bool AdsModule::IsInterstitialAvailable() {
    return isWorking() && AdService::Own().IsInterstitialReady();
}

bool AdsModule::IsRewardedVideoAvailable() {
    return isWorking() && AdService::Own().IsRewardedVideoAvailable();
}

// Also false before the module has started. True means only that loading was requested; the result
// arrives as an availability event.
bool AdsModule::LoadInterstitial() {
    if (!isWorking() || IsInterstitialAvailable()) return false;
    AdsDebug::Log("Load Interstitial");
    AdService::Own().LoadInterstitial();
    return true;
}

bool AdsModule::ShowInterstitial(const std::optional<std::string>& placement) {
    if (!IsInterstitialAvailable()) return Refuse("No interstitial available");
    if (m_instance->m_interstitialHandler->IsShowingVideo())
        return Refuse("Cannot start new interstitial before finishing the previous video.");
    // Set before the service is called, because the tracker puts this placement into the started
    // event and those that follow.
    m_instance->m_tracker->SetPlacement(placement);
    AdsDebug::Log("Show Interstitial: placement = {0}", placement.value_or(""));
    // The handler is told first, so that it is prepared before the service can send a callback
    // about this show.
    m_instance->m_interstitialHandler->OnWillShowVideo();
    AdService::Own().ShowInterstitial();
    return true;
}

// Keeps the same order as ShowInterstitial: both checks, then tracker and handler, and the service
// last.
bool AdsModule::ShowRewardedVideo(const std::optional<std::string>& placement) {
    if (!IsRewardedVideoAvailable()) return Refuse("Rewarded video not available");
    if (m_instance->m_rewardedVideoHandler->IsShowingVideo())
        return Refuse("Cannot start new rewarded video before finishing the previous video.");
    AdsDebug::Log("Show Rewarded Video: placement = {0}", placement.value_or(""));
    m_instance->m_tracker->SetPlacement(placement);
    m_instance->m_rewardedVideoHandler->OnWillShowVideo();
    AdService::Own().ShowRewardedVideo();
    return true;
}

void AdsModule::InvokeInterstitialCallback(const InterstitialAdsCallbackData& callback) {
    Dispatch<Interstitial>("Interstitial: ", callback, IsInterstitialAvailable);
}

void AdsModule::InvokeRewardedVideoCallback(const RewardedAdsCallbackData& callback) {
    // The shared events go out first. A reward exists only for videos, so it is handled here and
    // not in Dispatch, and its placement may be empty.
    Dispatch<RewardedVideo>("Rewarded Video: ", callback, IsRewardedVideoAvailable);
    if (callback.callbackType == RewardedAdsCallbackData::ECallbackType::AdRewardReceived)
        RewardedVideo::OnAdRewarded(callback.pacement);
}

}  // namespace VModules::Ads
