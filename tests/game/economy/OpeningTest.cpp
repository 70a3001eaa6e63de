/*
 * Plays the opening of gacha boxes through the interface, from the tap on a box in the main menu
 * to the last button of its screen. StartWith builds the configuration, the tests set keys, gems
 * and stored boxes, and OnOpened notes the openings that were announced. Wallet and shards are
 * mostly checked before the animation ends, because the contents belong to the player as soon as
 * the box is paid for. Where KeepEverySave is called, AfterEachKill later checks that the price
 * and the contents agree in the saved states.
 */
#include "engine/ui/Pointers.h"
#include "engine/ui/Reach.h"
#include "game/configuration/Config.h"
#include "game/configuration/ConfigChanged.h"
#include "game/core/scenes/ScenesManager.h"
#include "game/economy/boxes/BoxEvents.h"
#include "game/economy/boxes/GachaManager.h"
#include "game/economy/rewards/RewardsManager.h"
#include "game/economy/screens/boxes/GachaMenuVisual.h"
#include "game/garage/cars/CarsManager.h"
#include "game/ui/popups/PopupsManager.h"
#include "standins/backend/Host.h"
#include "tests/HeardLog.h"
#include "tests/game/economy/EconomyTest.h"

using enum Currency;
using testing::ElementsAre;
using testing::HasSubstr;

/// Every box holds 100 gold and 2 shards.
class OpeningTest : public EconomyTest {
protected:
    static constexpr const char* regularBox = "GachaMenuVisual (regular_box)";

    OpeningTest() { EventManager::AddListener(this, &OpeningTest::OnOpened); }
    // The event manager would otherwise go on calling a fixture that has been destroyed.
    ~OpeningTest() override { EventManager::RemoveListener(this, &OpeningTest::OnOpened); }

    // The changes are merged into the row that all three boxes share. An array is replaced as a
    // whole: a staticRewards in the changes removes "fixed" instead of adding to it, while keys
    // that are not named keep their values.
    void StartWith(const char* changesToBoxes = "{}", bool isOnline = false) {
        Json box = Json::parse(R"({ "staticRewards": ["fixed"], "dynamicRewards0": [], "dynamicRewards1": [],
            "dynamicRewards2": [], "reopenPriceSequence": [30, 60, 90], "additionalRewardCount": 0 })");
        box.merge_patch(Json::parse(changesToBoxes));
        Json rows = Json::parse(R"({ "settings": { "settings": { "initialGold": 0, "initialGems": 0 } },
            "shards": { "two": { "carId": "Scout_IV", "minCount": 2 } },
            "rewards": { "fixed": { "goldMin": 100, "shards": ["two"] } } })");
        for (const char* id : {"regular_box", "special_box", "league_box_small"}) rows["gacha"][id] = box;
        Start({.rows = rows.dump(), .isOnline = isOnline});
    }
    // A reference into the player's progress, so that a test can put boxes into the store by
    // assigning to it.
    static auto& stored() { return Player::progress().gachaStoredRewardsToOpen; }
    static int shards() { return CarsManager::GetCarShards("Scout_IV"); }
    // The text is the box, then the reopenings paid with gems, then those paid with keys:
    // "regular_box 2 0" follows the second payment in gems.
    void OnOpened(const GameEvents::GachaOpened& event) {
        opened.push_back(
            Format("{0} {1} {2}", event.gacha.id(), event.gemsReopenAttempt, event.keysReopenAttempt));
    }

    std::vector<std::string> opened;
};

