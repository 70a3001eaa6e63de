/*
 * Follows the lesson cards that come up in a fight: which one is chosen for a machine, what closes
 * it and when it counts as learned. A TutorialRequest asks the TutorialController for a card, and
 * the stages stored in the player's progress decide which one is next. Shown reads the result from
 * the name of the card on the screen. Opening a fight brings up a card by itself, so tests that
 * want to choose their own either close that one first or set the machine and the learned stages
 * before the fight.
 */
#include <gmock/gmock.h>

#include "engine/base/Random.h"
#include "engine/device/DeviceFacts.h"
#include "engine/device/Input.h"
#include "engine/files/PreferenceStore.h"
#include "game/garage/cars/CarsManager.h"
#include "game/garage/screens/lessons/TutorialController.h"
#include "game/garage/screens/lessons/TutorialElement.h"
#include "tests/game/HeardEvents.h"
#include "tests/game/arena/MatchTest.h"

using enum TutorialStage;

class LessonsTest : public MatchTest {
protected:
    static constexpr const char* closeArea = "Close Area(Clone)";

    // One test takes the keyboard away. The facts outlive the test, so it is given back here,
    // where a failed assertion cannot skip it.
    ~LessonsTest() override { DeviceFacts::Own().hasKeyboard = true; }

    /// The stage whose card is up, or `None`.
    static TutorialStage Shown() {
        auto* teacher = Find<TutorialController>();
        if (!teacher || !teacher->IsTutorialActive()) return None;
        const std::string& card = teacher->object().children().back()->name();  // others may be leaving
        // Evolution has to stay the last stage: a card for one behind it would be read as None.
        for (int i = 1; i <= static_cast<int>(Evolution); ++i)
            if (card == std::string(EnumName(TutorialStage(i))) + "(Clone)") return TutorialStage(i);
        return None;
    }
    // Sets both facts that the choice of a lesson depends on, so it has to come before the card is
    // asked for.
    static void Select(const char* carId, int level) {
        Player::progress().campaignSelectedCar = carId;
        CarsManager::SetCarLevel(carId, level);
    }
    static void Ask() { EventManager::Raise(TutorialRequest()); }
    /// A fight against a rival who does nothing.
    void OpenQuietFight() {
        Open(GameMode::CompetitiveLeague);
        // Only possible once the fight is open, as the arena belongs to it.
        arena().SetControlType(2, ArenaController::ControlType::Off);
    }
};

TEST_F(LessonsTest, EachMachineLearnsWhatFitsItInOrderAndThenRevises) {
    OpenQuietFight();
    auto* teacher = Find<TutorialController>();
    const std::vector forAll = {TotalRank, LowRank, Keys, AirMovement, Leagues, Evolution};
    // The level matters as well as the machine: Scout_II at level 9 is the one row without
    // UpgradeTutorial.
    struct {
        const char* car;
        int level;
        std::vector<TutorialStage> own;
    } rows[] = {
        {"Scout_IV", 0, {UpgradeTutorial}},
        {"Tank_I", 0, {WeaponChargeTutorial, UpgradeTutorial}},
        {"Damage_I", 2, {ShieldTutorial, UpgradeTutorial}},
        {"Damage_V", 4, {DashTutorial, PowershotTutorialNeon, UpgradeTutorial}},
        {"Damage_III", 0, {PowershotTutorialGunslinger, UpgradeTutorial}},
        {"Scout_II", 9, {StompTutorial, DashTutorial, PowershotTutorialBeat}},
        {"Damage_IV", 0, {WeaponChargeTutorial, PowershotTutorialFirecracker, UpgradeTutorial}},
        {"Tank_IV", 0, {PowershotTutorialShrapnel, UpgradeTutorial}},
    };
    for (auto& row : rows) {
        Frame::RunDriven();
        // Closes the card that the fight or the row before left open. This has to come before the
        // stages are cleared, because closing a card marks its stage as learned.
        teacher->OnTutorialClose();
        Select(row.car, row.level);
        Player::analytics().max_car_level = row.level;
        Player::progress().tutorialStages.clear();
        std::vector<TutorialStage> expected = {BasicMovementTutorial}, seen;
        expected.insert(expected.end(), row.own.begin(), row.own.end());
        // The first row goes through all lessons that every machine shares. The others stop after
        // TotalRank, which is enough to show that the shared ones follow their own.
        expected.insert(expected.end(), forAll.begin(), &row == rows ? forAll.end() : forAll.begin() + 1);
        // Counts the cards instead of waiting for None, since asking goes on giving cards after
        // everything was learned. It also ends if no card comes.
        while (seen.size() < expected.size()) {
            Ask();
            Ask();  // changes nothing while one is up
            seen.push_back(Shown());
            teacher->OnTutorialClose();
        }
        EXPECT_EQ(seen, expected) << row.car;
        if (&row != rows) continue;
        // All that fit are learned by now, so this card can only be a repeat. The next row closes
        // it.
        Ask();
        EXPECT_THAT(expected, testing::Contains(Shown())) << "one of those that fit comes again";
    }
}

