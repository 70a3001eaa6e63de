/*
 * Counts decided series down to the next interstitial and waits while one is on screen.
 * DecreaseFightsCount lowers a counter kept with the player, NeedToShowInterstitial reads it, and
 * ShowInterstitials asks AdsManager for the ad. AdStateChanged tells the waiting task through a
 * shared flag when the ad is over.
 */
#include "game/services/ads/InterstitialAdsLogic.h"

#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "game/configuration/Config.h"
#include "game/player/Player.h"
#include "game/services/ads/AdsManager.h"

bool InterstitialAdsLogic::areShown() {
    const auto* settings = Config::AdSettings();
    return settings && settings->interstitialsEnabled && !Player::ads().iapPurchaseMade &&
           !Player::ads().noAdsPurchased;
}

void InterstitialAdsLogic::DecreaseFightsCount() {
    const auto* settings = Config::AdSettings();
    if (!settings) return;
    int& left = Player::ads().fightsToShowInterstitial;
    // A used-up counter draws a new distance before this series is counted. If 3 is drawn, 2 is
    // stored, and the ad is due once two more series have been decided.
    if (left <= 0)
        left = Random::Game().Range(settings->interstitialsMinFights, settings->interstitialsMaxFights);
    --left;
    Log::In("ads").Info("Fights to show interstitial: {0}", left);
}

bool InterstitialAdsLogic::NeedToShowInterstitial() const {
    return areShown() && Player::ads().fightsToShowInterstitial <= 0;
}

Task<> InterstitialAdsLogic::ShowInterstitials() {
    // The task holds its own share of the flag, so it can go on reading it after this object is
    // gone. The destructor sets the flag to false, which ends the wait.
    auto showingAd = m_showingAd;
    if (!AdsManager::IsAdAvailable(AdType::Interstitial)) co_return;
    if (!AdsManager::ShowInterstitial(this, {"result", "forced_video"})) co_return;
    while (*showingAd) co_await EndOfFrame();
}

// Any state but Started ends the wait, so a failed ad does not hold up the task.
void InterstitialAdsLogic::AdStateChanged(AdState state, const AdReward&) {
    *m_showingAd = state == AdState::Started;
}