TEST_F(OpeningTest, StoredBoxesFollowABoughtOneAndNoKillLosesAny) {
    StartWith();
    Hold(GachaRegularKey, 25);
    stored() = {{"league_box_small", "league"}, {"league_box_small", ""}};
    Pass(0.1f);
    EXPECT_EQ(Text(std::string(regularBox) + "/Face/Count/Value"), "25");
    EXPECT_EQ(Text(std::string(regularBox) + "/Face/Badge"), "2");
    KeepEverySave();
    Tap(regularBox);
    // The gold is there right after the tap, before the opening has been shown.
    EXPECT_EQ(Held(Gold), 100);
    EXPECT_TRUE(HurryTo("OkButton"));
    Back();
    EXPECT_TRUE(HurryTo());
    // The bought box comes first, then the two stored ones without a further tap. Three boxes at
    // 100 gold make the 300 in the wallet.
    EXPECT_THAT(opened, ElementsAre("regular_box 0 0", "league_box_small 0 0", "league_box_small 0 0"));
    EXPECT_EQ(Text("Wallet/Gold"), "300");
    EXPECT_TRUE(CanTap("PlayButton"));

    AfterEachKill([] {
        // Counts the opened boxes by what they cost: 10 keys for a bought one, an entry of the
        // store for the others. At the start that is 0 + 2 - 2 = 0, after the purchase 1 + 2 - 2 =
        // 1, and at the end 1 + 2 - 0 = 3. Gold or shards that do not match would mean that price
        // and contents were saved apart.
        const int boxes = (25 - Held(GachaRegularKey)) / 10 + 2 - static_cast<int>(stored().size());
        EXPECT_EQ(Held(Gold), 100 * boxes);
        EXPECT_EQ(shards(), 2 * boxes);
    });
}

TEST_F(OpeningTest, ABoxOpensWithoutATap) {
    StartWith();
    Hold(GachaRegularKey, 10);
    Tap(regularBox);
    EXPECT_TRUE(UntilThere("Flyer"));
    EXPECT_EQ(Text("Flyer/../Title"), "Gold");
}

TEST_F(OpeningTest, ReopeningTakesKeysThenRisingGems) {
    StartWith(R"({ "staticRewards": ["box_gold"] })");
    Hold(GachaRegularKey, 20);
    Hold(Gems, 1000);
    Tap(regularBox);
    std::vector<int> paid;
    for (const char* button : {"OpenAgainForKeys", "OpenAgainForGems", "OpenAgainForGems", "OpenAgainForGems",
                               "OpenAgainForGems"}) {
        ASSERT_TRUE(HurryTo(button));
        const int before = Held(Gems);
        Tap(button);
        paid.push_back(before - Held(Gems));
    }
    // The first opening takes 10 of the 20 keys and the first reopening the other 10, so that one
    // costs no gems. Then the sequence 30, 60, 90 is followed, and beyond its end the last price
    // stays.
    EXPECT_THAT(paid, ElementsAre(0, 30, 60, 90, 90));
    EXPECT_EQ(opened[1], "regular_box 0 1");
    EXPECT_EQ(opened[3], "regular_box 2 0");

    // A stored box of the same kind starts a series of its own, so its price is 30 again and not
    // the 90 reached before.
    stored() = {{"regular_box", ""}};
    ASSERT_TRUE(HurryTo("OkButton"));
    Tap("OkButton");
    ASSERT_TRUE(HurryTo("OpenAgainForGems"));
    EXPECT_THAT(Text("Prices/Price"), testing::EndsWith(">30"));
}

TEST_F(OpeningTest, WhoTapsOnAndOnBuysNothing) {
    StartWith();
    Hold(Gems, 1000);
    for (const char* place : {"the words that invite to it", "where the box stood"}) {
        for (auto useDevice : {&UseTablet, &UsePhone}) {
            useDevice();
            Hold(GachaRegularKey, 10);
            // Taken before the tap, while the box still stands in the menu, because the later taps
            // are to land where it stood.
            Vector2 finger = Reach::For(regularBox).place;
            Tap(regularBox);
            ASSERT_TRUE(UntilThere("SkipTitle"));
            if (std::string_view(place).starts_with("the words"))
                finger = Reach::For("SkipTitle").place + Vector2{0, 40};  // a finger hides what it points at
            // The taps go on for 20 times 0.8 seconds, so that some fall on the moment when the
            // buttons appear. The 1000 gems would pay for a reopening, and an unchanged sum shows
            // that no tap hit its button.
            for (int tap = 0; tap < 20; ++tap) {
                Pointers::Down(0, finger);
                Pointers::Up(0, finger);
                Pass(0.8f);
            }
            EXPECT_EQ(Held(Gems), 1000) << place;
            Tap("OkButton");
            ASSERT_TRUE(HurryTo());
        }
    }
}

