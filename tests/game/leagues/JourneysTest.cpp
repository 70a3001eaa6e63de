/*
 * Walks through several screens in a row, from fights over league results and rewards to the menu
 * and back, and checks that windows which become due together appear in turn. A test prepares the
 * rows and the player's place, plays or restarts, and then either taps its way along a fixed path
 * or lets SeeWindows close whatever comes. SeeWindows returns the order it met, which the tests
 * compare with what was due. The remaining journeys follow gold, the chosen room and a new gadget
 * from one screen into a fight.
 */
#include "game/cars/weapons/CarPartWeapon.h"
#include "game/configuration/Config.h"
#include "game/core/ApplicationEvents.h"
#include "game/core/scenes/ScenesConfig.h"
#include "tests/game/Film.h"
#include "tests/game/leagues/LeaguesTest.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

/// Ways that lead through the screens of the garage, the leagues and the store.
class JourneysTest : public LeaguesTest {
protected:
    // A fight starts after the lesson is closed, so tests that need the arena's cars or the paid
    // fee call this first.
    static void CloseLesson() {
        Tap("Close Area(Clone)");
        ASSERT_TRUE(Until([] { return arena().IsFightStarted(); }));
    }
    /// Closes whatever opens by itself until the menu is left in peace, and gives the windows in their order.
    static std::vector<std::string> SeeWindows() {
        // A window counts as open when its sign can be tapped, which a window lying beneath
        // another cannot offer. Where no button is given, Back closes it.
        const struct {
            const char *window, *sign, *button;
        } known[] = {{"league's end", "Elements/Safe/NextButton", "Elements/Safe/NextButton"},
                     {"table", "Foot/CrossButton", "Foot/CrossButton"},
                     {"level", "ContinueButton", "ContinueButton"},
                     {"gift", "ClaimForVideo", nullptr},
                     {"no ads", "NoAdsPopup/Panel/Close", "NoAdsPopup/Panel/Close"}};
        std::vector<std::string> seen;
        auto note = [&](const char* window) {
            // Repeats in a row are one visit, as a window may need several steps to close. One
            // that returns after another window is listed again.
            if (seen.empty() || seen.back() != window) seen.push_back(window);
        };
        // Peace means that the play button could be tapped in 5 checks running, 0.3 seconds apart,
        // so a window that opens after a short gap is still met. After 150 steps the loop gives
        // up, and the check below it reports that.
        for (int step = 0, quiet = 0; step < 150 && quiet < 5; ++step, Pass(0.3f)) {
            quiet = CanTap("PlayButton") ? quiet + 1 : 0;
            if (Scenes::Find("RewardOpening")) {
                note("boxes");
                OpenBoxes();
            } else if (IsThere("UnlockedText")) {
                note("machine");
            }
            for (auto [window, sign, button] : known) {
                if (!CanTap(sign)) continue;
                note(window);
                if (button)
                    Tap(button);
                else
                    Back();
                // One window per step: the tap has changed what lies on top, so the remaining
                // signs are asked in the next round.
                break;
            }
        }
        EXPECT_TRUE(CanTap("PlayButton"));
        return seen;
    }
};

TEST_F(JourneysTest, WindowsThatWantTheMenuAtOnceAllGetTheirTurn) {
    StartWith(R"({
        "ads": { "ads": { "dailyGiftFightCount": 1, "noAdsForcedDelay": { "secondsValue": 60 } } },
        "playerProgression": { "2": { "reward": "two" } },
        "rewards": { "two": { "gachas": ["regular_box"] }, "silver_second": { "gachas": [] } } })");
    // The stored time is in seconds, while the clock gives milliseconds.
    Player::ads().noAdsShowTimestamp = Clock::UtcMilliseconds() / 1000;
    TakePlace("silver_2", 2, 60);
    Player::ads().fightsWithoutWatchingAds = 1;
    Player::cars().CreateAndGetData("Scout_I").shards(60);
    CurrencyManager::AddXP(5);
    Player::Save(true);
    // 120 is beyond both the delay of 60 before the offer without ads and the 60 given to
    // TakePlace, so both are due when the menu opens.
    Restart(120);
    Leagues::EnableAutomaticSequenceDisplay();  // as after a fight
    // The order is left open, but each window has to come exactly once.
    EXPECT_THAT(SeeWindows(), testing::UnorderedElementsAre("level", "boxes", "league's end", "table",
                                                            "machine", "gift", "no ads"));
    EXPECT_THAT(Player::progress().gachaStoredRewardsToOpen, IsEmpty());
}

