/*
 * Plays the main menu with taps, drags and wheel turns and checks which machine its row stops at,
 * what the plates say about it and which machine is kept as the player's choice. The state under
 * test lives in two places: the row's own selection, read by Chosen, and campaignSelectedCar in
 * the player's progress, which a locked machine must not enter. Most inputs start an animation, so
 * tests wait with RestsOn before they go on, and tables of moves run in one menu, each row
 * starting where the one before it ended. Where a test writes player data directly, it raises
 * ProfileUpdated or opens a scene before looking at the result.
 */
#include <gmock/gmock.h>

#include "engine/device/Screen.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/Toggle.h"
#include "game/cars/body/Car.h"
#include "game/core/scenes/ScenesManager.h"
#include "game/garage/screens/menu/CarPlate.h"
#include "game/garage/screens/menu/CarScroll.h"
#include "game/garage/screens/menu/ShowActiveCar.h"
#include "game/garage/screens/widgets/CarVisual.h"
#include "game/ui/live/GameplayToUI.h"
#include "game/ui/modal/ModalManager.h"
#include "tests/game/garage/GarageTest.h"

class MainMenuTest : public GarageTest {
protected:
    static std::string Chosen() { return Find<CarScroll>()->GetSelectedCarId(); }
    // The selection can change while the row is still moving, so the tile must also stand within
    // 0.001 of the middle. Gives up after 3 seconds.
    static bool RestsOn(size_t place) {
        return Until(
            [=] {
                return Chosen() == Car(place) && std::abs(FindObject(Tile(place))->position().x) < 0.001f;
            },
            3);
    }
    // Returns void because ASSERT_TRUE leaves the enclosing function. A failure here therefore
    // ends this helper, and the calling test goes on.
    static void GoTo(size_t place) {
        Find<CarScroll>()->ScrollToCar(Car(place), false);
        ASSERT_TRUE(RestsOn(place));
    }
    // Null as long as no machine has been made for the tile, as with place 9 below.
    static Object* MachineOf(size_t place) {
        return FindObject(Tile(place))->GetBelow<GameplayToUI>()->contentToRender();
    }
};

TEST_F(MainMenuTest, TheRowComesToRestOnAMachine) {
    Start();
    // The drags follow one another. 500 pulls past the first machine and springs back to 0, and a
    // slow -150 is too short to leave it. A slow -260 reaches 1, while the quick -120 carries on
    // to 2 despite its shorter way.
    struct {
        float way, seconds;
        size_t rest;
    } drags[] = {{500, 0.5f, 0}, {-150, 2, 0}, {-260, 2, 1}, {-120, 0.1f, 2}, {-420, 2, 3}, {420, 2, 2}};
    for (auto [way, seconds, rest] : drags) {
        Drag("Machines", {way, 0}, seconds);
        EXPECT_TRUE(RestsOn(rest)) << way;
    }
    Tap(Tile(1));
    EXPECT_TRUE(RestsOn(1));
    EXPECT_EQ(Text("Garage/Label/Name"), "Flatiron");
    // A tap on a tile beside the middle brings it there and must not open its upgrades.
    EXPECT_FALSE(Scenes::Find(k::Scenes::UPGRADE_CAR));
    ASSERT_TRUE(MachineOf(1));
    EXPECT_EQ(MachineOf(1)->scene()->name(), k::Scenes::MAIN_SCENE);
    EXPECT_FALSE(MachineOf(9)) << "never seen";
}

TEST_F(MainMenuTest, AMachineGetsMorePixelsOnceTheWindowGrows) {
    Start();
    Pass(0.5f);
    // Looks the tile up at each call, so the second reading cannot come from an object kept from
    // before the resize.
    auto pixels = [] { return FindObject(Tile(0))->GetBelow<GameplayToUI>()->textureSize().y; };
    const float before = pixels();
    const Vector2 size = Screen::size();
    Screen::size(size * 2);
    Frame::Show();
    EXPECT_GT(pixels(), before * 1.5f);
    // The screen size is static and would otherwise reach the tests that follow.
    Screen::size(size);
}

