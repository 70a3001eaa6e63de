/*
 * Drives the rooms screen as a player would, by taps, drags and the back button, and checks what
 * it shows, what is paid and which scene follows. The tests begin with configuration overrides in
 * JSON where needed, which move unlock limits, fees or search times so that one case stands out.
 * Gold is read from the saved state once the fight's scene is open, because the fee belongs to the
 * found opponent and not to the tap.
 */
#include "engine/device/DeviceFacts.h"
#include "engine/ui/Pointers.h"
#include "engine/ui/Reach.h"
#include "engine/ui/Rectangle.h"
#include "game/leagues/screens/rooms/CompetitiveRoomPlate.h"
#include "game/ui/scrolling/ScrollController.h"
#include "tests/HeardLog.h"
#include "tests/PictureTest.h"
#include "tests/game/leagues/LeaguesTest.h"

namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::EndsWith;
using testing::HasSubstr;

class RoomsTest : public LeaguesTest {
protected:
    // The device facts outlive a single test, so one that ends while the network is switched off
    // would otherwise leave it off for the next.
    ~RoomsTest() override { DeviceFacts::Own().isNetworkReachable = true; }

    // Adds the plate's position to that of its parent and takes the plate whose sum lies within 20
    // of -186. An empty string means that no plate rests there.
    static std::string RoomInTheMiddle() {
        for (auto* plate : FindAll<CompetitiveRoomPlate>())
            if (std::abs(plate->object().localPosition().x + plate->object().parent()->localPosition().x +
                         186) < 20)
                return Text(plate->object().name() + "/Body/Name");
        return "";
    }
};

TEST_F(RoomsTest, TheLastPictureOfAScreenStaysOnlyUntilTheNextOneStands) {
    StartWith();
    PictureTest::OpenWindow();
    for (const char* button : {"SmallButtonShop", "PlayButton"}) {
        Tap(button);
        EXPECT_TRUE(UntilThere("LastPicture", 0.2f)) << button;
        EXPECT_TRUE(UntilGone("LastPicture", 1)) << button;
        Back();
        Pass(1);
        EXPECT_FALSE(IsThere("LastPicture")) << button;
    }
}

TEST_F(RoomsTest, OpenRoomsComeFirstAndTheScrollRestsOnTheLastThatCanBePaid) {
    // Room 3 asks for 900 and so falls behind the open rooms 4 and 5, to the fifth place. The fees
    // of 500 and 501 lie on either side of the player's 500 gold, so room 4, at the third place,
    // is the last that can be paid.
    StartWith(
        R"({ "competitiveRooms": { "3": { "unlockReputation": 900 }, "4": { "unlockReputation": 0 }, "5": { "unlockReputation": 0 } },
                   "rewards": { "room_4_fee": { "goldMin": 500 }, "room_5_fee": { "goldMin": 501 } } })");
    SetReputation(72);
    OpenRooms();
    std::vector<std::string> names;
    for (const char* place : {"1", "2", "3", "4", "5", "6"})
        names.push_back(Text(place + std::string("/Body/Name")));
    EXPECT_THAT(names, ElementsAre("Junkyard", "Docks", "Tombstone", "Neon City", "Coliseum", testing::_));
    EXPECT_EQ(RoomInTheMiddle(), "Tombstone");
    EXPECT_EQ(Text("3/Body/Stakes/Win/Tile"), "9");
    EXPECT_EQ(Text("3/Body/Stakes/Lose/Tile"), "-2") << "the band takes 4, but no rank is lost";

    Drag("3/Body/Header", {-200, 0}, 0.6f);
    Pass(1);
    EXPECT_EQ(RoomInTheMiddle(), "Neon City");
    Look("rooms");
    // Plates are named by their place and not by the room: place 5 holds room 3 with its 900.
    EXPECT_EQ(Text("5/Body/Condition/Needed/Amount"), "900");
    EXPECT_FALSE(IsThere("5/Body/Buttons") || IsThere("5/Body/Vip"));
    Back();
    EXPECT_TRUE(UntilIn("MainScene"));
}

TEST_F(RoomsTest, HurriedTapsOnFightPayForNoRoom) {
    StartWith(R"({ "competitiveRooms": { "3": { "unlockReputation": 0 }, "4": { "unlockReputation": 0 },
                                         "5": { "unlockReputation": 0 }, "6": { "unlockReputation": 0 } } })");
    SetReputation(30);
    // Taken before the first tap, since the later taps must hit the same spot while the rooms
    // open.
    const Vector2 fight = Reach::For("PlayButton").place;
    for (int tap = 0; tap < 3; ++tap) {
        Pointers::Down(0, fight);
        Pointers::Up(0, fight);
        Pass(0.3f);
    }
    EXPECT_TRUE(UntilIn("CompetitiveLeagues"));
    Pass(1);
    EXPECT_FALSE(IsThere("Searching"));
    // The same tap a second after the arrival does start a search, so the hurried ones were
    // ignored and had not merely missed a button.
    Pointers::Down(0, fight);
    Pointers::Up(0, fight);
    EXPECT_TRUE(UntilThere("Searching", 2)) << "a room's button lies where FIGHT was";
}