TEST_F(JourneysTest, AfterASeriesTheLeaguesEndComesOverTheRoadAndTheOthersFollow) {
    StartWith(R"({
        "ads": { "ads": { "dailyGiftFightCount": 1 } },
        "playerProgression": { "2": { "reward": "two" } },
        "rewards": { "two": { "gachas": ["regular_box"], "cars": ["Scout_I:1"] }, "silver_second": { "gachas": [] } } })");
    Player::Save(true);
    Restart();
    TakePlace("silver_2", 2, 4);
    EnterRoom();
    PlaySeries(true);
    Tap("Victory/NextButton");
    ASSERT_TRUE(UntilIn("CompetitiveLeaderboard"));
    // The road is already open beneath the league's result and is what remains when the windows
    // above it have been closed.
    EXPECT_TRUE(Scenes::Find("XpRoad"));
    Tap("Elements/Safe/NextButton");
    Pass(0.5f);
    Tap("Elements/Safe/NextButton");
    Tap("Foot/CrossButton");
    Tap("ContinueButton");
    OpenBoxes();
    ASSERT_TRUE(UntilIn("XpRoad"));
    Pass(0.5f);
    Look("road-after");
    Tap("BackButton");
    // The machine won with the level and the daily gift wait for the menu. Here their order
    // matters, and the level must not be shown a second time.
    EXPECT_THAT(SeeWindows(), ElementsAre("machine", "gift"));
}

TEST_F(JourneysTest, FromTheResultToTheMenuEachScreenIsSeenOnceAndNothingFlashes) {
    StartWith(R"({
        "playerProgression": { "2": { "reward": "two" } },
        "rewards": { "two": { "goldMin": 5 }, "silver_second": { "gachas": [] } } })");
    TakePlace("silver_2", 2, 4);
    EnterRoom();
    PlaySeries(true);
    // Starts after the series, so the result is the first screen on record.
    Film film;
    for (const char* next : {"Victory/NextButton", "Elements/Safe/NextButton", "Elements/Safe/NextButton",
                             "Foot/CrossButton", "ContinueButton", "BackButton", "ButtonSettings"}) {
        Tap(next);
        Pass(0.5f);
    }
    // Seven taps make six screens, because the result's two steps and its table share one scene.
    // The road lies open beneath them but may appear only after the level.
    EXPECT_THAT(film.screens(), ElementsAre("GameScene", "CompetitiveLeaderboard", "LevelUp", "XpRoad",
                                            "MainScene", testing::StartsWith("PopupScene")));
    EXPECT_THAT(film.flashes(), IsEmpty());
}

TEST_F(JourneysTest, TheLeaguesEndIsShownBeforePlay) {
    StartWith(R"({ "rewards": { "silver_second": { "goldMin": 300, "gachas": [] } } })");
    TakePlace("silver_2", 2, 0);
    Tap("PlayButton");
    // Both headings use the same button, so the text is checked at each step to prove that the
    // first tap has led on.
    for (const char* heading : {"The league is over", "Moving up!"}) {
        ASSERT_TRUE(Until([] { return CanTap("NextButton"); }));
        EXPECT_EQ(Text("Elements/Heading"), heading);
        Tap("NextButton");
        Pass(0.1f);
    }
    EXPECT_FALSE(Scenes::Find("CompetitiveLeagues"));
    Tap("Foot/CrossButton");
    ASSERT_TRUE(UntilIn("CompetitiveLeagues"));
    Tap("FightButton");
    ASSERT_TRUE(UntilIn("GameScene"));
    Pass(0.2f);
    // 300 from the league's reward on top of the 495 that remain after entering the first room in
    // the test below.
    EXPECT_EQ(SavedGold(), 795);
}

