/*
 * Checks what a player sees and presses in a fight: bars, names, clock, score and weapon buttons.
 * The bar and banner tests copy a single prefab, feed it values by hand, run frames and read back
 * sizes, colours or text. The screen and button tests open the real fight scene through MatchTest,
 * act as the player would and count the shots fired. Fixtures choose the car in their constructor
 * or before Open or Start, because the scene is built from that choice. Many checks depend on how
 * much time passes between two steps, so changing a wait can change what a test proves.
 */
#include "engine/animation/Animator.h"
#include "engine/device/Input.h"
#include "engine/device/Screen.h"
#include "engine/graphics/Camera.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Pointers.h"
#include "engine/ui/Rectangle.h"
#include "game/arena/MatchEvents.h"
#include "game/arena/hud/ActivateWeaponButton.h"
#include "game/arena/hud/AnalogAmmoBar.h"
#include "game/arena/hud/DiscreteAmmoBar.h"
#include "game/arena/hud/HealthBar.h"
#include "game/arena/hud/PowerShotAmmoBar.h"
#include "game/arena/hud/TapToFightBar.h"
#include "game/arena/hud/TimerCountdown.h"
#include "game/cars/control/PlayerCarController.h"
#include "game/cars/weapons/CarPartWeapon.h"
#include "game/cars/weapons/UltimateController.h"
#include "game/cars/weapons/WeaponChargeBehaviour.h"
#include "game/garage/cars/CarsManager.h"
#include "game/ui/popups/PopupsManager.h"
#include "game/ui/states/TextFader.h"
#include "game/ui/widgets/BarVisualController.h"
#include "tests/game/arena/MatchTest.h"

// The bar is looked up on the copied object, so object has to stay declared before bar.
class HealthBarTest : public WorldTest {
protected:
    Object& object = Copy(*Load<Object>("match/health-bar"));
    HealthBar& bar = *object.Get<HealthBar>();

    /// What is seen of full health, and what was just lost or gained beside it.
    float Part(const char* path) const {
        // Widths are taken relative to the room, so 1 means a full bar whatever the prefab's size.
        return object.Child(path)->rect()->size().x / object.Child("Look/Room")->rect()->size().x;
    }
    float health() const { return Part("Look/Room/Mask"); }
    float trail() const { return Part("Look/Room/Difference"); }
};

// Follows one bar through two hits, a gain and a new round. The third argument of UpdateFill
// decides whether the change shows at once (true) or is animated (false).
TEST_F(HealthBarTest, WhatWasLostStaysForAMomentAndThenDrains) {
    bar.UpdateFill(1000, 1000, true);
    EXPECT_FLOAT_EQ(health(), 1);
    bar.UpdateFill(600, 1000, false);
    // The second hit comes 6 frames after the first. When 18 more have run, the trail is 24 frames
    // past the first hit but still at 1, so its wait is counted from the latest hit.
    Frame::RunDriven(6);
    bar.UpdateFill(300, 1000, false);
    Frame::RunDriven(18);
    EXPECT_FLOAT_EQ(health(), 0.3f);
    EXPECT_FLOAT_EQ(trail(), 1) << "the second hit began the wait anew";
    Frame::RunDriven(33);
    // Health fell from 1 to 0.3, a gap of 0.7. Halfway through the drain the trail stands near 1 -
    // 0.35 = 0.65.
    EXPECT_NEAR(trail(), 1 - 0.7f * 0.5f, 0.03f);
    Frame::RunDriven(60);
    EXPECT_FLOAT_EQ(trail(), 0.3f);

    // For a gain the two parts swap roles: the trail jumps to the new 0.8 while health starts from
    // 0.3 and catches up.
    bar.UpdateFill(800, 1000, false);
    Frame::RunDriven(2);
    EXPECT_FLOAT_EQ(health(), 0.3f) << "gained health grows in";
    EXPECT_FLOAT_EQ(trail(), 0.8f);
    Frame::RunDriven(120);
    EXPECT_FLOAT_EQ(health(), 0.8f);

    // After ResetRound the next value shows without animation even though false is passed, and
    // 2000 of 1000 is held at 1.
    bar.ResetRound();
    bar.UpdateFill(2000, 1000, false);
    EXPECT_FLOAT_EQ(health(), 1) << "a new fight begins at once, and no bar is fuller than full";
    // The room is now wider, so the fill only measures 1 again if it is laid out anew in the next
    // frame.
    object.rect()->width(300);
    Frame::RunDriven();
    EXPECT_FLOAT_EQ(Part("Look/Room/Mask/Fill"), 1) << "it fits its frame";
}