TEST_F(MainMenuTest, EachNotchOfTheWheelBringsTheNextMachine) {
    Start();
    Pass(0.5f);
    // Half notches add up. From 1, the notches -1, -1 and -0.5 lead to 3 with a half left over,
    // and the next -0.5 completes it to reach 4. The last four notches back from 3 stop at 0, the
    // end of the row.
    struct {
        std::vector<float> notches;
        size_t rest;
    } turns[] = {{{-1}, 1}, {{-1, -1, -0.5f}, 3}, {{-0.5f}, 4}, {{1}, 3}, {{1, 1, 1, 1}, 0}};
    for (const auto& [notches, rest] : turns) {
        for (float notch : notches) {
            Pointers::Wheel({640, 360}, {0, notch});
            // Far shorter than the row needs to be waited for, so notches in a group come while it
            // may still be moving.
            Pass(0.05f);
        }
        EXPECT_TRUE(RestsOn(rest)) << rest;
    }
}

TEST_F(MainMenuTest, TheBarBelowAMachineOpensItsUpgrades) {
    Start();
    GoTo(3);
    Tap("Label/Status");
    EXPECT_FALSE(UntilIn(k::Scenes::UPGRADE_CAR, 1)) << "locked";
    GoTo(1);
    Tap("Label/Status");
    ASSERT_TRUE(UntilIn(k::Scenes::UPGRADE_CAR));
    EXPECT_EQ(Player::progress().lastEditedCar, Car(1));
}

TEST_F(MainMenuTest, BetweenTwoMachinesTheLabelBelongsToNeither) {
    Start();
    Pass(0.5f);
    // The pointer stays down for the whole test, so the row cannot snap to a machine. At 420 it
    // has been pulled 220 to the left, and at 1200 it is 560 to the right of its start.
    Pointers::Down(0, {640, 360});
    Pointers::Move(0, {620, 360});
    Pointers::Move(0, {420, 360});
    Pass(0.1f);
    EXPECT_LT(FindObject("Garage/Label")->Get<CanvasGroup>()->alpha(), 0.05f);
    Pointers::Move(0, {1200, 360});
    Pass(0.1f);
    EXPECT_EQ(Chosen(), Car(0)) << "pulled past the end";
}

TEST_F(MainMenuTest, MachinesPlatesAndButtonsKeepApartOnEveryScreen) {
    Start();
    // The assignment yields the player's own list, so cars refers to that list, which now holds
    // all the preset machines.
    const auto& cars = Player::progress().playerUnlockedCars = Config::Settings()->presetCarIds;
    for (const std::string& car : cars) {
        // Level 20 and 500 shards put long texts and full bars on the plates, the case in which
        // things may collide.
        CarsManager::SetCarLevel(car, 20);
        Player::cars().CreateAndGetData(car).shards(500);
    }
    CurrencyManager::ChangeRegularKeySlots(-5);
    EventManager::Raise(ProfileUpdated(true, true));

    std::map<std::string, Box> seen;
    // The boxes come in the local space of different objects. Taking both corners to the world
    // makes them comparable.
    auto see = [&](const std::string& name, Object& object, const Box& box) {
        seen[name] = {object.toWorld().Point(box.min), object.toWorld().Point(box.max)};
    };
    // The plus turns the empty lambda into a function pointer, the type that the other two entries
    // have. That first round keeps the screen as it is.
    for (auto resize : {+[] {}, &UsePhone, &UseTablet}) {
        resize();
        for (const std::string& chosen : cars) {
            Find<CarScroll>()->ScrollToCar(chosen, true);
            Pass(0.3f);
            seen.clear();
            for (const char* name : {"Label/Facts", "Label/Status", "Margins/Keys", "PrizeMachineButton",
                                     "ButtonCommunity", "ButtonLeaderboard"})
                see(name, *FindObject(name), FindObject(name)->rect()->box());
            for (const std::string& car : cars)
                if (auto* view = FindObject(car + "Button")->GetBelow<GameplayToUI>(); view->isVisible())
                    see(car, view->object(), view->contentRect());
            seen["Scout_IV"].max.y -= 0.2f;  // its tail glows
            // The inner loop stops before the outer element, so a pair is compared once and
            // nothing is compared with itself.
            for (auto one = seen.begin(); one != seen.end(); ++one)
                for (auto other = seen.begin(); other != one; ++other)
                    EXPECT_FALSE(one->second.Overlaps(other->second))
                        << one->first << " and " << other->first << " at " << Screen::size().x;
        }
    }
}

