/*
 * Plays test ads in a scene of buttons and checks what the asker, the game clock, the player's
 * counters and the analytics make of them. Begin loads the ad settings and opens the scene; a tap
 * or a direct call to AdsManager starts an ad; AwaitEnd waits until it is gone and time runs
 * again. TestAds::switches decides beforehand how the ad behaves, so it is set before the ad
 * starts. The buttons write what they hear into one label, which Told reads and empties.
 */
#include <thread>

#include "engine/device/Screen.h"
#include "engine/ui/Label.h"
#include "engine/ui/Pointers.h"
#include "engine/ui/Reach.h"
#include "game/player/Player.h"
#include "game/services/ads/AdsManager.h"
#include "game/services/ads/InterstitialAdsLogic.h"
#include "game/services/ads/RewardedVideoHandler.h"
#include "tests/HeardLog.h"
#include "tests/game/services/ServicesTest.h"

using testing::ElementsAre;

class AdsTest : public ServicesTest {
protected:
    void Begin() {
        Start({.rows = R"({ "ads": { "ads": { "interstitialsEnabled": true, "interstitialsMinFights": 3,
                                              "interstitialsMaxFights": 6 } } })"});
        Open("ServicesTryout");
    }
    /// What the buttons have heard since the last call.
    static std::string Told() {
        // Emptying the label means that a second call returns only what is new: first "Started",
        // later "Succeeded Rewarded".
        std::string told = Text("Told");
        FindObject("Told")->Get<Label>()->text("");
        return told;
    }
    // Waits a little first, since an ad that has not appeared yet would already count as gone. A
    // failed ASSERT leaves only this helper, not the test that called it.
    static void AwaitEnd() {
        Pass(0.2f);
        ASSERT_TRUE(UntilGone("TestAd"));
        EXPECT_EQ(Clock::timeScale(), 1);
    }
};

TEST_F(AdsTest, AVideoStopsTheGameForFiveSecondsOfItsOwnAndPaysOnce) {
    Begin();
    Settle();
    UsePhone();
    Tap("TryVideo");
    EXPECT_EQ(Clock::timeScale(), 0);
    EXPECT_FALSE(CanTap("TryAge"));
    Tap("TestAd/Page/Stage");
    // One frame of 60 seconds must not use up the ad's five: after 4.5 more seconds the asker has
    // still heard only the start.
    Frame::Run(60);  // after a hidden window
    Pass(4.5f);
    EXPECT_EQ(Told(), "Started");
    // Even 40 to the left of its place the countdown has to lie inside the safe area.
    EXPECT_GT(Reach::For("Mark/Countdown").place.x - 40, Screen::safeArea().min.x);
    AwaitEnd();
    EXPECT_EQ(Told(), "Succeeded Rewarded");
    EXPECT_EQ(Player::ads().ads_rewarded, 1);
    EXPECT_THAT(NamesAt("product analytics", "ADS"),
                ElementsAre("ADS_AD_STARTED", "ADS_AD_CLICKED", "ADS_AD_OVER", "ADS_AD_REWARDED"));
    EXPECT_EQ(EventsAt("product analytics", "ADS").back().properties,
              (ValueMap{{"placement", Value()}, {"type", "rewarded"}}));
}

TEST_F(AdsTest, EveryWayAVideoEndsLeavesARunningGame) {
    using Reward = TestAds::Reward;
    // The reward may come before or after closing and is told last either way. Closing early, by
    // button or by Back, still succeeds but pays nothing.
    const struct {
        TestAds::Switches switches;
        std::function<void()> act;
        const char* told;
    } cases[] = {
        {{.endsAtOnce = true}, nullptr, "Started Succeeded Rewarded"},
        {{.endsAtOnce = true, .reward = Reward::AfterClosing}, nullptr, "Started Succeeded Rewarded"},
        {{.endsAtOnce = true, .reward = Reward::Never}, nullptr, "Started Succeeded"},
        {{.showFails = true}, nullptr, "Started Failed"},
        {{}, [] { Tap("CloseAdButton"); }, "Started Succeeded"},
        {{}, Back, "Started Succeeded"},
    };
    Begin();
    for (auto& [switches, act, told] : cases) {
        TestAds::switches = switches;
        // A video that was shown sets this to 0; one that failed to show leaves the 2.
        Player::ads().fightsToShowInterstitial = 2;
        double began = Clock::realTime();
        Tap("TryVideo");
        if (act) act();
        AwaitEnd();
        // AwaitEnd alone takes 0.2 seconds, so this leaves little room for an ad that lingers.
        EXPECT_LT(Clock::realTime() - began, 0.6) << told;
        EXPECT_EQ(Told(), told);
        EXPECT_EQ(Player::ads().fightsToShowInterstitial, switches.showFails ? 2 : 0) << told;
    }
}