TEST_F(HealthBarTest, ATouchOfHealthIsShownAsSuch) {
    auto text = [&] { return object.Child("Value")->Get<Label>()->text(); };
    // A fraction of a point is rounded up to 1, so "0" is kept for a car with no health left. A
    // maximum of 0 also gives "0" instead of a division by zero.
    bar.UpdateFill(0.3f, 1000, true);
    EXPECT_EQ(text(), "1");
    bar.UpdateFill(0, 1000, true);
    EXPECT_EQ(text(), "0");
    bar.UpdateFill(10, 0, true);
    EXPECT_EQ(text(), "0") << "without a maximum nothing is known";
}

TEST_F(HealthBarTest, ShinesOnceForEachRefill) {
    bar.UpdateFill(300, 1000, true);
    // The second round starts with a full bar and a stopped animator, which shows that the shine
    // can be started again and doesn't depend on health having been low.
    for (int refill = 0; refill < 2; ++refill) {
        bar.OnRefillHealth();
        Frame::RunDriven(10);
        EXPECT_FLOAT_EQ(health(), 1);
        EXPECT_TRUE(object.Get<Animator>()->enabled());
        Frame::RunDriven(40);
        EXPECT_FALSE(object.Get<Animator>()->enabled());
    }
    EXPECT_EQ(object.Child("Value")->Get<Label>()->text(), "1000/1000");
}

TEST_F(HealthBarTest, AVipWearsACrownAndGold) {
    Label& name = *object.Child("Name")->Get<Label>();
    bar.InitParams("Snail", 3, Cars::Rarity::Epic, false);
    EXPECT_EQ(name.text(), "Snail");
    EXPECT_EQ(object.Child("CarLvl/CarLvlText")->Get<Label>()->text(), "3");
    // The plain colour is taken from the same label before the VIP call, so the test needs no
    // fixed colour value.
    Color plain = name.color();
    bar.InitParams("Snail", 3, Cars::Rarity::Epic, true);
    // The colour is compared after Unfade, so the check covers what the fader leaves on the label
    // and not just what InitParams did.
    name.Get<TextFader>()->Unfade();
    EXPECT_EQ(name.text(), "<sprite name=RPGold>Snail");
    EXPECT_NE(name.color(), plain);
}

using BannerTest = WorldTest;

TEST_F(BannerTest, WritesOnlyVipsInGold) {
    auto& banner = *Copy(*Load<Object>("match/banner")).Get<TapToFightBar>();
    auto isGold = [&](const char* side) {
        // Anything other than the default colour counts as gold here.
        return banner.object().Child(side)->GetBelow<Label>()->color() != Color();
    };
    banner.SetNames({"Ann"}, {"Bolt", true});
    EXPECT_FALSE(isGold("Own"));
    EXPECT_TRUE(isGold("Opponent"));
    // The same banner is used again without the flag, so the gold of the earlier opponent has to
    // be taken back.
    banner.SetNames({"Ann"}, {"Rust"});
    EXPECT_FALSE(isGold("Opponent"));
}

using AmmoBarTest = WorldTest;