TEST_F(MainMenuTest, ACupStandsOnlyForTrophies) {
    Start();
    EXPECT_FALSE(IsThere("Facts/Trophies"));
    Player::cars().CreateAndGetData(Car(0)).trophies(3);
    EventManager::Raise(ProfileUpdated(true, true));
    EXPECT_EQ(Text("Facts/Trophies"), "3");
}

TEST_F(MainMenuTest, ALockedMachineSaysWhatItNeedsAndIsNeverReadyOrChosen) {
    Start({.rows = R"({ "settings": { "settings": { "hideRooms": true } } })"});
    // The 20 shards given here must not make a locked machine ready. The 20 expected on its tile
    // is the reputation it asks for.
    Give(3, 0, 20);
    GoTo(3);
    EXPECT_EQ(Text(Tile(3) + "/Condition/Reputation/Amount"), "20");
    EXPECT_FALSE(IsThere("Status/UpgradeReady"));
    EXPECT_FALSE(IsThere("Label/Name/Rank"));
    // The row stands on the locked machine 3 while 1 is the choice, so the fight and the return to
    // the menu must both use 1.
    Player::progress().campaignSelectedCar = Car(1);
    Tap("PlayButton");
    Tap("Close Area(Clone)");
    ASSERT_TRUE(UntilIn(k::Scenes::GAME_SCENE));
    EXPECT_EQ(Player::progress().campaignSelectedCar, Car(1));

    Open(k::Scenes::MAIN_SCENE);
    EXPECT_TRUE(RestsOn(1));
    EXPECT_EQ(Clock::targetFrameRate(), 60) << "after a fight";
    GoTo(3);
    // With no earlier choice to fall back on, playing from a locked machine takes the first one.
    Player::progress().campaignSelectedCar = "";
    Tap("PlayButton");
    EXPECT_EQ(Player::progress().campaignSelectedCar, Car(0));
}

TEST_F(MainMenuTest, WhoeverComesBackFindsTheMachineThatHeHasChosen) {
    Start();
    // The ways are chained: 0 to 1 by tap, to 2 by drag, back to 1 by wheel. The two notches then
    // look at the locked 3, which leaves 1 chosen, and from 1 the arrow in the upgrades leads to
    // 2.
    const struct {
        const char* way;
        void (*scroll)();
        size_t chosen;
    } choices[] = {
        {"a tap", [] { Tap(Tile(1)); }, 1},
        {"a drag", [] { Drag("Machines", {-260, 0}, 2); }, 2},
        {"the wheel", [] { Pointers::Wheel({640, 360}, {0, 1}); }, 1},
        {"a look at a locked one", [] { Pointers::Wheel({640, 360}, {0, -2}); }, 1},
        {"the upgrades' arrows",
         [] {
             Tap("Label/Status");
             ASSERT_TRUE(UntilIn(k::Scenes::UPGRADE_CAR));
             Tap("Bay/Right");
             Back();
             ASSERT_TRUE(UntilIn(k::Scenes::MAIN_SCENE));
             Pass(0.1f);
         },
         2},
    };
    for (auto& [way, scroll, chosen] : choices) {
        scroll();
        Tap("XpRoadButton");
        // Read right after the tap, so the choice must be stored on leaving the menu and not once
        // the next screen has opened.
        EXPECT_EQ(Player::progress().campaignSelectedCar, Car(chosen)) << way;
        ASSERT_TRUE(UntilIn(k::Scenes::XP_ROAD));
        Back();
        ASSERT_TRUE(UntilIn(k::Scenes::MAIN_SCENE));
        EXPECT_TRUE(RestsOn(chosen)) << way;
    }
}

