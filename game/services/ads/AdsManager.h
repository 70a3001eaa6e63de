#pragma once

#include <optional>
#include <string>

#include "game/core/EventManager.h"
#include "game/core/Singleton.h"
#include "game/services/ads/IAdDelegate.h"

struct AdPlacement;

namespace AdEvents {
struct OnAdAvailabilityChanged : GameEvent {
    OnAdAvailabilityChanged(AdType type, bool available) : type(type), available(available) {}
    AdType type;
    bool available;
};
}  // namespace AdEvents

namespace GameEvents {
/// The player has bought the ads off.
struct NoAdsPurchased : GameEvent {};
}  // namespace GameEvents

/// Shows ads, and stops the game's time while one is seen. What a video earns is granted by its delegate, and
/// when that has gone with its screen, by the prize that it has left here.
class AdsManager : public Singleton<AdsManager> {
public:
    /// Starts the ads module; later calls do nothing.
    static void Setup();

    static bool IsAdAvailable(AdType type);
    /// Whether the show has started. A refused one changes nothing. There may be no delegate.
    static bool ShowRewardedVideo(IAdDelegate* adDelegate, const AdAnalytics& adAnalytics,
                                  const std::optional<std::string>& placement = {});
    static bool ShowInterstitial(IAdDelegate* adDelegate, const AdAnalytics& adAnalytics,
                                 const std::optional<std::string>& placement = {});
    /// An interstitial is available only after this, some frames later, for one show.
    static void LoadInterstital();
    static void SetDelegate(IAdDelegate* adDelegate);

    static void OnNoAdsPurchased();
    static void Pause();
    static void Resume();
    static std::string GetAdsCountWatchedLabel();

    void OnCreate() override { m_living = this; }

private:
    friend class IAdDelegate;

    bool Show(AdType type, IAdDelegate* adDelegate, const AdAnalytics& adAnalytics,
              const std::optional<std::string>& placement);
    void UpdateAdState(AdState state, const AdReward& reward = {});
    bool HasDelegate() const;
    void Finish(AdState state);

    void OnInterstitialAvailabilityChanged(bool available);
    void OnInterstitialAdShowStarted();
    void OnInterstitialAdShowFailed(const std::string& error);
    void OnInterstitialAdShowSuccess();
    void OnRewardedVideoAvailabilityChanged(bool available);
    void OnRewardedVideoAdShowStarted();
    void OnRewardedAdEndFailed(const std::string& error);
    void OnRewardedAdEndSuccess();
    void OnRewardedAdRewarded(const std::optional<AdPlacement>& placement);

    bool m_initialized = false;
    bool m_rewardedAdAvailable = false;
    bool m_interstitialAvailable = false;
    IAdDelegate* m_delegate = nullptr;  // of the ad that was shown last; its destructor takes it out
    AdPrize m_latePrize;                // of the video that was shown last
    AdAnalytics m_adAnalytics;

    static inline Ref<AdsManager> m_living;  // for those who must not make one by asking
};
