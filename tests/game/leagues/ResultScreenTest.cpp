/*
 * Plays whole series and compares what the result screen says with what the player then owns or
 * has saved. The helpers read badges and tiles as plain strings, set the free key slots, watch an
 * ad or leave for the menu. Most amounts follow from the rows in StartWith: 500 gold at first, 5
 * for entering the first room and 100 for winning there. The tests differ in what surrounds the
 * result: sound, ads, VIP status, the purchase of no ads, or boxes waiting to be opened.
 */
#include "engine/audio/AudioSource.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "game/economy/screens/tiles/RewardVisual.h"
#include "game/leagues/screens/results/CampaignCBadge.h"
#include "game/services/ads/RewardedVideoHandler.h"
#include "standins/ads/TestAds.h"
#include "tests/HeardLog.h"
#include "tests/game/leagues/LeaguesTest.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;

class ResultScreenTest : public LeaguesTest {
protected:
    static std::vector<std::string> Badges() {
        std::vector<std::string> names;
        for (auto* badge : FindAll<CampaignCBadge>()) names.push_back(badge->object().name());
        return names;
    }
    // Takes the first label below each tile, which holds its amount. The object named by below has
    // to exist already.
    static std::vector<std::string> Tiles(std::string_view below = "Report") {
        std::vector<std::string> amounts;
        for (auto* tile : FindObject(below)->GetAllBelow<RewardVisual>())
            amounts.push_back(tile->object().GetBelow<Label>()->text());
        return amounts;
    }
    static void LeaveKeySlots(int free) {
        // Changes the slots by the difference, so the number left does not depend on how many were
        // free before.
        CurrencyManager::ChangeRegularKeySlots(free - CurrencyManager::GetRegularKeySlots());
    }
    /// To the menu, without the leaderboard on the way.
    static void Leave() {
        // Has to come before Back, because the menu would otherwise open the table by itself after
        // a change of place.
        Leagues::DisableAutomaticSequenceDisplay();
        Back();
        ASSERT_TRUE(UntilIn("MainScene"));
    }
    static void WatchAd(std::string_view button) {
        Tap(button);
        ASSERT_TRUE(UntilThere("CloseAdButton"));
        // The ad closes on its own, hence the long wait.
        ASSERT_TRUE(UntilGone("CloseAdButton", 40));
        Pass(0.8f);
    }
};

TEST_F(ResultScreenTest, ASeriesWonTwoToOneShowsEachFightAndGrantsWhatItsTilesSayOnce) {
    StartWith();
    SetReputation(20);
    LeaveKeySlots(4);
    const int keys = Owned(Currency::GachaRegularKey);
    EnterRoom();
    Pass(0.5f);
    EXPECT_EQ(Text("Banner/Bar/Opponent"), GameModeManager::Instance()->opponentInfo().name);
    Decide(true);
    Pass(2);
    EXPECT_THAT(Badges(), ElementsAre("WinBadge", "FastBadge", "FlawlessBadge"));
    EXPECT_THAT(Text("Won/Reason"), HasSubstr(GameModeManager::Instance()->opponentInfo().name));
    Look("round");
    ASSERT_TRUE(UntilThere("Doors"));
    Pass(0.25f);
    Look("round-cover");
    ASSERT_TRUE(UntilGone("Doors"));
    EXPECT_FALSE(arena().IsFightStarted()) << "the doors part before the countdown ends";
    EXPECT_EQ(Text("Bars/Round"), "ROUND 2");

    Decide(false);
    Pass(1);
    Look("round-lost");
    EXPECT_THAT(Badges(), ElementsAre());
    EXPECT_EQ(Text("Lost/Heading"), "YOU LOSE");
    // Only the fee has been taken, 500 - 5. A single round pays nothing, even though the first was
    // won.
    EXPECT_EQ(SavedGold(), 495);

    Decide(true);
    ASSERT_TRUE(UntilThere("Victory/NextButton"));
    Pass(0.5f);
    Look("result-won");
    EXPECT_EQ(Text("Report/Heading"), "VICTORY");
    EXPECT_EQ(Text("Winner"), Label::Escape("<b>Bolt") + " wins");
    EXPECT_THAT(Tiles(), ElementsAre("100", "5", "4"));
    // 495 + 100 for the series. The tiles also promise 5 reputation, which makes 25 of 20, and 4
    // keys, as many as there were free slots.
    EXPECT_EQ(SavedGold(), 595);
    EXPECT_EQ(Owned(Currency::GachaRegularKey), keys + 4);
    EXPECT_EQ(Owned(Currency::Xp), 25);

    // Reputation is missing here, so the ad doubles gold and keys alone. Its 4 keys are granted
    // although the first 4 took up the free slots.
    EXPECT_THAT(Tiles("Extra"), ElementsAre("100", "4"));
    WatchAd("ExtraButton");
    Look("result-doubled");
    EXPECT_EQ(SavedGold(), 695);
    EXPECT_EQ(Owned(Currency::GachaRegularKey), keys + 8);
    EXPECT_FALSE(IsThere("ExtraButton"));

    // EXTRA
    Leave();
    EnterRoom();
    Pass(0.2f);
    EXPECT_EQ(Text("Bars/Round"), "ROUND 1");
}

