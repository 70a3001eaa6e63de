/*
 * Turns the service's calls about rewarded videos into messages for AdsModule. OnWillShowVideo
 * clears what the last video left behind, and the service's events then fill in the closed and
 * rewarded flags, the error and the placement under one lock. The closing and the reward may come
 * in either order, and TryReward reports the reward when both are there.
 */
#include "game/services/ads/RewardedVideoHandler.h"

#include "engine/objects/Known.h"
#include "game/services/ads/AdsModule.h"

namespace VModules::Ads {

static const Known<RewardedVideoHandler> known("RewardedVideoHandler");

using enum RewardedAdsCallbackData::ECallbackType;

void RewardedVideoHandler::Init() {
    AdService::Own().SetRewardedVideoListener(this);
}

void RewardedVideoHandler::OnDestroy() {
    if (AdService::isPlugged()) AdService::Own().SetRewardedVideoListener(nullptr);
}

void RewardedVideoHandler::OnWillShowVideo() {
    {
        // The lock covers only the reset and is released before Invoke, so the module's callback
        // runs without it.
        std::lock_guard lock(m_lockObject);
        m_isVideoClosed = m_isRewardedReceived = false;
        m_currentError.reset();
        m_currentPlacement.reset();
        m_isShowingVideo = true;
    }
    Invoke({AdStartShow});
}

void RewardedVideoHandler::Invoke(const RewardedAdsCallbackData& callback) {
    AdsModule::InvokeRewardedVideoCallback(callback);
}

void RewardedVideoHandler::RewardedVideoAvailabilityChangedEvent(bool canShowAd) {
    Report({canShowAd ? AdAvailable : AdNotAvailable});
}

void RewardedVideoHandler::RewardedVideoAdClosedEvent() {
    std::lock_guard lock(m_lockObject);
    m_isVideoClosed = true;
    ReportAdEnded();
}

// The video is not marked as closed here, so TryReward, called at the end, reports no reward for a
// failed show.
void RewardedVideoHandler::RewardedVideoAdShowFailedEvent(const std::string& error) {
    std::lock_guard lock(m_lockObject);
    m_currentError = error;
    ReportAdEnded();
}

// If the video is still open, the placement is kept and the reward waits for the closing. If it
// has closed already, the reward is reported at once.
void RewardedVideoHandler::RewardedVideoAdRewardedEvent(const std::optional<AdPlacement>& placement) {
    std::lock_guard lock(m_lockObject);
    m_isRewardedReceived = true;
    m_currentPlacement = placement;
    TryReward();
}

void RewardedVideoHandler::RewardedVideoAdClickedEvent(const std::optional<AdPlacement>& placement) {
    Report({AdClicked, {}, placement});
}

// The end is reported before the reward. With a reward that came early, closing gives
// AdEndSucceded and then AdRewardReceived.
void RewardedVideoHandler::ReportAdEnded() {
    m_isShowingVideo = false;
    Report({m_currentError ? AdEndFail : AdEndSucceded, m_currentError});
    TryReward();
}

void RewardedVideoHandler::TryReward() {
    if (!m_isVideoClosed || !m_isRewardedReceived) return;
    // Both flags fall before the report, so a second closing or reward event alone cannot report
    // the same reward again.
    m_isVideoClosed = m_isRewardedReceived = false;
    Report({AdRewardReceived, {}, m_currentPlacement});
}

}  // namespace VModules::Ads
