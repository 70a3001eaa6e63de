#pragma once

#include <optional>
#include <string>

#include "engine/objects/Component.h"
#include "engine/objects/Event.h"
#include "game/services/ads/InterstitialHandler.h"
#include "game/services/ads/RewardedVideoHandler.h"

namespace VModules::Ads {

class AdsModuleSettings;
class AdsModuleTracker;

/// Runs the ad service and tells on the main thread what it reports. The game goes through `AdsManager`.
class AdsModule : public Component {
public:
    static constexpr const char* VERSION = "2.7.10";

    using OnAvailabilityChanged = Event<bool>;
    using OnAdStartShow = Event<>;
    using OnAdEndSuccess = Event<>;
    using OnAdEndError = Event<const std::string&>;
    using OnAdClick = Event<>;
    using OnAdRewarded = Event<const std::optional<AdPlacement>&>;

    /// Each kind of ad has its own.
    template <class Kind>
    struct Events {
        static inline AdsModule::OnAvailabilityChanged OnAvailabilityChanged;
        static inline AdsModule::OnAdStartShow OnAdStartShow;
        static inline AdsModule::OnAdEndSuccess OnAdEndSuccess;
        static inline OnAdEndError OnAdEndFail;
        static inline OnAdClick OnAdClicked;
    };
    struct Interstitial : Events<Interstitial> {};
    struct RewardedVideo : Events<RewardedVideo> {
        static inline AdsModule::OnAdRewarded OnAdRewarded;
    };

    /// False when it was started before. Throws without its settings.
    static bool Initialize();
    static bool IsInitialized() { return static_cast<bool>(m_instance); }

    static bool IsInterstitialAvailable();
    static bool IsRewardedVideoAvailable();
    /// False when one is ready already.
    static bool LoadInterstitial();
    /// Whether the show has started.
    static bool ShowInterstitial(const std::optional<std::string>& placement);
    static bool ShowRewardedVideo(const std::optional<std::string>& placement);

    /// Hands the player's answer on personalised ads to the service.
    static void SetConsent();
    static std::string GetAdvertiserId();
    static void PrintIntegrationValidation();

    // For the handlers
    static void InvokeInterstitialCallback(const InterstitialAdsCallbackData& callback);
    static void InvokeRewardedVideoCallback(const RewardedAdsCallbackData& callback);

private:
    /// Whether the start has got as far as the service.
    static bool isWorking() { return m_instance && m_instance->m_rewardedVideoHandler; }
    void InternalInitialize();
    void OnPaused();
    void OnResumed();

    Ref<AdsModuleSettings> m_settings;
    Ref<InterstitialHandler> m_interstitialHandler;
    Ref<RewardedVideoHandler> m_rewardedVideoHandler;
    Ref<AdsModuleTracker> m_tracker;

    static inline Ref<AdsModule> m_instance;
};

}  // namespace VModules::Ads

using VModules::Ads::AdsModule;
