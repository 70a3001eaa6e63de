/*
 * Keeps ad counters, flags and times in plain fields that other code reads and writes directly,
 * and hands each of them to a visitor by name. The record holds no rule about when an ad is due;
 * its one derived figure is computed on demand.
 */
#pragma once

#include <cstdint>

#include "game/core/Amounts.h"

/// What is saved of ads: the player's consent, what was watched, and whether they were bought off.
struct Ads {
    bool consentPopupShown = false;
    bool consentGiven = false;
    // Starts at -1, not 0, so a new record differs from one in which 0 was stored.
    int fightsToShowInterstitial = -1;
    bool iapPurchaseMade = false;
    int ads_free_box = 0;
    bool ad_opened_free_box = false;
    int ads_rewarded = 0;
    int ads_forced = 0;
    int prize_machine_used = 0;
    int prize_machine_rewards = 0;
    bool noAdsPurchased = false;
    int64_t noAdsShowTimestamp = 0;  // seconds since 1970 on the device's clock, 0 for never
    int fightsWithoutWatchingAds = 0;
    int64_t dailyRewardShowTimestamp = 0;  // likewise
    int dailyRewardShowCount = 0;
    int dailyRewardWatchedCount = 0;
    int additionalRewardCount = 0;
    int prizeMachineCount = 0;
    int restoreRepCount = 0;
    int freeBoxAdCount = 0;
    int doubleRewardCount = 0;

    // Computed from its two parts, so it cannot drift from them and needs no entry in Describe: 3
    // rewarded and 2 forced ads give 5.
    int ads_total() const { return Amounts::Sum(ads_rewarded, ads_forced); }

    // A field that is not listed here is not saved. The quoted names are the keys, so renaming one
    // cuts off the value stored under the old name.
    static void Describe(auto& ads) {
        ads("consentPopupShown", &Ads::consentPopupShown);
        ads("consentGiven", &Ads::consentGiven);
        ads("fightsToShowInterstitial", &Ads::fightsToShowInterstitial);
        ads("iapPurchaseMade", &Ads::iapPurchaseMade);
        ads("ads_free_box", &Ads::ads_free_box);
        ads("ad_opened_free_box", &Ads::ad_opened_free_box);
        ads("ads_rewarded", &Ads::ads_rewarded);
        ads("ads_forced", &Ads::ads_forced);
        ads("prize_machine_used", &Ads::prize_machine_used);
        ads("prize_machine_rewards", &Ads::prize_machine_rewards);
        ads("noAdsPurchased", &Ads::noAdsPurchased);
        ads("noAdsShowTimestamp", &Ads::noAdsShowTimestamp);
        ads("fightsWithoutWatchingAds", &Ads::fightsWithoutWatchingAds);
        ads("dailyRewardShowTimestamp", &Ads::dailyRewardShowTimestamp);
        ads("dailyRewardShowCount", &Ads::dailyRewardShowCount);
        ads("dailyRewardWatchedCount", &Ads::dailyRewardWatchedCount);
        ads("additionalRewardCount", &Ads::additionalRewardCount);
        ads("prizeMachineCount", &Ads::prizeMachineCount);
        ads("restoreRepCount", &Ads::restoreRepCount);
        ads("freeBoxAdCount", &Ads::freeBoxAdCount);
        ads("doubleRewardCount", &Ads::doubleRewardCount);
    }
};