TEST_F(AdsTest, TwoFingersOnTwoButtonsPayTheFirst) {
    Begin();
    Pass(0.5f);
    // Both places are looked up before the first touch, while no ad covers the buttons.
    Vector2 first = Reach::For("TryVideo").place, second = Reach::For("TryOtherVideo").place;
    TestAds::switches.endsAtOnce = true;
    HeardLog log;
    Pointers::multiTouch(true);
    // Both fingers are down before either is lifted, so the second button already holds its press
    // when the first video begins. Its request must then be refused with a single log line.
    Pointers::Down(1, first);
    Pointers::Down(2, second);
    Pointers::Up(1, first);
    Pointers::Up(2, second);
    AwaitEnd();
    EXPECT_EQ(Told(), "Started Succeeded Rewarded");
    EXPECT_EQ(Player::ads().ads_rewarded, 1);
    EXPECT_THAT(log.lines, ElementsAre(testing::HasSubstr("Cannot start new rewarded video")));
}

TEST_F(AdsTest, TheGameGoesOnWhenWhoeverAskedIsGoneOrFails) {
    struct Failing : IAdDelegate {
        void AdStateChanged(AdState, const AdReward&) override { throw std::runtime_error("broken"); }
    };
    Begin();
    TestAds::switches.endsAtOnce = true;
    Tap("TryVideo");
    // The object that asked disappears while its video runs; the video must still end and let time
    // go on.
    Destroy(FindObject("Tryout"));
    AwaitEnd();

    HeardLog log;
    auto failing = std::make_unique<Failing>();
    AdsManager::ShowRewardedVideo(failing.get(), {});
    AwaitEnd();
    AdsManager::ShowRewardedVideo(failing.get(), {});
    failing.reset();
    AwaitEnd();
    // The first video throws on Started, Succeeded and Rewarded. The second throws only on
    // Started, because the delegate is gone before the rest: 3 + 1 = 4.
    EXPECT_EQ(log.lines.size(), 4u);
}

TEST_F(AdsTest, TheFifthAdIsToldToTwoServicesAndTheTwentiethToOne) {
    Begin();
    Settle();
    TestAds::switches.endsAtOnce = true;
    for (int i = 0; i < 20; ++i) {
        // Nobody has to listen: a video without a delegate still counts.
        AdsManager::ShowRewardedVideo(nullptr, {});
        Frame::RunDriven(6);
    }
    EXPECT_THAT(NamesAt("second analytics"),
                ElementsAre("ADS_5_WATCHED", "ADS_10_WATCHED", "ADS_15_WATCHED"));
    auto names = NamesAt("attribution", "ADS");
    // std::erase returns how many it removed, which checks the twenty single reports and leaves
    // only the milestones for the next line.
    EXPECT_EQ(std::erase(names, "ADS_AD_WATCHED"), 20u);
    EXPECT_THAT(names, ElementsAre("ADS_5_WATCHED", "ADS_10_WATCHED", "ADS_15_WATCHED", "ADS_20_WATCHED"));
}