TEST_F(AmmoBarTest, ComplainsOnceForEachShotThatIsMissing) {
    Object& object = Copy(*Load<Object>("match/ammo-bar"));
    auto& bar = *object.Get<DiscreteAmmoBar>();
    auto complaints = [&] {
        // Adds two booleans, so the result is the number of warnings showing, from 0 to 2.
        return object.Child("Warnings/1")->active() + object.Child("Warnings/2")->active();
    };
    // Repeats the same input for 10 frames, as a held or released button would. A release between
    // two holds is what makes the next one a new shot.
    auto hold = [&](bool isPressed) {
        for (int i = 0; i < 10; ++i) {
            bar.SetValues(isPressed, 0, 1, 0, isPressed);
            Frame::RunDriven();
        }
    };
    bar.Init(3, false);
    EXPECT_EQ(complaints(), 0);
    hold(true);
    EXPECT_EQ(complaints(), 1) << "however long it is held";
    hold(false);
    hold(true);
    hold(false);
    // The third press finds both warnings in use and adds none, and after 60 frames without input
    // both are gone.
    hold(true);
    EXPECT_EQ(complaints(), 2) << "there is no third";
    Frame::RunDriven(60);
    EXPECT_EQ(complaints(), 0);
}

using ShieldBarTest = WorldTest;

TEST_F(ShieldBarTest, ShowsForAMomentWhatTheShieldTookAndGrowsBackSlowly) {
    Object& object = Copy(*Load<Object>("match/shield-bar"));
    auto& bar = *object.Get<AnalogAmmoBar>();
    auto& shown = *object.Child("Cells")->Get<Components::BarVisualController>();
    // Sets the target value and then moves the bar on by the given seconds, without running
    // frames.
    auto show = [&](float value, float seconds) {
        bar.percentValue(value);
        bar.UpdateBar(seconds);
    };
    show(1, 0);
    // A loss reaches the main value at once, while the damage part stays at the old value of 1
    // until its time is over.
    show(0.4f, 0.1f);
    EXPECT_FLOAT_EQ(shown.mainValue(), 0.4f);
    EXPECT_EQ(shown.damageValue(), 1);
    show(0.4f, 2);
    EXPECT_EQ(shown.damageValue(), 0);

    // A gain moves at a limited pace: 0.1 seconds take the main value from 0.4 to 0.5, while the
    // recovery part already marks the target of 1. One more second is enough for the remaining
    // 0.5.
    show(1, 0.1f);
    EXPECT_FLOAT_EQ(shown.mainValue(), 0.5f);
    EXPECT_EQ(shown.recoveryValue(), 1) << "where it will be";
    show(1, 1);
    EXPECT_EQ(shown.mainValue(), 1);
}

class FightScreenTest : public MatchTest {
protected:
    static bool isDusk() { return FindObject("HUD/Dusk/Veil") != nullptr; }
    static Color color(const char* path) { return FindObject(path)->Get<Graphic>()->color(); }
    // Tells whether the back key opened a popup in a fight of this mode. The popup manager is
    // created first so that there is one to ask, and the key is held for one frame so that the
    // game sees it pressed before it is released.
    bool AsksOnBack(GameMode mode) {
        Copy(*Load<Object>("popups/manager"));
        Start(mode);
        Tap("Close Area(Clone)");  // or the key would close the lesson
        Input::Press(Key::Escape);
        Frame::RunDriven();
        Input::Release(Key::Escape);
        Pass(0.5f);
        return PopupsManager::hasOpenedPopups();
    }
};

TEST_F(FightScreenTest, ClearsUpWhenTheFightBeginsAndFadesWhatIsPressed) {
    // Open is used instead of Start because Start returns only when the fight is running, and the
    // dusk would be over by then.
    Open(GameMode::CompetitiveLeague);
    Pass(0.5f);
    EXPECT_TRUE(isDusk());
    Color name = color("Healthbar1/Name");
    ASSERT_TRUE(Until([] { return arena().IsFightStarted(); }, 5));
    Pass(0.5f);
    EXPECT_FALSE(isDusk());
    EXPECT_NE(color("Healthbar1/Name"), name);

    Color forward = color("Buttons/Forward");
    Find<PlayerCarController>()->PressMoveForwardButton(true);
    Pass(0.1f);
    EXPECT_NE(color("Buttons/Forward"), forward);
    Find<PlayerCarController>()->PressMoveForwardButton(false);
    Pass(0.1f);
    EXPECT_EQ(color("Buttons/Forward"), forward);
}