TEST_F(OpeningTest, TwoPressesInOneFramePayOnce) {
    // The second price is lower than the first, which is what brings the struck price "OldPrice"
    // to the screen later on.
    StartWith(R"({ "reopenPriceSequence": [100, 50] })");
    Hold(GachaRegularKey, 10);
    Hold(GachaSpecialKey, 5);
    Hold(Gems, 200);
    Pass(0.1f);
    KeepEverySave();
    // Presses the boxes one after the other without a frame in between. Keys for two kinds are
    // there, yet one box may open, hence 100 gold and not 200.
    for (auto* box : FindAll<GachaMenuVisual>()) box->OnPress();
    EXPECT_EQ(Held(Gold), 100);
    ASSERT_TRUE(HurryTo("OpenAgainForGems"));
    EXPECT_FALSE(IsThere("OldPrice"));
    Button* again = FindObject("OpenAgainForGems")->Get<Button>();
    // The first click takes 100 of the 200 gems. If the second counted too, it would take the next
    // price of 50 and leave 50.
    again->click();
    again->click();
    EXPECT_EQ(Held(Gems), 100);
    ASSERT_TRUE(HurryTo("OpenAgainForGems"));
    EXPECT_THAT(Text("OldPrice"), testing::EndsWith(">100"));

    AfterEachKill([] {
        // Each comparison is 1 once its payment has been made: 10 regular keys, 5 special keys or
        // 100 gems. Their sum has to equal the boxes received, at 100 gold apiece, so a saved
        // state may hold neither a payment without its box nor a box without its payment.
        EXPECT_EQ(Held(Gold) / 100,
                  (Held(GachaRegularKey) == 0) + (Held(GachaSpecialKey) == 0) + (Held(Gems) == 100));
    });
}

TEST_F(OpeningTest, ARefusedLackPopupChangesNothing) {
    StartWith();
    Hold(GachaRegularKey, 10);
    Tap(regularBox);
    ASSERT_TRUE(HurryTo("OpenAgainForGems"));
    // The wallet starts without gems, so the tap leads to a popup and not to a reopening. After it
    // is refused, the gold of one box and a single opening remain.
    Tap("OpenAgainForGems");
    ASSERT_TRUE(Until(PopupsManager::hasOpenedPopups));
    Pass(1);
    Back();
    Tap("OkButton");
    EXPECT_TRUE(HurryTo());
    EXPECT_EQ(Held(Gold), 100);
    EXPECT_EQ(opened.size(), 1u);
}

TEST_F(OpeningTest, EachVideoTurnsTheHiddenTileIntoShards) {
    StartWith(R"({ "additionalRewardCount": 2 })");
    Hold(GachaRegularKey, 10);
    Tap(regularBox);
    ASSERT_TRUE(HurryTo("OkButton"));
    // The video now waits to be closed by hand. Closing it early must not pay, and must leave the
    // button usable for the next two videos.
    TestAds::switches.endsAtOnce = false;
    Tap("MoreButton");
    Tap("CloseAdButton");
    Pass(1);
    EXPECT_EQ(shards(), 2) << "closed early";

    TestAds::switches.endsAtOnce = true;
    KeepEverySave();
    for (int expected : {4, 6}) {
        Tap("MoreButton");
        EXPECT_TRUE(Until([=] { return shards() == expected; }));
        Pass(0.6f);
    }
    EXPECT_FALSE(IsThere("MoreButton"));
    // One tile for the gold, one for the box's own shards and one for each of the two videos.
    EXPECT_EQ(FindObject("Stage/Tiles")->children().size(), 4u);
    // The count of videos and their shards have to be saved together: with a count of 1 the player
    // has 2 + 2 * 1 = 4 shards.
    AfterEachKill([] { EXPECT_EQ(shards(), 2 + 2 * Player::ads().additionalRewardCount); });
}

TEST_F(OpeningTest, AVideoThatEndsWhileTheTilesComeDoesNotHoldTheListUp) {
    StartWith(R"({ "additionalRewardCount": 1 })");
    Hold(GachaRegularKey, 10);
    Tap(regularBox);
    ASSERT_TRUE(HurryTo("Bench"));
    // The event comes while the tiles are still appearing. The list must run to its end all the
    // same, or the button to leave would never show.
    EventManager::Raise(GameEvents::AdditionalRewardClaimed());
    EXPECT_TRUE(UntilThere("OkButton"));
}

