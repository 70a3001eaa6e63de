#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/outside/Outside.h"

/// What a video was watched for, as the service knows it.
struct AdPlacement {
    std::string rewardName;
    int rewardAmount = 0;
    std::string placementName;
};

/// Finds ads and shows them. It calls its listeners on any thread.
class AdService : public Outside<AdService> {
public:
    class InterstitialListener {
    public:
        virtual ~InterstitialListener() = default;
        virtual void InterstitialAdReadyEvent() = 0;
        virtual void InterstitialAdLoadFailedEvent(const std::string& error) = 0;
        virtual void InterstitialAdClosedEvent() = 0;
        virtual void InterstitialAdShowFailedEvent(const std::string& error) = 0;
        virtual void InterstitialAdClickedEvent() = 0;
    };
    class RewardedVideoListener {
    public:
        virtual ~RewardedVideoListener() = default;
        virtual void RewardedVideoAvailabilityChangedEvent(bool canShowAd) = 0;
        virtual void RewardedVideoAdClosedEvent() = 0;
        virtual void RewardedVideoAdShowFailedEvent(const std::string& error) = 0;
        /// Before or after the video has closed.
        virtual void RewardedVideoAdRewardedEvent(const std::optional<AdPlacement>& placement) = 0;
        virtual void RewardedVideoAdClickedEvent(const std::optional<AdPlacement>& placement) = 0;
    };

    /// Once these have returned, the listener before is called no more. There may be none.
    virtual void SetInterstitialListener(InterstitialListener* listener) = 0;
    virtual void SetRewardedVideoListener(RewardedVideoListener* listener) = 0;

    virtual void TrackNetworkState(bool isOn) = 0;
    virtual void DebugAdapters() = 0;
    virtual void UseClientSideCallbacks() = 0;
    virtual void SetConsent(bool isGiven) = 0;
    virtual void SetMetadata(const std::string& key, const std::string& value) = 0;
    virtual void Initialize(const std::string& applicationKey, const std::vector<std::string>& adUnits) = 0;

    virtual bool IsInterstitialReady() = 0;
    virtual void LoadInterstitial() = 0;
    virtual void ShowInterstitial() = 0;
    virtual bool IsRewardedVideoAvailable() = 0;
    virtual void ShowRewardedVideo() = 0;

    virtual void SetPaused(bool isPaused) = 0;
    virtual std::string GetAdvertiserId() = 0;
    virtual void ValidateIntegration() = 0;
};