TEST_F(MainMenuTest, OnTheWayToALockedMachineNoneIsChosenInPassing) {
    Start();
    // Turns the sign round, so that positive steps lead to the right, towards the locked machine
    // 3.
    static constexpr auto step = [](float notches, float pause) {
        Pointers::Wheel({640, 360}, {0, -notches});
        Pass(pause);
    };
    // Each way ends at the locked machine, and the choice falls back to the last one that counted.
    // Pausing 1 or 1.5 seconds at 1 and 2 does not count, so the first way ends with 0. A rest of
    // 3 seconds, a visit to the upgrades or a rebuilt row does count: the fourth way visits the
    // upgrades of 1 and falls back to 1, though it passes 2 later.
    const struct {
        const char* before;
        void (*act)();
        size_t chosen;
    } ways[] = {
        {"nothing", [] { step(1, 1.5f); }, 0},
        {"a rest", [] { step(-1, 3); }, 2},
        {"a look from afar", [] { step(-2, 1); }, 2},
        {"upgrades",
         [] {
             step(-2, 1);
             Tap("Label/Status");
             ASSERT_TRUE(UntilIn(k::Scenes::UPGRADE_CAR));
             Back();
             ASSERT_TRUE(UntilIn(k::Scenes::MAIN_SCENE));
             Pass(0.1f);
         },
         1},
        {"a new row",
         [] {
             step(-1, 0.5f);
             EventManager::Raise(ProfileUpdated(true, true));
         },
         2},
    };
    for (auto& [before, act, chosen] : ways) {
        act();
        // While the row passes machines that are not locked, the choice follows it. The limit of 5
        // steps ends the loop should machine 3 never be reached.
        for (int steps = 0; steps < 5 && Chosen() != Car(3); ++steps) {
            EXPECT_EQ(Player::progress().campaignSelectedCar, Chosen()) << before;
            step(1, 1);
        }
        EXPECT_EQ(Player::progress().campaignSelectedCar, Car(chosen)) << before;
    }
}

TEST_F(MainMenuTest, NewMachinesAreRevealedOneAfterAnotherWhileTouchesWait) {
    Start(
        {.rows =
             R"({ "settings": { "settings": { "presetCarIds": ["Scout_IV", "Tank_I", "Damage_I", "Scout_I", "Tank_II"] } } })"});
    // Tank_IV is missing from presetCarIds above, so there is no tile to reveal. It must be
    // unlocked all the same without holding up the show.
    Player::progress().UnlockCar("Tank_IV", 0, "without a tile");
    Player::progress().UnlockCar(Car(4), 0, "test");
    // Machine 3 is not unlocked directly but has shards enough to be, and its turn comes after
    // machine 4.
    Player::cars().CreateAndGetData(Car(3)).shards(60);
    ModalManager::RequestShow();

    std::vector<std::string> revealed;
    int seenDark = 0;
    float seconds = 0;
    for (; IsThere("TouchBlock") && seconds < 20; seconds += 0.1f) {
        Object* title = FindObject("UnlockedText");
        // Full size and full opacity together mean that the title has finished appearing and has
        // not begun to leave.
        bool isHeld = title && title->localScale().x == 1 && title->Get<CanvasGroup>()->alpha() == 1;
        // Many samples see the same title, so a machine is noted when it differs from the last
        // one.
        if (isHeld && (revealed.empty() || revealed.back() != Chosen())) revealed.push_back(Chosen());
        bool isLocked = IsThere(Chosen() + "Button/Stand/Lock");
        EXPECT_EQ(isLocked, !IsThere("Label/Name/Rank")) << seconds;
        EXPECT_FALSE(isHeld && isLocked) << seconds;
        // Counts samples 0.1 seconds apart. At least 4 of them mean that the machines stay locked
        // to the eye for about 0.4 seconds in all.
        seenDark += isLocked;
        // The block lifts near 10 seconds, so the check stops at 9 to leave room for the end of
        // the show.
        if (seconds < 9) ASSERT_FALSE(CanTap("PlayButton") || CanTap(Tile(3)) || CanTap(Tile(4))) << seconds;
        Pass(0.1f);
    }
    EXPECT_THAT(revealed, testing::ElementsAre(Car(4), Car(3)));
    EXPECT_GE(seenDark, 4) << "until the flash";
    EXPECT_NEAR(seconds, 10, 1);
    EXPECT_TRUE(CanTap("PlayButton") && CanTap(Tile(3)));
    EXPECT_TRUE(Player::progress().PlayerHasUnlockedCar("Tank_IV"));

    // The row has ended on machine 3, yet the choice is still 0 until the play button takes over
    // what is in the middle.
    EXPECT_EQ(Player::progress().campaignSelectedCar, Car(0)) << "a show chooses nothing";
    Tap("PlayButton");
    EXPECT_EQ(Player::progress().campaignSelectedCar, Car(3));
}