TEST_F(RoomsTest, ANewPlayersFreeRoomStandsAtTheLeftAndNamesNoPrice) {
    StartWith(R"({ "rewards": { "room_1_fee": { "goldMin": 0 } } })");
    OpenRooms();
    EXPECT_EQ(Text("1/Body/Free/FightButton"), "Play");
    EXPECT_FALSE(IsThere("1/Body/Buttons")) << "a VIP would save nothing";
    auto left = [](const char* name) {
        return ScrollController::GetWorldRect(*FindObject(name)->rect()).min.x;
    };
    EXPECT_NEAR(left("1"), left("Safe/Content/Scroll"), 0.01f);
    Tap("1/Body/Free/FightButton");
    EXPECT_TRUE(UntilIn("GameScene"));
}

TEST_F(RoomsTest, OnlyAVipGetsTheLowerFeeAndPaysItOnceWhenTheOpponentIsFound) {
    StartWith(R"({ "settings": { "settings": { "mmTimeoutMin": 3, "mmTimeoutDelta": 4 } } })");
    SetReputation(30);
    OpenRooms();
    EXPECT_THAT(Text("2/Body/Buttons/FightButton"), EndsWith(" 7"));
    EXPECT_FALSE(IsThere("2/Body/Vip"));

    BecomeVip();
    EXPECT_THAT(Text("1/Body/Vip/FightButton"), EndsWith(" 2"));
    EXPECT_THAT(Text("2/Body/Vip/FightButton"), EndsWith(" 4"));
    EXPECT_EQ(Text("2/Body/Stakes/Win/Tile"), "8");
    Look("rooms-vip");
    Tap("2/Body/Vip/FightButton");
    // With the settings above the search still runs after 2.5 seconds and ends within the 5 that
    // follow.
    Pass(2.5f);
    Look("searching");
    Back();
    EXPECT_TRUE(IsThere("Searching")) << "there is no way back yet";
    EXPECT_EQ(SavedGold(), 500);

    ASSERT_TRUE(UntilIn("GameScene", 5));
    Pass(0.2f);
    // 500 less the VIP fee of 4, taken once; the ordinary fee of 7 would leave 493.
    EXPECT_EQ(SavedGold(), 496);
    EXPECT_EQ(Player::progress().selectedRoomId, 1);
    EXPECT_EQ(backEnd().requests("get_league_opponent").size(), 1u);
    EXPECT_NE(GameModeManager::Instance()->opponentInfo().name, "");
}

TEST_F(RoomsTest, ASearchThatIsGivenUpCostsNothingAndASilentBackEndLeavesAnInventedOpponent) {
    StartWith();
    SetReputation(30);
    backEnd().faults({.isSilent = true});
    DeviceFacts::Own().isNetworkReachable = false;
    OpenRooms();
    Tap("2/Body/Buttons/FightButton");
    Pass(0.9f);
    // The way out appears only after a while: not yet at 0.9 seconds, but by 1.2.
    EXPECT_FALSE(IsThere("CancelButton"));
    ASSERT_TRUE(UntilThere("CancelButton", 0.3f));
    Back();
    EXPECT_TRUE(UntilGone("Searching", 0.3f));
    EXPECT_TRUE(UntilIn("CompetitiveLeagues"));

    DeviceFacts::Own().isNetworkReachable = true;
    Tap("1/Body/Buttons/FightButton");
    ASSERT_TRUE(UntilIn("GameScene"));
    Pass(0.2f);
    // 500 less the 5 of the first room. Had the abandoned search in the second room been paid, its
    // 7 would be missing too.
    EXPECT_EQ(SavedGold(), 495);
    EXPECT_NE(GameModeManager::Instance()->opponentInfo().name, "");
}

TEST_F(RoomsTest, BrokenRowsAreNamedInTheLogAndTheOtherRoomsWork) {
    HeardLog log;
    StartWith(R"({ "competitiveRooms": {
        "1": { "winReward": "gone", "background": "nowhere" }, "2": { "roomId": 9, "unlockReputation": 0 } } })");
    OpenRooms();
    EXPECT_THAT(log.lines, Contains(HasSubstr("there is no room 2")));
    EXPECT_THAT(log.lines, Contains(HasSubstr("'gone'")));
    EXPECT_THAT(log.lines, Contains(HasSubstr("nowhere")));
    EXPECT_TRUE(IsThere("2/Body/Locked"));
    Tap("1/Body/Buttons/FightButton");
    ASSERT_TRUE(UntilIn("GameScene"));
    PlaySeries(true);
    EXPECT_EQ(Owned(Currency::Xp), 5);
}

}  // namespace