TEST_F(ResultScreenTest, ThePlateOfARoundNeverHidesWhoHasWonIt) {
    StartWith();
    EnterRoom();
    // One win and one loss leave the series open, so the doors to a next round come both times.
    for (bool isWon : {true, false}) {
        ASSERT_TRUE(Until([] { return ArenaController::instance() && arena().IsFightStarted(); }));
        Object& winner = arena().GetOwnCar(isWon ? 1 : 2)->object();
        // Lifted before the fight is decided, so the winner is still in the air when the plate
        // appears, where it is most likely to reach it.
        winner.position(winner.position() + Vector3{0, 8, 0});
        Decide(isWon);
        const Canvas& hud = *FindObject("HUD")->Get<Canvas>();
        for (int frame = 0; frame < 90; ++frame) {
            Frame::RunDriven();
            // Measured anew in each frame, since the car is falling: the highest point on the
            // screen among all its sprites. The plate's first corner has to stay above it.
            float roof = 0;
            for (auto* part : winner.GetAllBelow<SpriteRenderer>())
                roof = std::max(roof, Camera::main()->WorldToScreen(part->bounds().max).y);
            Vector2 corners[4];
            FindObject(isWon ? "Won/Reason" : "Lost/Reason")->rect()->Corners(corners);
            ASSERT_GT(hud.ToScreen(corners[0]).y, roof) << "in frame " << frame;
        }
        ASSERT_TRUE(UntilThere("Doors") && UntilGone("Doors"));
    }
}

TEST_F(ResultScreenTest, MusicStepsBackForTheJingleAndIsNeverLeftQuiet) {
    // Gives 0 both for a clip that is silent and for one that is not playing.
    auto volume = [](std::string_view clip) {
        for (auto* source : FindAll<AudioSource>())
            if (source->isPlaying() && source->clip()->assetName().starts_with(clip)) return source->volume();
        return 0.0f;
    };
    StartWith();
    SetReputation(20);
    EnterRoom();
    PlaySeries(true);
    Pass(0.5f);
    EXPECT_GT(volume("VictoryJingle"), 0);
    EXPECT_LT(volume("music/fight"), 0.3f);
    ASSERT_TRUE(Until([&] { return volume("VictoryJingle") == 0; }));
    // Leaves time for the music to come back up after the jingle.
    Pass(2);
    EXPECT_EQ(volume("music/fight"), 1) << "whoever stays here hears it again";

    // Who leaves at once takes neither the quiet nor the jingle along.
    Leave();
    EnterRoom();
    PlaySeries(false);
    EXPECT_GT(volume("DefeatJingle"), 0);
    Leave();
    Pass(0.5f);
    EXPECT_EQ(volume("DefeatJingle"), 0);
    EXPECT_EQ(volume("music/menu"), 1);
    EnterRoom();
    Pass(0.5f);
    EXPECT_EQ(volume("music/fight"), 1);
}

TEST_F(ResultScreenTest, ADefeatTakesWhatThePlateSaidAndTheAdGivesItBackOnce) {
    // Keeps the second room locked at 80 reputation, so the series is played in the first.
    StartWith(R"({ "competitiveRooms": { "2": { "unlockReputation": 900 } } })");
    SetReputation(80);
    EnterRoom();
    PlaySeries(false);
    Pass(0.5f);
    Look("result-lost");
    EXPECT_THAT(Tiles(), ElementsAre("-4"));
    EXPECT_EQ(Owned(Currency::Xp), 76);

    WatchAd("RestoreButton");
    EXPECT_EQ(Owned(Currency::Xp), 80);
    // The tile shows the loss after the ad's refund: -4 + 4.
    EXPECT_THAT(Tiles(), ElementsAre("0"));
    EXPECT_FALSE(IsThere("RestoreButton"));
    Look("result-restored");
    Tap("Defeat/NextButton");
    EXPECT_TRUE(UntilIn("MainScene"));
}

TEST_F(ResultScreenTest, AnAdWhoseAnswerComesAfterTheResultWasLeftPaysToo) {
    StartWith(R"({ "competitiveRooms": { "2": { "unlockReputation": 900 } } })");
    SetReputation(80);
    // The ad closes without a reward, so the test can raise the reward itself once the result has
    // been left.
    TestAds::switches = {.endsAtOnce = true, .reward = TestAds::Reward::Never};
    for (bool isWon : {false, true}) {
        EnterRoom();
        PlaySeries(isWon);
        // Read after the series has paid, so a later gain of 100 can only come from the ad.
        const int gold = Owned(Currency::Gold);
        Pass(0.5f);
        Tap(isWon ? "ExtraButton" : "RestoreButton");
        Pass(0.3f);
        Leave();
        Pass(0.5f);
        // Another car is chosen while the reward arrives. The reputation must still go to the one
        // that fought, and the choice is put back before that is read.
        const std::string car = std::exchange(Player::progress().campaignSelectedCar, "Tank_I");
        Find<VModules::Ads::RewardedVideoHandler>()->RewardedVideoAdRewardedEvent({});
        Frame::RunDriven(2);
        EXPECT_EQ(CarsManager::GetCarReputation("Tank_I"), 0) << "it was not in that fight";
        Player::progress().campaignSelectedCar = car;
        EXPECT_EQ(Owned(Currency::Xp), isWon ? 89 : 80);
        EXPECT_EQ(Owned(Currency::Gold), gold + (isWon ? 100 : 0));
    }
    // The switches are static and would carry over into other tests.
    TestAds::switches = {};
}

