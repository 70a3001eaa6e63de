/*
 * Defines the message that describes each step of a rewarded video, and the handler that gathers
 * closing, error and reward of the current video until they can be reported.
 */
#pragma once

#include "engine/outside/AdService.h"
#include "game/services/ads/AdHandler.h"

namespace VModules::Ads {

struct RewardedAdsCallbackData {
    enum class ECallbackType {
        AdAvailable,
        AdNotAvailable,
        AdStartShow,
        AdEndSucceded,
        AdEndFail,
        AdRewardReceived,
        AdClicked,
    };

    ECallbackType callbackType;
    // Set for AdEndFail only, with the text the service gave.
    std::optional<std::string> error;
    // Filled in for a reward and for a click, if the service named a placement; the other messages
    // leave it empty.
    std::optional<AdPlacement> pacement;
};

/// Listens to the service for videos. A reward counts once, when the video is both closed and rewarded.
class RewardedVideoHandler : public AdHandler<RewardedAdsCallbackData>,
                             public AdService::RewardedVideoListener {
public:
    void Init();
    void OnWillShowVideo();

    void RewardedVideoAvailabilityChangedEvent(bool canShowAd) override;
    void RewardedVideoAdClosedEvent() override;
    void RewardedVideoAdShowFailedEvent(const std::string& error) override;
    void RewardedVideoAdRewardedEvent(const std::optional<AdPlacement>& placement) override;
    void RewardedVideoAdClickedEvent(const std::optional<AdPlacement>& placement) override;

    void OnDestroy() override;

protected:
    void Invoke(const RewardedAdsCallbackData& callback) override;

private:
    // With the lock held
    void ReportAdEnded();
    // Does nothing until both flags are set, so it may be called after either event.
    void TryReward();

    // These four belong to the video on show. They are written under the lock and reset by
    // OnWillShowVideo, so that nothing from one video counts for the next.
    std::optional<std::string> m_currentError;
    std::optional<AdPlacement> m_currentPlacement;
    bool m_isVideoClosed = false;
    bool m_isRewardedReceived = false;
};

}  // namespace VModules::Ads