TEST_F(LessonsTest, ChoosingOneLeavesTheFightAlone) {
    OpenQuietFight();
    Find<TutorialController>()->OnTutorialClose();
    Select("Tank_I", 10);
    // A copy of the fight's generator. If choosing a lesson drew a number from the original, the
    // two would differ afterwards and the fight would run another way.
    Random untouched = Random::Game();
    Ask();
    EXPECT_EQ(Random::Game().Next(), untouched.Next());
    EXPECT_EQ(FindAll<Car>().size(), 2u);
}

TEST_F(LessonsTest, TheFightGoesOnUnderTheCardWhichLeavesOnceItsLessonWasDone) {
    // Has to listen before the fight opens, so that no completed step is missed.
    HeardEvents heard;
    OpenQuietFight();
    ASSERT_TRUE(Until([] { return arena().IsFightStarted(); }));
    float start = car(1).position().x;
    Press(Key::Right, 0.6f);
    EXPECT_GT(car(1).position().x, start + 1);
    Press(Key::Up);
    Pass(0.5f);
    EXPECT_FALSE(IsThere("Hint")) << "nothing waits for a tap here";
    EXPECT_EQ(Shown(), BasicMovementTutorial) << "there was no shot yet";
    // The lesson wants driving, a jump and a shot. The first two are done, so the card may leave
    // only now.
    Press(Key::LeftControl);
    EXPECT_TRUE(Until([] { return Shown() == None; }, 0.5f));
    EXPECT_TRUE(TutorialController::isTutorialCompleted(BasicMovementTutorial));
    EXPECT_EQ(heard.Named("TUTORIAL_STEP_COMPLETED").size(), 1u);
}

TEST_F(LessonsTest, SteeringInTheAirTakesAJump) {
    // With these five learned, AirMovement is the next one in line.
    for (TutorialStage before : {BasicMovementTutorial, UpgradeTutorial, TotalRank, LowRank, Keys})
        Player::progress().setTutorialState(before, 1);
    OpenQuietFight();
    // Held from before the start, so the machine is already steering while it drops. That must not
    // count as steering in the air; only the jump below does.
    Input::Press(Key::Right);
    ASSERT_TRUE(Until([] { return arena().IsFightStarted(); }));
    Pass(0.3f);
    EXPECT_EQ(Shown(), AirMovement) << "machines drop a little as a fight begins";
    Press(Key::Up);
    EXPECT_TRUE(Until([] { return Shown() == None; }, 0.5f));
    Input::Release(Key::Right);
}

TEST_F(LessonsTest, ACardLeavesAtATapOrAfterSomeSeconds) {
    OpenQuietFight();
    // The back button, a tap beside the card, and waiting without any input.
    std::function<void()> ways[] = {[] { Back(); }, [] { Tap(closeArea); }, [] { Pass(8); }};
    for (auto& close : ways) {
        ASSERT_TRUE(UntilThere(closeArea));
        Pass(0.5f);
        ASSERT_NE(Shown(), None);
        close();
        Frame::RunDriven(2);
        EXPECT_EQ(Shown(), None) << &close - ways;
        // Brings up the card for the next round. After the last round it leaves one open, which is
        // neither a popup nor learned, so the save holds three stages and not four.
        Ask();
    }
    EXPECT_FALSE(PopupsManager::hasOpenedPopups());
    EXPECT_EQ(Saved()["progress"]["tutorialStages"].size(), std::size(ways));
}