TEST_F(FightScreenTest, TheClockCountsWholeSecondsAndTheScoreFollows) {
    auto text = [](const char* path) { return FindObject(path)->Get<Label>()->text(); };
    Start(GameMode::Deathmatch);
    Kill(2);
    Pass(0.1f);
    EXPECT_EQ(text("Deathmatch/Score1"), "1");
    EXPECT_EQ(text("Deathmatch/Score2"), "0");

    // The pause keeps the time from running on during the 20 frames given to each value.
    arena().isPaused(true);
    // Rounding up leaves a part of a second over. At a time of 12.3, begun is 13, and 59 seconds
    // more leave 59.7, which must read 00:59.
    int begun = static_cast<int>(std::ceil(Find<TimeController>()->Time()));
    // The first entry names std::pair so that the list has a type to deduce. The last one is 100
    // minutes and 5 seconds: minutes stop at 99 while the seconds are still shown.
    for (auto [seconds, shown] : {std::pair(59, "00:59"), {61, "01:01"}, {100 * 60 + 5, "99:05"}}) {
        Find<TimerCountdown>()->timeInSeconds = begun + seconds;
        Frame::RunDriven(20);
        EXPECT_EQ(text("Deathmatch/Timer"), shown);
    }
}

TEST_F(FightScreenTest, TheBackKeyLeavesAFriendlyFight) {
    EXPECT_TRUE(AsksOnBack(GameMode::Deathmatch));
}

TEST_F(FightScreenTest, TheBackKeyLeavesNoLeagueFight) {
    EXPECT_FALSE(AsksOnBack(GameMode::CompetitiveLeague));
}

class WeaponButtonTest : public MatchTest {
protected:
    // Runs after the MatchTest constructor and before a scene is opened, so a test can still
    // replace the car in its own first lines.
    WeaponButtonTest() {
        Player::progress().campaignSelectedCar = "Scout_IV";
        CarsManager::SetCarLevel("Scout_IV", 10);
    }
    static ActivateWeaponButton& button(const char* name) {
        return *FindObject(std::string("Buttons/") + name)->Get<ActivateWeaponButton>();
    }
    // Takes an index into the car's button weapons, counted from 0, while buttons are named from
    // 1.
    static int shots(size_t weapon) { return car(1).buttonWeapons()[weapon]->UsedInFightCount(); }
};

// PressButton begins a hold and FireWeaponCharged ends it. The same pair is tried before the
// fight, during it and while the driver is stunned.
TEST_F(WeaponButtonTest, FiresAsLongAsItIsHeldAndOnlyInAFight) {
    Open(GameMode::CompetitiveLeague);
    ActivateWeaponButton& gun = button("ButtonSkill1");
    gun.PressButton();
    Pass(1);
    gun.FireWeaponCharged();
    EXPECT_EQ(shots(0), 0) << "not before the fight";

    ASSERT_TRUE(Until([] { return arena().IsFightStarted(); }, 5));
    gun.PressButton();
    Pass(1.5f);
    int first = shots(0);
    EXPECT_GT(first, 1) << "this one goes on firing";
    gun.FireWeaponCharged();
    Pass(1);
    // One shot more is allowed, since it may already have been on its way when the button was let
    // go.
    EXPECT_LE(shots(0), first + 1);

    // The stun lasts 1 second and the checks end after 0.6, so the driver is stunned all the
    // while. The count is read again first because the earlier hold may have added a shot.
    car(1).Stun(1);
    Pass(0.1f);
    first = shots(0);
    gun.PressButton();
    Pass(0.5f);
    EXPECT_EQ(shots(0), first) << "a stunned driver presses in vain";
}