TEST_F(JourneysTest, WhoRefusesToBuyGoldPaysOnlyForTheRoomFoughtIn) {
    // A fee of 600 is more than the player owns, so the second room leads to the offer of gold.
    StartWith(R"({ "rewards": { "room_2_fee": { "goldMin": 600 } } })");
    SetReputation(30);
    OpenRooms();
    Tap("2/Body/Buttons/FightButton");
    ASSERT_TRUE(UntilThere("LackPopup"));
    Pass(0.4f);
    Back();
    ASSERT_TRUE(UntilGone("LackPopup"));
    // Refusing must also end the entry into the room, not just close the popup.
    EXPECT_FALSE(IsThere("Searching"));
    Tap("1/Body/Buttons/FightButton");
    ASSERT_TRUE(UntilIn("GameScene"));
    CloseLesson();
    EXPECT_EQ(SavedGold(), 495);
    // Ids count from 0, so the room labelled 1 has the id 0. The refused room must not stay
    // selected.
    EXPECT_EQ(Player::progress().selectedRoomId, 0);
}

TEST_F(JourneysTest, TheVipScreenOpensOverTheRoomsAndOverAResultAndLeadsBack) {
    StartWith();
    // Opens the screen from a button and expects the scene beneath to be the active one again
    // after Back, whichever it was.
    auto visit = [](const char* button, const char* scene) {
        Tap(button);
        ASSERT_TRUE(UntilIn("VipPlate"));
        Pass(2);
        Look(std::string("vip-over-") + scene);
        EXPECT_TRUE(CanTap("ShortPeriod/BuyButton"));
        Back();
        ASSERT_TRUE(Until([] { return !Scenes::Find("VipPlate"); }));
        Pass(0.5f);
        EXPECT_EQ(Scenes::active()->name(), scene);
    };
    OpenRooms();
    visit("1/Body/Buttons/VipPriceButton", "CompetitiveLeagues");
    Tap("1/Body/Buttons/FightButton");
    ASSERT_TRUE(UntilIn("GameScene"));
    PlaySeries(true);
    visit("Vip/VipButton", "GameScene");
    // The result must still be usable after the visit, or the player could not leave it.
    EXPECT_TRUE(CanTap("Victory/NextButton"));
}

TEST_F(JourneysTest, AGadgetFiresInTheFightAfterItsEvolution) {
    StartWith(R"({ "settings": { "settings": { "initialGold": 5000 } } })");
    const std::string id = Config::Settings()->presetCarIds[0];
    // Level 1 is the last one before the evolution that brings the gadget, and 30 shards are ready
    // to pay for it.
    CarsManager::SetCarLevel(id, 1);
    Player::cars().CreateAndGetData(id).shards(30);
    EventManager::Raise(ProfileUpdated(true, true));
    EnterRoom();
    CloseLesson();
    // The first fight is the comparison: the same machine has no gadget yet.
    EXPECT_THAT(arena().GetOwnCar(1)->gadgets(), IsEmpty());
    Open("MainScene");
    Tap(id + "Button/UpgradeButton");
    ASSERT_TRUE(UntilIn(k::Scenes::UPGRADE_CAR));
    Pass(0.5f);
    Tap("UpgradeButton");
    ASSERT_TRUE(UntilThere("TapToContinue"));
    Tap("TapToContinue");
    Tap("BackButton");
    ASSERT_TRUE(UntilIn("MainScene"));
    EnterRoom();
    CloseLesson();
    ASSERT_EQ(arena().GetOwnCar(1)->gadgets().size(), 1u);
    auto gadget = arena().GetOwnCar(1)->gadgets().front();
    // A second without input shows that the gadget does not fire by itself, so the count of 1
    // below comes from the key.
    Pass(1);
    EXPECT_EQ(gadget->UsedInFightCount(), 0);
    Press(Key::O, 0.1f);
    Pass(0.3f);
    Look("gadget");
    EXPECT_EQ(gadget->UsedInFightCount(), 1);
}

}  // namespace