TEST_F(OpeningTest, WhoBoughtTheAdsOffGetsTheExtrasUnasked) {
    StartWith(R"({ "additionalRewardCount": 2 })");
    Player::ads().noAdsPurchased = true;
    Hold(GachaRegularKey, 10);
    FindObject(regularBox)->Get<Button>()->click();
    // 2 shards from the box and 2 for each of the two extras, all booked within the click. The
    // opening later shows them without paying again.
    EXPECT_EQ(shards(), 6) << "with the box, and not when it is seen";
    ASSERT_TRUE(HurryTo("OkButton"));
    EXPECT_EQ(FindObject("Stage/Tiles")->children().size(), 4u);
    EXPECT_EQ(shards(), 6);
    EXPECT_FALSE(IsThere("MoreButton"));
}

TEST_F(OpeningTest, ALeagueAddsItsShare) {
    StartWith("{}", true);
    // The league is the back end's, which is why this test starts online. Its quarter turns the
    // 100 gold of the box into 125.
    backEnd().SetLeague("silver_3", 0, 3600);
    HaveSeenTheNoAdsOffer();
    Restart();
    Hold(GachaRegularKey, 10);
    Tap(regularBox);
    ASSERT_TRUE(HurryTo("OkButton"));
    EXPECT_EQ(Held(Gold), 125);
    EXPECT_EQ(Text("LeagueBonus/Bonus"), "+25%");
}

TEST_F(OpeningTest, AStoredBoxWithoutARowWaitsAndOneWithoutAPictureOpens) {
    HeardLog log;
    StartWith(R"({ "visualId": "Nothing" })");
    log.lines.clear();
    stored() = {{"ghost", ""}, {"league_box_small", ""}};
    Task<> all = GachaManager::TryOpenAllStoredGachas(false);
    EXPECT_TRUE(HurryTo());
    EXPECT_TRUE(Until([&] { return all.isDone(); }));
    EXPECT_EQ(Held(Gold), 100);
    // The unknown box stays in the store for a later configuration. HasStoredGachas still answers
    // no, since it does not count a box that cannot be opened now.
    EXPECT_EQ(stored().size(), 1u);
    EXPECT_FALSE(GachaManager::HasStoredGachas());
    EXPECT_THAT(log.lines, ElementsAre(HasSubstr("'ghost'"), "No picture in gacha league_box_small"));

    Json rows = Json::parse(Config::LoadResourceFile("Configs/GameConfig"));
    // Renames the last box of the configuration to the unknown id. After the update the box that
    // waited has a row and opens.
    rows["gacha"].back()["id"] = "ghost";
    Config::Instance()->UpdateConfig(rows.dump());
    EventManager::Raise(ConfigChanged());
    GachaManager::TryOpenAllStoredGachas(false).Forget();
    EXPECT_TRUE(HurryTo());
    EXPECT_EQ(opened.back(), "ghost 0 0");
}

TEST_F(OpeningTest, WhatHasNoTileIsPassedOver) {
    StartWith();
    HeardLog log;
    // Neither entry is something a box normally shows. The missing tile must be logged and skipped
    // while the opening reaches its bench and ends.
    Rewards::Reward odd = Rewards::Reward::FromCurrencies({{PartsLack, 1}});
    odd.AddParts({"Damage_V", 1});
    RewardOpening::Show(GachaManager::GetGachaBox("league_box_small"), odd, false, false).Forget();
    EXPECT_TRUE(HurryTo("Bench"));
    EXPECT_TRUE(HurryTo());
    EXPECT_THAT(log.lines, testing::Contains("no tile for the reward 'PartsLack'"));
}

TEST_F(OpeningTest, NewRowsOrTheMainMenuInTheMiddleLeaveAWorkingMenu) {
    StartWith();
    Hold(GachaRegularKey, 30);
    Tap(regularBox);
    ASSERT_TRUE(HurryTo("Flyer"));
    // The configuration changes in the middle of the animation, and the opening has to carry on to
    // its buttons.
    EventManager::Raise(ConfigChanged());
    ASSERT_TRUE(HurryTo("OpenAgainForKeys"));
    Tap("OpenAgainForKeys");
    ASSERT_TRUE(HurryTo("Bench"));
    ScenesManager::OpenMainMenu();
    Tap(regularBox);
    // Three openings at 10 keys each: the purchase, the reopening and one more after the main menu
    // was loaded over the running opening. A restart during the last animation neither loses its
    // gold nor pays it twice.
    EXPECT_EQ(Held(Gold), 300);
    ASSERT_TRUE(UntilThere("Flyer"));
    Restart();
    EXPECT_EQ(Held(Gold), 300);
}