TEST_F(WeaponButtonTest, TheUltimateWaitsUntilItsMeterIsFull) {
    Start(GameMode::CompetitiveLeague);
    if (!car(1).ultimateWeapon()) GTEST_FAIL();
    ActivateWeaponButton& ultimate = button("ButtonUltimate");
    auto press = [&] {
        ultimate.PressButton();
        Frame::RunDriven(2);
        ultimate.FireWeaponCharged();
    };
    // Both ways of aiming are tried with an empty meter. The loop ends with the stick switched on,
    // so the shot that succeeds below is fired in that mode.
    for (bool hasStick : {false, true}) {
        ultimate._useJoystick = hasStick;
        ultimate.SetWeapon(car(1).ultimateWeapon(), true);
        press();
        EXPECT_EQ(car(1).ultimateWeapon()->UsedInFightCount(), 0) << "stick: " << hasStick;
    }
    arena().ultimateController->GainUltimateValue(1, 1000);
    press();
    EXPECT_EQ(car(1).ultimateWeapon()->UsedInFightCount(), 1);
}

TEST_F(WeaponButtonTest, StaysDownAsLongAsItsShieldStands) {
    // Replaces the car chosen by the fixture, which has to happen before Start.
    Player::progress().campaignSelectedCar = "Damage_I";
    CarsManager::SetCarLevel("Damage_I", 10);
    Start(GameMode::CompetitiveLeague);
    arena().SetControlType(2, ArenaController::ControlType::Off);
    ActivateWeaponButton& bubble = button("ButtonSkill2");
    bubble.PressButton();
    bubble.FireWeaponCharged();
    // The button was let go a second ago, so it is the standing bubble and not a finger that keeps
    // it down.
    Pass(1);
    EXPECT_TRUE(bubble.isToggled());
    ASSERT_TRUE(Until([] { return !car(1).GetBubble(); }, 10));
    Pass(0.1f);
    EXPECT_FALSE(bubble.isToggled());
}

TEST_F(WeaponButtonTest, NobodyShootsBetweenTwoFights) {
    Start(GameMode::Deathmatch);
    Kill(2);
    ASSERT_TRUE(Until([] { return !arena().IsFightStarted(); }, 5));
    Pass(0.5f);
    button("ButtonSkill1").PressButton();
    Pass(0.5f);
    // Makes sure the next fight hasn't begun meanwhile, because then a shot would be allowed and
    // the zero below would prove nothing.
    ASSERT_FALSE(arena().IsFightStarted());
    EXPECT_EQ(shots(0), 0);
}

/// With a machine that throws, under a finger.
class ChargeButtonTest : public WeaponButtonTest {
protected:
    // The screen size belongs to the touch point below, which is given in screen coordinates and
    // would miss the button on another size.
    ChargeButtonTest() {
        Screen::size({1280, 720});
        Player::progress().campaignSelectedCar = "Tank_I";
        CarsManager::SetCarLevel("Tank_I", 10);
    }
    // The opponent is switched off so that it doesn't disturb the charge, and half a second passes
    // before the first touch.
    void Begin() {
        Start(GameMode::CompetitiveLeague);
        arena().SetControlType(2, ArenaController::ControlType::Off);
        Pass(0.5f);
    }
    static CarPartWeapon& weapon() { return *car(1).buttonWeapons()[0]; }
    static bool isCharging() { return weapon().chargeBehaviour()->IsCharging(); }
    static void Touch() { Pointers::Down(0, place); }
    static void Lift() { Pointers::Up(0, place); }

    static constexpr Vector2 place = {1184, 100};
};