TEST_F(MainMenuTest, OtherWindowsGoOnAfterAShowAlsoWhenTheMenuClosesInIt) {
    Start();
    for (size_t place : {11u, 12u}) {
        Player::progress().UnlockCar(Car(place), 0, "test");
        ModalManager::RequestShow();
        ASSERT_TRUE(UntilThere("UnlockedText"));
        CurrencyManager::AddXP(place == 11 ? 5 : 10);
        // In the second pass the menu is left in the middle of the show, and the level-up scene
        // must still get its turn.
        if (place == 12) Open(k::Scenes::XP_ROAD);
        ASSERT_TRUE(UntilIn(k::Scenes::LEVEL_UP)) << place;
        Tap("ContinueButton");
        Pass(0.5f);
    }
}

TEST_F(MainMenuTest, WhileAScreenLoadsNothingElseOpens) {
    Start();
    Tap("SmallButtonShop");
    // Tests frame by frame, beginning before the first one, so there is no moment between the tap
    // and the shop at which the settings could be opened.
    while (!Scenes::Find(k::Scenes::SHOP)) {
        ASSERT_FALSE(CanTap("ButtonSettings"));
        Frame::RunDriven();
    }
}

TEST_F(MainMenuTest, OtherMenusCanShowMachinesToo) {
    Start();
    // Levels count from 0 in the data and from 1 on the plate, so level 3 is read as "4" below.
    Give(0, 3, 50);
    Player::progress().campaignSelectedCar = Car(1);
    Open("CarViews");
    ::Car* active = Find<ShowActiveCar>()->object().GetBelow<::Car>();
    ASSERT_TRUE(active);
    EXPECT_EQ(active->_carId(), Car(1));
    EXPECT_EQ(active->object().localPosition().flat(), Vector2(0, -49)) << "a picture doesn't fall";

    Tap("Visual");
    EXPECT_FALSE(FindObject("Visual")->children().empty());

    EXPECT_EQ(Text("Plate/Active/Level"), "4");
    EXPECT_TRUE(IsThere("Plate/Active/Mark"));
    bool wasAsked = false;
    Find<CarPlate>()->onSelectCar([&] { wasAsked = true; });
    // Without a machine the plate calls the handler when tapped. With one it opens the upgrades.
    Find<CarPlate>()->carId("");
    Tap("Views/Plate");
    EXPECT_TRUE(wasAsked);
    Find<CarPlate>()->carId(Car(2));
    Tap("Views/Plate");
    EXPECT_TRUE(UntilIn(k::Scenes::UPGRADE_CAR));
}

TEST_F(MainMenuTest, SoundAndMusicStayAsTheyWereSet) {
    Start();
    Tap("ButtonSettings");
    Tap("Canvas/SettingsPopup/Panel/Music/Toggle");
    EXPECT_FALSE(Player::preferences()._musicIsOn);
    EXPECT_TRUE(Player::preferences()._soundIsOn);
    Tap("Canvas/SettingsPopup/Panel/Close");
    Tap("ButtonSettings");
    // The popup has been closed and opened again, so the toggle must have taken its state from the
    // preferences.
    EXPECT_FALSE(FindObject("Canvas/SettingsPopup/Panel/Music/Toggle")->Get<Toggle>()->value());
    EXPECT_THAT(FindObject("Canvas/SettingsPopup/Panel/Version")->Get<Label>()->text(),
                testing::StartsWith("version "));
}
