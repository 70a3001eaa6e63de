/*
 * Decides when the main menu offers a gift and keeps the numbers behind that in the player's saved
 * ads data. Fights raise a counter once the delay since the last offer is over, a watched rewarded
 * ad clears it, and the offer is due when it reaches the configured count. InnerShow checks all
 * this again after a short wait, starts a new delay and opens the popup.
 */
#include "game/economy/prizes/DailyRewardController.h"

#include "engine/base/Random.h"
#include "engine/objects/Known.h"
#include "game/configuration/Config.h"
#include "game/economy/rewards/RewardOpening.h"
#include "game/economy/rewards/RewardsManager.h"
#include "game/player/Player.h"
#include "game/services/ads/AdsManager.h"
#include "game/services/analytics/AnalyticsController.h"
#include "game/services/analytics/UtcSeconds.h"
#include "game/ui/popups/PopupsManager.h"

static const Known<DailyRewardController> known("DailyRewardController");

// The null check on AdSettings has to stay ahead of the two Enough calls, which dereference it.
bool DailyRewardController::needToShow() {
    // An opening that still loads would hide the popup.
    return Player::progress().m_isNotFirstSession && IsMainMenuOnTop() && !RewardOpening::isRunning() &&
           AdsManager::IsAdAvailable(AdType::RewardedAd) && Config::AdSettings() && EnoughTimePassed() &&
           EnoughAdsSkipped();
}

bool DailyRewardController::EnoughTimePassed() {
    int64_t& last = Player::ads().dailyRewardShowTimestamp;
    last = std::min(last, UtcSeconds());  // the clock may have been ahead once
    // A stamp of 0 or less is due at once. Otherwise the delay must be exceeded: with 3600
    // seconds, 3600 is too early and 3601 will do.
    return last <= 0 ||
           Config::AdSettings()->dailyGiftDelay.secondsValue < static_cast<float>(UtcSeconds() - last);
}

bool DailyRewardController::EnoughAdsSkipped() {
    return Player::ads().fightsWithoutWatchingAds >= Config::AdSettings()->dailyGiftFightCount;
}

void DailyRewardController::OnFightFinished(bool watchedAnyRewardedAd) {
    // Fights during the delay are not counted, so the required number has to be played after it.
    if (!Player::progress().m_isNotFirstSession || !Config::AdSettings() || !EnoughTimePassed()) return;
    if (watchedAnyRewardedAd && !Player::ads().noAdsPurchased) return;
    ++Player::ads().fightsWithoutWatchingAds;
    Player::Save();
}

void DailyRewardController::OnWatchRewardedAd() {
    if (std::exchange(Player::ads().fightsWithoutWatchingAds, 0) > 0) Player::Save();
}

Task<> DailyRewardController::InnerShow() {
    // A menu that has just opened is still filling up, and the popup would keep that as its background.
    const Ref<DailyRewardController> self = this;
    co_await RealSeconds(0.6);
    // The reference is empty if the controller was destroyed during the wait, and its members must
    // not be touched then.
    if (!self) co_return;
    // Whoever has gone elsewhere meanwhile gets it when he is back.
    m_showOnce = needToShow();
    if (!m_showOnce) co_return;
    // Saved before the popup opens, so quitting while it is open does not bring the offer straight
    // back.
    Player::ads().dailyRewardShowTimestamp = UtcSeconds();
    Player::ads().fightsWithoutWatchingAds = 0;
    Player::Save();
    co_await PopupsManager::Show(dynamic_cast<UnmanagedPopup<>&>(*m_popup));
}

std::optional<Rewards::Reward> DailyRewardController::ChooseGift() {
    const std::vector<std::string>& ids = Config::AdSettings()->dailyGiftRewardList;
    std::optional<Rewards::Reward> gift;
    // An empty list is not drawn from, and a drawn id may still yield no reward; both cases end in
    // the error below.
    if (!ids.empty()) gift = RewardsManager::GetReward(Random::Game().Among(ids));
    if (!gift) Log::Error("no rewards for daily gift");
    return gift;
}

void DailyRewardController::OnShown(const std::optional<Rewards::Reward>& gift) {
    const int number = ++Player::ads().dailyRewardShowCount;
    Player::Save();
    AnalyticsController::LogEvent(
        AnalyticsFlag::ServerEvent, "ADS_POPUP_SHOWN",
        {{"type", "daily_reward"}, {"number", number}, {"reward", gift ? gift->GetTextType() : ""}});
}

void DailyRewardController::Claim(const Rewards::Reward& gift, std::string_view reason) {
    ++Player::ads().dailyRewardWatchedCount;
    RewardsManager::ApplyReward(gift, reason);
}
