/*
 * Checks that a video still pays when its reward arrives after the player has left the screen with
 * the button. The fixture keeps the test ads from rewarding by themselves, WatchAndLeave taps a
 * video button and returns to the main menu, and Reward then raises the rewarded event by hand.
 * One test walks through a box opening, the prize machine, the free box in the shop and the gift
 * popup, comparing shards, gold, timer and gems before and after.
 */
#include "game/configuration/Config.h"
#include "game/economy/boxes/GachaManager.h"
#include "game/economy/prizes/DailyRewardController.h"
#include "game/economy/prizes/PrizeDeal.h"
#include "game/garage/cars/CarsManager.h"
#include "game/services/ads/RewardedVideoHandler.h"
#include "game/ui/modal/ModalManager.h"
#include "tests/game/economy/EconomyTest.h"

using enum Currency;

/// The service tells of the reward only when the screen with the video's button has closed.
class LateVideosTest : public EconomyTest {
protected:
    LateVideosTest() {
        TestAds::switches.reward = TestAds::Reward::Never;
        // Pool and top prize are the same 10 gold, so it does not matter which card is tapped or
        // when the top prize comes.
        Start({.rows = R"({
            "settings": { "settings": { "initialGold": 0, "initialGems": 0 } },
            "rewards": { "gift": { "gemsMin": 10 }, "ten": { "goldMin": 10 }, "plain": { "shards": ["two"] } },
            "shards": { "two": { "carId": "Scout_IV", "minCount": 2 } },
            "gacha": { "regular_box": { "staticRewards": ["plain"], "dynamicRewards0": [], "dynamicRewards1": [],
                "dynamicRewards2": [], "reopenPriceSequence": [], "additionalRewardCount": 1 } },
            "ads": { "ads": { "dailyGiftFightCount": 0, "dailyGiftRewardList": ["gift"], "prizeMachineFightsToWin": 0,
                "flipAllCards": false, "topPrize": "ten", "midTierChance": -1, "prizePool": ["ten"] } } })"});
    }
    static void WatchAndLeave(std::string_view button, const std::function<void()>& leave = Back) {
        Tap(button);
        Pass(0.3f);
        leave();
        ASSERT_TRUE(Until([] { return CanTap("PlayButton"); }));
    }
    static void Reward() {
        Find<VModules::Ads::RewardedVideoHandler>()->RewardedVideoAdRewardedEvent({});
        Frame::RunDriven(2);
    }
};

TEST_F(LateVideosTest, PayAllTheSame) {
    Hold(GachaRegularKey, 10);
    Tap("GachaMenuVisual (regular_box)");
    ASSERT_TRUE(HurryTo("MoreButton"));
    WatchAndLeave("MoreButton", [] { EXPECT_TRUE(HurryTo()); });
    // These 2 shards come from the box itself. The late video adds 2 more, and as
    // additionalRewardCount is 1, a second event must leave the 4 alone.
    EXPECT_EQ(CarsManager::GetCarShards("Scout_IV"), 2);
    Reward();
    EXPECT_EQ(CarsManager::GetCarShards("Scout_IV"), 4);
    Reward();
    EXPECT_EQ(CarsManager::GetCarShards("Scout_IV"), 4) << "once";

    Tap("PrizeMachineButton");
    ASSERT_TRUE(UntilThere("Hint"));
    Tap("Card1");
    ASSERT_TRUE(Until([] { return CanTap("PickAnotherButton"); }));
    WatchAndLeave("PickAnotherButton", [] {
        Tap("CollectButton");
        EXPECT_TRUE(Until(RewardOpening::isRunning));
        EXPECT_TRUE(HurryTo());
    });
    Reward();
    // 10 gold for the first card and 10 for the video, although the prizes were collected before
    // its reward came.
    EXPECT_EQ(Held(Gold), 20);

    Gacha::Box free = GachaManager::GetGachaBox("free_box");
    free->RestartTimer();
    Tap("SmallButtonShop");
    ASSERT_TRUE(UntilIn("Shop"));
    // Read before the video, which must shorten the wait by 1800 seconds. The tolerance of 10
    // covers the time that passes meanwhile.
    const double left = free->timeToOpenInSeconds();
    WatchAndLeave("free_box/Buttons/AdButton");
    Reward();
    EXPECT_NEAR(free->timeToOpenInSeconds(), left - 1800, 10);

    HaveSeenTheNoAdsOffer();
    // The gift is for a player who returns, so it takes a restart. With dailyGiftFightCount at 0
    // no fight is needed first.
    Restart();
    ASSERT_TRUE(UntilThere("GiftPopup", 3));
    Pass(0.5f);
    WatchAndLeave("ClaimForVideo");
    Reward();
    EXPECT_EQ(Held(Gems), 10);
}