// Goes through three touches: one let go early, one made during the reload and one held until the
// charge is full. The shot count has to be 1, still 1, and then 2.
TEST_F(ChargeButtonTest, ThrowsWhenItIsLetGoOrFull) {
    Begin();
    Touch();
    Pass(0.4f);
    EXPECT_TRUE(isCharging());
    EXPECT_EQ(shots(0), 0);
    // The bar shows the held time as a share of the longest charge, with some tolerance for the
    // length of a frame.
    EXPECT_NEAR(Find<PowerShotAmmoBar>()->percentValue(),
                0.4f / weapon().chargeBehaviour()->GetMaxChargeTime(), 0.06f);
    Lift();
    EXPECT_EQ(shots(0), 1);

    Touch();
    Pass(0.2f);
    EXPECT_FALSE(isCharging()) << "not while it reloads";
    Lift();
    ASSERT_TRUE(Until([] { return weapon().ReloadTimeLeft() <= 0; }, 5));
    EXPECT_EQ(shots(0), 1);

    Touch();
    Pass(weapon().chargeBehaviour()->GetMaxChargeTime() + 0.1f);
    EXPECT_EQ(shots(0), 2) << "a full charge doesn't wait";
    // The shot has already left by itself, so lifting the finger must not fire a second one.
    Lift();
    EXPECT_EQ(shots(0), 2);
}

TEST_F(ChargeButtonTest, AChargeIsDroppedWhenTheFightHasEnded) {
    Begin();
    Touch();
    Pass(0.2f);
    // Only the event is raised while the finger is still down, so the charge has to be dropped
    // because of the event and not because a car was destroyed.
    EventManager::Raise(MatchEnded());
    Lift();
    EXPECT_FALSE(isCharging());
    EXPECT_EQ(shots(0), 0);
}

TEST_F(ChargeButtonTest, WithAStickTheShotComesWhenItIsLetGo) {
    Player::progress().campaignSelectedCar = "Scout_IV";
    Begin();
    button("ButtonSkill1")._useJoystick = true;
    // Puts the car's second weapon on the first button, since that is the one lying under the
    // touch point.
    button("ButtonSkill1").SetWeapon(car(1).buttonWeapons()[1], false);
    Touch();
    // Both offsets count from the touch point. From the first to the second it is (30, 30), which
    // gives the expected 45 degrees; from the touch itself it would be about 31.
    for (Vector2 way : {Vector2{20, 0}, Vector2{50, 30}}) {
        Pointers::Move(0, place + way);
        Frame::RunDriven();
    }
    EXPECT_NEAR(car(1).buttonWeapons()[1]->_weaponAngle, 45, 0.1f);
    EXPECT_EQ(shots(1), 0);
    Lift();
    EXPECT_EQ(shots(1), 1);
}

TEST_F(ChargeButtonTest, NoButtonCoversACarAtTheStart) {
    // A narrower screen brings the buttons closer to the cars. It is set before Begin so that the
    // scene is laid out for it.
    Screen::size({960, 720});
    Begin();
    Camera& camera = *FindObject("Camera")->Get<Camera>();
    for (int player : {1, 2})
        for (float x : {-3.0f, 0.0f, 3.0f}) {
            // Tests three points along the underside of each car, 3 units to either side and in
            // the middle, 1.5 below its position.
            Vector2 wheel = car(player).position().flat() + Vector2{x, -1.5f};
            Object* touched = Pointers::At(camera.WorldToScreen(wheel));
            EXPECT_FALSE(touched && touched->Get<ActivateWeaponButton>()) << player << " " << x;
        }
    // The size is global and outlasts this test, so the fixture's usual one is put back.
    Screen::size({1280, 720});
}

TEST_F(ChargeButtonTest, TheEndOfTheFightCancelsAChargeAndSilencesTheKeys) {
    Begin();
    Touch();
    Pass(0.3f);
    // Here the fight ends through a real defeat during the charge, and afterwards neither lifting
    // the finger nor the fire key may cause a shot.
    Kill(2);
    Pass(0.2f);
    Lift();
    Press(Key::LeftControl, 0.1f);
    EXPECT_FALSE(isCharging());
    EXPECT_EQ(shots(0), 0);
}
