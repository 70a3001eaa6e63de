/*
 * Plays the prize machine and the daily gift through the interface, and checks that a parcel sent
 * twice is dealt with once. For the machine, Win fills the counter of victories and Pick taps a
 * card when the hint invites to it; prizes are booked at the pick or by the video, and the screen
 * at the end merely shows them. For the gift, the tests vary fights, clock and available videos
 * and ask with IsOffered whether the popup comes. The checks after a kill compare the prizes with
 * the counters saved beside them.
 */
#include "game/core/localization/Localization.h"
#include "game/economy/prizes/DailyRewardController.h"
#include "game/economy/prizes/PrizeDeal.h"
#include "game/ui/modal/ModalManager.h"
#include "game/ui/popups/PopupsManager.h"
#include "standins/backend/Host.h"
#include "tests/HeardLog.h"
#include "tests/game/HeardEvents.h"
#include "tests/game/economy/EconomyTest.h"

using enum Currency;
using testing::ElementsAre;

/// The first prize is 7 gems, each further one 10 gold.
class PrizeMachineTest : public EconomyTest {
protected:
    // A topPrizeChance of 1 makes the first card the top prize. With -1 chance never brings it,
    // and it comes with the last card.
    void StartWith(const char* pool = R"(["ten"])", int topPrizeChance = 1) {
        Start({.rows = std::string(R"({ "settings": { "settings": { "initialGold": 0, "initialGems": 0 } },
            "rewards": { "ten": { "goldMin": 10 }, "top": { "gemsMin": 7 } },
            "ads": { "ads": { "prizeMachineFightsToWin": 3, "topPrize": "top", "midTierChance": -1, "prizePool": )") +
                       pool + R"(, "topPrizeChance": )" + std::to_string(topPrizeChance) + "} } }"});
    }
    // Writes the counter directly and raises the event, so that the menu learns of the victories
    // without any fight.
    static void Win(int fights) {
        Player::progress().m_fightsWonSinceLastCollect = fights;
        Player::Save();
        EventManager::Raise(DebugVictoriesAdded());
        Pass(0.1f);
    }
    // A tap before the hint is there would come too early for the cards.
    static void Pick(const char* card) {
        ASSERT_TRUE(UntilThere("Hint"));
        Tap(card);
    }
};

TEST_F(PrizeMachineTest, TooFewWinsBringTheExplanation) {
    StartWith();
    Win(2);
    Tap("PrizeMachineButton");
    ASSERT_TRUE(UntilThere("TextPopup"));
    EXPECT_THAT(Text("TextPopup/Panel/Text"), testing::HasSubstr("3 fights"));
    // The two victories are still there, so a visit that comes too early costs nothing.
    EXPECT_EQ(PrizeDeal::wins(), 2);
}

TEST_F(PrizeMachineTest, EachPickIsThePlayersAtOnceAndIsShownAtTheEnd) {
    StartWith();
    Win(4);
    HeardEvents events;
    KeepEverySave();
    Tap("PrizeMachineButton");
    ASSERT_TRUE(UntilThere("Hint"));
    // Going back before the first pick must not leave the machine, and the pick below still works.
    Back();
    Pick("Card4");
    EXPECT_EQ(Held(Gems), 7);
    EXPECT_EQ(Text("PickAnotherButton"),
              Localization::GetText(LocalizationAlias::PRIZE_MACHINE_PICK_ANOTHER));
    Tap("Card5");
    EXPECT_EQ(Held(Gold), 0) << "the second card needs its video";
    for (auto [card, gold] : {std::pair{"Card1", 10}, {"Card6", 20}}) {
        Tap("PickAnotherButton");
        ASSERT_TRUE(UntilThere("Hint"));
        EXPECT_EQ(Held(Gold), gold) << "the video has paid for it";
        // The prize is booked when the video ends, before its card is chosen. Going back at this
        // point must not lose the choice either.
        Back();
        Pick(card);
    }
    Pass(0.6f);
    Back();
    Back();
    ASSERT_TRUE(UntilThere("Bench"));
    // The two gold prizes are merged into one tile of 20, beside the tile for the gems.
    EXPECT_EQ(FindObject("Stage/Tiles")->children().size(), 2u);
    EXPECT_TRUE(HurryTo());
    EXPECT_THAT(events.Texts("ADS_REWARD_GAINED"),
                testing::Contains("reason=prize_machine ads_watched=2 value=3 top_prize=1 reward1=Gems "
                                  "reward2=Gold reward3=Gold reward4= reward5= reward6=")
                    .Times(1));
    EXPECT_EQ(Text("PrizeMachineButton/Face/Count/Value"), "0");
    EXPECT_EQ(Held(Gold), 20);
    EXPECT_TRUE(CanTap("PlayButton"));

    AfterEachKill([] {
        // Using up the victories and paying the first prize have to reach the disk together, so
        // the 7 gems are there exactly when the counter is 0. In the same way each counted video
        // stands for 10 gold.
        EXPECT_EQ(Held(Gems), PrizeDeal::wins() == 0 ? 7 : 0);
        EXPECT_EQ(Held(Gold), 10 * Player::ads().prizeMachineCount);
    });
}

TEST_F(PrizeMachineTest, WithoutAdsAllSixAreFree) {
    StartWith();
    Player::ads().noAdsPurchased = true;
    Win(3);
    Tap("PrizeMachineButton");
    KeepEverySave();
    Pick("Card1");
    // The first pick pays for all six cards at once: the top prize in gems and five times 10 gold.
    // Turning the other cards afterwards adds nothing, and the sum is still 50 at the end.
    EXPECT_EQ(Held(Gold), 50) << "with the first card";
    Back();
    Pass(1);
    for (const char* card : {"Card1", "Card2", "Card3", "Card4", "Card5", "Card6"}) Pick(card);
    EXPECT_FALSE(IsThere("PickAnotherButton"));
    Tap("CollectButton");
    EXPECT_TRUE(HurryTo());
    EXPECT_EQ(Held(Gold), 50);
    AfterEachKill([] { EXPECT_EQ(Held(Gold), PrizeDeal::wins() == 0 ? 50 : 0); });
}

TEST_F(PrizeMachineTest, TheTopPrizeComesWithTheLastCardAtTheLatest) {
    StartWith(R"(["ten"])", -1);
    Player::ads().noAdsPurchased = true;
    // Works on the deal without its screen. All six prizes are paid for first and then handed out
    // one by one, and the gems must not appear before the sixth.
    PrizeDeal deal(6, 6);
    deal.Pay(6);
    for (int card = 1; card <= 6; ++card)
        EXPECT_EQ(deal.ProvideNextReward()->HasCurrency(Gems), card == 6) << card;
}

TEST_F(PrizeMachineTest, WithFewerCardsItEndsWithItsLast) {
    StartWith();
    Player::ads().noAdsPurchased = true;
    Win(3);
    Tap("PrizeMachineButton");
    ASSERT_TRUE(UntilThere("Hint"));
    // Taken away before the first pick, so the prizes have to be counted by the cards that exist.
    // One top prize and four times 10 gold give 40, and the sixth prize must not keep the screen
    // waiting.
    Destroy(FindObject("Card6"));
    for (const char* card : {"Card1", "Card2", "Card3", "Card4", "Card5"}) Pick(card);
    EXPECT_FALSE(IsThere("PickAnotherButton"));
    Tap("CollectButton");
    EXPECT_TRUE(HurryTo());
    EXPECT_EQ(Held(Gold), 40);
}

TEST_F(PrizeMachineTest, AnEmptyPoolGivesBlankCards) {
    HeardLog log;
    StartWith("[]");
    Win(3);
    Tap("PrizeMachineButton");
    // The first card is the top prize, which does not come from the pool. The second is the first
    // to need the pool and stays blank.
    Pick("Card1");
    Tap("PickAnotherButton");
    Pick("Card2");
    Pass(0.1f);
    EXPECT_TRUE(FindObject("Card2")->Child("Lift/Card/Front/Space")->children().empty());
    EXPECT_THAT(log.lines, testing::Contains("the low prize pool is empty"));
    Back();
    EXPECT_TRUE(HurryTo());
}

class GiftTest : public EconomyTest {
protected:
    GiftTest() {
        Start(
            {.rows =
                 R"({ "settings": { "settings": { "initialGems": 0, "hideRooms": false } }, "rewards": { "gift": { "gemsMin": 10 } },
            "ads": { "ads": { "dailyGiftFightCount": 1, "dailyGiftRewardList": ["gift"], "dailyGiftDelay": { "secondsValue": 3600 } } } })"});
        HaveSeenTheNoAdsOffer();
    }
    // Asks for the waiting modals and gives the popup one second to appear, so a no costs that
    // second in full.
    static bool IsOffered() {
        ModalManager::RequestShow();
        return UntilThere("GiftPopup", 1);
    }
};

TEST_F(GiftTest, ComesOnlyToAReturningPlayerWhoFoughtWithoutVideos) {
    // The fights would suffice here, which leaves the first session as the reason for the refusal.
    Player::ads().fightsWithoutWatchingAds = 1;
    EXPECT_FALSE(IsOffered()) << "first session";
    Player::ads().fightsWithoutWatchingAds = 0;
    Player::Save();
    Restart();
    // A fight reported with true does not count towards the gift, one reported with false does.
    DailyRewardController::OnFightFinished(true);
    EXPECT_FALSE(IsOffered()) << "no fight that counts";
    DailyRewardController::OnFightFinished(false);
    Restart();
    ASSERT_TRUE(UntilThere("GiftPopup", 3));
    Pass(0.5f);
    Back();
    EXPECT_TRUE(UntilGone("GiftPopup"));
    EXPECT_EQ(Held(Gems), 0);

    Player::ads().fightsWithoutWatchingAds = 1;
    Player::Save();
    // The delay is 3600 seconds. After 3500 it is too soon; the further 200 make 3700, so that
    // from then on the missing video alone holds the gift back.
    Restart(3500);
    EXPECT_FALSE(IsOffered()) << "too soon";
    TestAds::switches.hasNoAd = true;
    Restart(200);
    EXPECT_FALSE(IsOffered()) << "no video";
}

TEST_F(GiftTest, ComesAgainAfterAClockThatWasAhead) {
    Player::ads().fightsWithoutWatchingAds = 1;
    // Puts the last showing 400 days into the future, as a clock set back since then would leave
    // it. The gift has to return after one ordinary delay of 3600 seconds, not after those days.
    Player::ads().dailyRewardShowTimestamp = Clock::UtcMilliseconds() / 1000 + 400 * 86400;
    Player::Save();
    Restart();
    EXPECT_FALSE(IsOffered());
    Restart(3700);
    EXPECT_TRUE(IsOffered());
}

TEST_F(GiftTest, IsPaidOnce) {
    Restart();
    DailyRewardController::OnFightFinished(false);
    ASSERT_TRUE(IsOffered());
    KeepEverySave();
    // Fetched while the popup is open, because the button is clicked after the video has paid.
    // That click must not add a second 10 gems.
    const Ref<Button> free = FindObject("GiftPopup")->Child("Panel/ClaimForFree")->Get<Button>();
    Tap("ClaimForVideo");
    ASSERT_TRUE(Until([] { return Held(Gems) > 0; }));
    free->click();
    ASSERT_TRUE(UntilThere("Bench"));
    EXPECT_TRUE(HurryTo());
    EXPECT_EQ(Held(Gems), 10);
    EXPECT_TRUE(CanTap("PlayButton"));
    // The gems and the count of watched gifts have to be saved together, or a kill between them
    // would allow a second payment.
    AfterEachKill([] { EXPECT_EQ(Held(Gems), 10 * Player::ads().dailyRewardWatchedCount); });
}

TEST_F(GiftTest, WaitsUntilWhoeverHasGoneElsewhereIsBack) {
    Restart();
    Hold(Currency::GachaRegularKey, 10);
    DailyRewardController::OnFightFinished(false);
    ModalManager::RequestShow();
    // The request stays open while the player is on another screen. The popup must not cover that
    // screen, and the later return to the menu, here from a box, brings it without a new request.
    for (const char* button : {"ButtonSettings", "SmallButtonShop"}) {
        Pass(0.3f);
        Tap(button);
        EXPECT_FALSE(UntilThere("GiftPopup", 1)) << button;
        Back();
        ASSERT_TRUE(Until([] { return CanTap("PlayButton"); }));
    }
    Tap("GachaMenuVisual (regular_box)");
    ASSERT_TRUE(HurryTo("OkButton"));
    Back();
    EXPECT_TRUE(UntilThere("GiftPopup", 2));
}

TEST_F(GiftTest, StaysAwayFromAMenuThatIsJustBeingLeft) {
    Restart();
    DailyRewardController::OnFightFinished(false);
    // Leaves the menu at several moments in steps of 0.03 seconds, around the time when the popup
    // would come. A single moment could miss the frame in which both happen. Since the gift was
    // never shown in the loop, it is still due afterwards.
    for (float moment = 0.45f; moment < 0.6f; moment += 0.03f) {
        ModalManager::RequestShow();
        Pass(moment);
        Tap("PlayButton");
        EXPECT_FALSE(UntilThere("GiftPopup", 0.5f)) << "after " << moment;
        ASSERT_TRUE(UntilIn("CompetitiveLeagues"));
        Back();
        ASSERT_TRUE(Until([] { return CanTap("PlayButton"); }));
    }
    EXPECT_TRUE(UntilThere("GiftPopup", 2));
}

class ParcelsTest : public ScreenTest {};

TEST_F(ParcelsTest, AMigrationThatComesTwiceIsShownAndClaimedOnce) {
    Start({.isOnline = true});
    for (int time = 0; time < 2; ++time) {
        backEnd().Push(R"({"responses": [{"parcels": {"parcel": [{"id": "Ym94", "reason": "GACHA_BOX_REWARD"},
            {"id": "bmV3", "reason": "MIGRATION_17", "serverPopup": {"title": "Moved", "closeButton": true}}]}}]})");
        // The second push carries the same ids, so here the wait has to run its full second
        // without a popup.
        EXPECT_EQ(Until(PopupsManager::hasOpenedPopups, 1), time == 0);
        if (time > 0) break;
        Pass(0.5f);
        Back();
        EXPECT_TRUE(Until([] { return !PopupsManager::hasOpenedPopups(); }));
    }
    // One claim in total, counted over both pushes.
    EXPECT_EQ(backEnd().requests("claim_parcel").size(), 1u);
}