TEST_F(ResultScreenTest, AfterAnInterstitialEachEndLooksLikeItselfAndNothingIsOfferedForNoLoss) {
    StartWith(
        R"({ "ads": { "ads": { "interstitialsEnabled": true, "interstitialsMinFights": 1, "interstitialsMaxFights": 1 } } })");
    for (bool isWon : {false, true}) {
        EnterRoom();
        // PlaySeries would wait for the final button, but here the ad comes first.
        Decide(isWon);
        Decide(isWon);
        ASSERT_TRUE(UntilThere("CloseAdButton"));
        EXPECT_FALSE(IsThere("Report"));
        Tap("CloseAdButton");
        const char* button = isWon ? "Victory/NextButton" : "Defeat/NextButton";
        ASSERT_TRUE(UntilThere(button));
        EXPECT_EQ(Text("Report/Heading"), isWon ? "VICTORY" : "DEFEAT");
        // The player starts with no reputation here, so a defeat takes none and there is nothing
        // to give back.
        EXPECT_FALSE(IsThere("RestoreButton"));
        if (isWon) return;
        Look("result-empty");
        EXPECT_EQ(Text("Missed/Fast"), "Win within 17 s") << "nothing was won, but this can be";
        Tap(button);
        ASSERT_TRUE(UntilIn("MainScene"));
    }
}

TEST_F(ResultScreenTest, AVipWinsMoreAndWearsGoldFromTheFirstFight) {
    StartWith(R"({ "rewards": { "room_1_win": { "regularKeysMin": 20 } } })");
    BecomeVip();
    LeaveKeySlots(4);
    const int keys = Owned(Currency::GachaRegularKey);
    EnterRoom();
    Pass(0.5f);
    EXPECT_EQ(FindObject("Healthbar1/Name")->Get<Label>()->color(), *Color::Parse("#ffc93c"));
    PlaySeries(true);
    // With half as much again, 5 reputation make 7.5, shown and granted as 8. The room offers 20
    // keys, but only 4 slots are free.
    EXPECT_THAT(Tiles(), ElementsAre("100", "8", "4")) << "a room's own keys need slots too";
    EXPECT_EQ(Owned(Currency::Xp), 8);
    EXPECT_EQ(Owned(Currency::GachaRegularKey), keys + 4);
    EXPECT_FALSE(IsThere("Vip/VipButton"));
}

TEST_F(ResultScreenTest, AnOwnerOfNoAdsLosesNothingAndGetsTheExtraUnasked) {
    StartWith(R"({ "competitiveRooms": { "2": { "unlockReputation": 900 } } })");
    SetReputation(80);
    Player::ads().noAdsPurchased = true;
    EnterRoom();
    PlaySeries(false);
    // The loss is given back at once and counted as a restore, though no ad was watched.
    EXPECT_EQ(Owned(Currency::Xp), 80);
    EXPECT_EQ(Player::ads().restoreRepCount, 1);
    EXPECT_FALSE(IsThere("RestoreButton"));
    Leave();

    EnterRoom();
    PlaySeries(true);
    // Two fees and one win paid twice: 690.
    EXPECT_EQ(SavedGold(), 500 - 2 * 5 + 2 * 100);
    EXPECT_FALSE(IsThere("ExtraButton"));
}

TEST_F(ResultScreenTest, WaitingBoxesOpenBeforeTheMenuAndAnUnknownOneStaysInTheSave) {
    HeardLog log;
    StartWith(R"({ "settings": { "settings": { "hideRooms": true } } })");
    Tap("PlayButton");
    Tap("Close Area(Clone)");
    // With the rooms hidden a single fight decides, so Decide is called once instead of
    // PlaySeries.
    Decide(false);
    EXPECT_EQ(Text("Lost/Heading"), "LOST");
    auto& boxes = Player::progress().gachaStoredRewardsToOpen;
    // Stored while the result is still to come, so they are waiting when it is left. The unknown
    // id stands between two known ones and must not keep the last from opening.
    boxes = {{"regular_box"}, {"forgotten_box"}, {"league_box_small"}};
    ASSERT_TRUE(UntilThere("Defeat/NextButton"));
    Tap("Defeat/NextButton");
    OpenBoxes();
    EXPECT_TRUE(UntilIn("MainScene"));
    ASSERT_EQ(boxes.size(), 1u);
    EXPECT_EQ(boxes[0].gachaId, "forgotten_box");
}

}  // namespace