TEST_F(LessonsTest, ACardThatNobodyClosedLeavesWithTheFightAndIsStillToBeLearned) {
    OpenQuietFight();
    ASSERT_TRUE(Until([] { return arena().IsFightStarted(); }));
    ASSERT_EQ(Shown(), BasicMovementTutorial);
    // Ends the fight. The card then has to go by itself, but its stage stays open because nobody
    // closed it or did the lesson.
    car(2).SetCurrentHealth(0);
    EXPECT_TRUE(UntilGone("BasicMovementTutorial(Clone)", 1));
    EXPECT_FALSE(TutorialController::isTutorialCompleted(BasicMovementTutorial));
}

TEST_F(LessonsTest, TheDrivingLessonShowsThePlayersOwnControls) {
    OpenQuietFight();
    EXPECT_EQ(Text("Picture/Fire/Key"), "P");
    EXPECT_TRUE(IsThere("Picture/Forward/Key") && IsThere("Picture/Jump/Key"));

    // Both changes are made before the fight is opened again, so that its card is built from them.
    DeviceFacts::Own().hasKeyboard = false;
    PreferenceStore::SetInt("MoveControls", 0);
    Open(GameMode::CompetitiveLeague);
    Frame::RunDriven();
    EXPECT_TRUE(IsThere("Picture/Back"));
    EXPECT_FALSE(IsThere("Picture/Forward") || IsThere("Picture/Back/Key"));
}

TEST_F(LessonsTest, TheHoldsOfTheChargeLessonHitNearAndFar) {
    Select("Tank_I", 0);
    // Puts the first lesson out of the way, so that the charge lesson is the one that comes up.
    Player::progress().setTutorialState(BasicMovementTutorial, 1);
    // As the clip "lessons/charge" has them.
    for (auto [hold, distance] : {std::pair(0.5f, 12.7f), std::pair(1.5f, 21.6f)}) {
        OpenQuietFight();
        arena().SetDWTime(100);
        // Asked in the first round only, as by the second fight another lesson may be due.
        if (hold < 1) EXPECT_EQ(Shown(), WeaponChargeTutorial);
        for (int side : {1, 2}) {
            // Places the machines evenly around the middle: for 12.7 they stand at -6.35 and 6.35.
            // Only x is moved.
            Vector2 way = {(side == 1 ? -distance : distance) / 2 - car(side).position().x, 0};
            car(side).object().position(car(side).object().position().flat() + way);
        }
        ASSERT_TRUE(Until([] { return arena().IsFightStarted(); }));
        Pass(2);
        // They have had two seconds to settle and must not have slid, or the shot would be tried
        // from another distance than the clip shows.
        ASSERT_NEAR(car(2).position().x - car(1).position().x, distance, 1);
        float health = car(2).GetCurrentHealth();
        Press(Key::LeftControl, hold);
        // Gives the shot time to arrive before the health is compared.
        Pass(1.4f);
        EXPECT_LT(car(2).GetCurrentHealth(), health) << hold;
    }
}

TEST_F(LessonsTest, NoneIsShownToBotsOrToTwoPeople) {
    for (GameMode mode : {GameMode::LocalMultiplayer, GameMode::BalanceTest}) {
        Open(mode);
        // Set before the restart, so that the new round begins under this mode.
        series().GameMode(mode);
        arena().ButtonRestart();
        EXPECT_EQ(Shown(), None);
    }
}

TEST_F(LessonsTest, WithoutRoomsOneComesBeforeTheFightAndLeadsIntoIt) {
    Tap("PlayButton");
    Pass(0.8f);
    // Comes too early and must change nothing: after 0.8 seconds the card is up but its close area
    // is not. Another 0.3 seconds later it can be tapped, which also starts the fight.
    Back();
    EXPECT_EQ(Shown(), BasicMovementTutorial);
    EXPECT_FALSE(IsThere(closeArea) || PopupsManager::hasOpenedPopups() || CanTap("PlayButton"));
    Pass(0.3f);
    Tap(closeArea);
    ASSERT_TRUE(UntilIn(k::Scenes::GAME_SCENE));
    EXPECT_TRUE(TutorialController::isTutorialCompleted(BasicMovementTutorial));
}

TEST_F(LessonsTest, WhenNoneFitsTheFightBeginsAtOnce) {
    // Takes the stage from each card, so that none can be chosen and the button has to lead
    // straight into the fight.
    for (auto* lesson : FindObject("Menu")->GetAllBelow<TutorialElement>(true)) lesson->step = None;
    Tap("PlayButton");
    EXPECT_TRUE(UntilIn(k::Scenes::GAME_SCENE));
}