TEST_F(AdsTest, CallbacksFromRacingThreadsPayEachVideoOnce) {
    struct Counter : IAdDelegate {
        // Takes no lock, so the states must arrive on one thread although the callbacks come from
        // three.
        void AdStateChanged(AdState state, const AdReward&) override { states.push_back(state); }
        std::vector<AdState> states;
    };
    Begin();
    Pass(2);  // before the attribution, each event would write the whole queue to the disk
    auto& handler = *Find<VModules::Ads::RewardedVideoHandler>();
    for (int i = 0; i < 50; ++i) {
        Counter counter;
        AdsManager::SetDelegate(&counter);
        handler.OnWillShowVideo();
        {
            std::jthread closed([&] { handler.RewardedVideoAdClosedEvent(); });
            std::jthread rewarded([&] { handler.RewardedVideoAdRewardedEvent(AdPlacement{"gold", i}); });
            std::jthread clicked([&] { handler.RewardedVideoAdClickedEvent({}); });
            // In odd rounds a frame runs while the threads are calling, in even rounds none does,
            // so both timings are tried.
            Frame::RunDriven(i % 2);
        }
        Frame::RunDriven();
        // The order holds whichever thread came first: a reward that arrives before the closing
        // has to wait for it.
        ASSERT_THAT(counter.states, ElementsAre(AdState::Started, AdState::Succeeded, AdState::Rewarded));
    }
}

TEST_F(AdsTest, AnInterstitialIsDueEveryThreeToFiveSeriesUntilThePlayerPays) {
    Begin();
    InterstitialAdsLogic logic;
    std::set<int> gaps;
    // gap counts the series since an ad was last due. If one is due in the third, 3 is noted, gap
    // becomes 0 and the loop raises it to 1 for the next series. The configured maximum of 6 is
    // never reached, so the gaps are 3, 4 or 5. No ad is shown here, so the two calls alone must
    // start the next countdown.
    for (int series = 0, gap = 1; series < 200; ++series, ++gap) {
        logic.DecreaseFightsCount();
        if (logic.NeedToShowInterstitial()) gaps.insert(std::exchange(gap, 0));
    }
    EXPECT_THAT(gaps, ElementsAre(3, 4, 5));

    Player::ads().fightsToShowInterstitial = 0;
    // Any purchase stops interstitials, not only the one that removes ads, which also takes the
    // button away.
    Player::ads().iapPurchaseMade = true;
    EXPECT_FALSE(logic.NeedToShowInterstitial());
    Player::ads().iapPurchaseMade = false;
    EXPECT_TRUE(IsThere("TryInterstitial"));
    AdsManager::OnNoAdsPurchased();
    EXPECT_FALSE(logic.NeedToShowInterstitial());
    EXPECT_FALSE(IsThere("TryInterstitial"));
}

TEST_F(AdsTest, WhoWaitsForAnInterstitialWaitsOnlyForOneThatShows) {
    const struct {
        TestAds::Switches switches;
        double seconds;
    } cases[] = {{{}, 2.1}, {{.loadFails = true}, 0.1}, {{.showFails = true}, 0.1}};
    Begin();
    for (auto& [switches, seconds] : cases) {
        TestAds::switches = switches;
        Tap("TryInterstitial");
        double began = Clock::realTime();
        ASSERT_TRUE(Until([] { return Told() == "over"; }));
        EXPECT_NEAR(Clock::realTime() - began, seconds, 0.12);
        AwaitEnd();
        // The interstitial is used up or failed, and neither may affect the rewarded video.
        EXPECT_FALSE(AdsManager::IsAdAvailable(AdType::Interstitial));
        EXPECT_TRUE(AdsManager::IsAdAvailable(AdType::RewardedAd));
    }

    // One that was there and is refused, because a video has begun.
    TestAds::switches = {};
    AdsManager::LoadInterstital();
    Pass(0.1f);
    Tap("TryVideo");
    HeardLog log;
    InterstitialAdsLogic logic;
    // The result is finished at once, so whoever waits for the refused interstitial is not held up
    // by the running video.
    EXPECT_TRUE(logic.ShowInterstitials().isDone());
    EXPECT_THAT(log.lines, ElementsAre(testing::HasSubstr("No interstitial available")));
}
