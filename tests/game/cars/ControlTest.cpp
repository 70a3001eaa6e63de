/*
 * Plays fights through keys, stick, fingers and pad buttons, and reads the result from the car:
 * its movement direction, its dash and jump counts, the shots of its weapons and the angle of its
 * gun. The constructor sets up a strong machine and an opponent that stays out of the way; the
 * helpers then inject input and run frames so that the game can take it in. Input and preferences
 * are not bound to one test, so the destructor and the tests clear what they set. Fights that
 * start anew show which held input is carried over.
 */
#include <cmath>
#include <functional>

#include "engine/device/Input.h"
#include "engine/files/PreferenceStore.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Pointers.h"
#include "game/cars/assembly/CarHelper.h"
#include "game/cars/control/PlayerCarController.h"
#include "game/cars/moves/Dash.h"
#include "game/cars/moves/Jump.h"
#include "game/cars/weapons/CarPartWeapon.h"
#include "game/cars/weapons/UltimateController.h"
#include "game/garage/cars/CarsManager.h"
#include "tests/game/arena/MatchTest.h"

/// A person at the controls of a machine that has everything.
class ControlTest : public MatchTest {
protected:
    using Type = PlayerCarController::WheelControlType;

    ControlTest() {
        Player::progress().campaignSelectedCar = "Scout_IV";
        CarsManager::SetCarLevel("Scout_IV", 10);
        Start(GameMode::CompetitiveLeague);
        // The stun keeps the opponent from interfering. Tests that restart the fight switch player
        // 2 off instead.
        car(2).Stun(100);
        Pass(0.5f);
    }
    ~ControlTest() override {
        // Input is reached through static calls, so a key that a test leaves down would still be
        // down in the next one.
        Input::ReleaseAll();
        controls().ChooseAimType(AimControlType::None);
    }

    static PlayerCarController& controls() { return *FindObject("Player1")->Get<PlayerCarController>(); }
    // Three frames down and three up let the game see press and release apart. Two taps in a row
    // start six frames apart, which is quick enough for a dash.
    static void Tap(Key key) {
        Input::Press(key);
        Frame::RunDriven(3);
        Input::Release(key);
        Frame::RunDriven(3);
    }
    // Pointers work in screen coordinates, so the button's place is converted by the canvas above
    // it.
    static Vector2 PlaceOf(const char* button) {
        Object& object = *FindObject(std::string("Player1/Buttons/") + button);
        return object.GetAbove<Canvas>()->ToScreen(object.position().flat());
    }
    // Two frames run before the reading so that fresh input arrives; each call therefore moves the
    // fight on a little.
    static float drive() {
        Frame::RunDriven(2);
        return car(1).movementDirection();
    }
    static int dashes() { return car(1).dash()->usageCount(); }
    static int shots(size_t weapon) { return car(1).buttonWeapons()[weapon]->UsedInFightCount(); }
};

TEST_F(ControlTest, ButtonsDriveAsTheirTypeSays) {
    // Forward wins over back under Full. Hybrid drives by itself: 1 with nothing pressed, 2 with
    // forward, -1 with back, and 1 again when both are down.
    struct {
        Type type;
        bool forward, back;
        float drive;
    } const cases[] = {
        {Type::Full, true, false, 1},    {Type::Full, false, true, -1},   {Type::Full, true, true, 1},
        {Type::Full, false, false, 0},   {Type::Reverse, true, false, 1}, {Type::Reverse, false, true, -1},
        {Type::Hybrid, true, false, 2},  {Type::Hybrid, false, true, -1}, {Type::Hybrid, true, true, 1},
        {Type::Hybrid, false, false, 1},
    };
    for (auto& [type, forward, back, drive] : cases) {
        controls().ChooseControlType(type);
        // Both buttons are set for each row, so nothing pressed in the row before is left over.
        controls().PressMoveForwardButton(forward);
        controls().PressMoveBackButton(back);
        Frame::RunDriven(2);
        EXPECT_EQ(car(1).movementDirection(), drive) << static_cast<int>(type) << forward << back;
    }
}

TEST_F(ControlTest, APushOfTheStickIsOnePressWhereButtonsToggle) {
    controls().ChooseControlType(Type::Hold);
    // The first push starts the machine and the second stops it; letting the stick go changes
    // nothing either time.
    for (float drive : {1, 0}) {
        Input::MoveStick(1, 0, 1);
        Pass(0.2f);
        EXPECT_EQ(car(1).movementDirection(), drive);
        Input::MoveStick(1, 0, 0);
        Pass(0.2f);
        EXPECT_EQ(car(1).movementDirection(), drive) << "it goes on by itself";
    }
    // The stick jumps from -1 to 1 without resting in the middle, and the machine has to change
    // direction all the same.
    for (float push : {-1, 1}) {
        Input::MoveStick(1, 0, push);
        Pass(0.2f);
        EXPECT_EQ(car(1).movementDirection(), push) << "across without a stop is a second push";
    }
    Input::MoveStick(1, 0, 0);
}

TEST_F(ControlTest, TwoQuickTapsOnAnArrowDash) {
    Tap(Key::D);
    Pass(0.5f);
    // Half a second is too long for a pair, but this late tap still opens a new one, which the
    // next tap completes.
    Tap(Key::D);
    EXPECT_EQ(dashes(), 0) << "too slow";
    Tap(Key::D);
    EXPECT_EQ(dashes(), 1);
    EXPECT_EQ(car(1).dash()->dashWorldHorisontalDirection(), 1);
    // The dash has to be ready again by now, or the count of 1 below would prove nothing; the last
    // tap shows that it is.
    Pass(3.2f);
    Tap(Key::Left);
    Tap(Key::D);
    EXPECT_EQ(dashes(), 1) << "one tap on each";
    // The tap on D in between does not break the pair: the two taps on Left are still close enough
    // together and dash to the left.
    Tap(Key::Left);
    EXPECT_EQ(dashes(), 2);
    EXPECT_EQ(car(1).dash()->dashWorldHorisontalDirection(), -1);
}

TEST_F(ControlTest, DrivingButtonsFollowTheThumb) {
    Vector2 back = PlaceOf("Back"), forward = PlaceOf("Forward"), above = forward + Vector2{0, 150};
    Pointers::Down(1, forward);
    EXPECT_EQ(drive(), 1);
    // The place above Forward lies off the button, yet the thumb keeps the direction it had last.
    for (auto [place, direction] :
         {std::pair(back, -1), {forward, 1}, {above, 1}, {forward, 1}, {back, -1}}) {
        Pointers::Move(1, place);
        EXPECT_EQ(drive(), direction);
    }
    // The finger slid here from Back, so the machine goes on backwards, and lifting it over the
    // jump button must not jump.
    Pointers::Move(1, PlaceOf("JumpButton"));
    EXPECT_EQ(drive(), -1);
    Pointers::Up(1, PlaceOf("JumpButton"));
    EXPECT_EQ(drive(), 0);
    EXPECT_EQ(dashes() + car(1).jump()->usageCount(), 0) << "sliding is no tap";

    // Half way between the two buttons the finger presses neither, but it can still slide onto
    // one.
    Pointers::Down(1, (back + forward) / 2);
    EXPECT_EQ(drive(), 0);
    Pointers::Move(1, forward);
    EXPECT_EQ(drive(), 1) << "it came down beside them";
    Pointers::Up(1, forward);

    // Finger 1 slides onto the button that finger 2 already holds, so Forward has two holders and
    // stays down until both are gone.
    Pointers::Down(1, back);
    Pointers::Down(2, forward);
    Pointers::Move(1, forward);
    Pointers::Up(2, forward);
    EXPECT_EQ(drive(), 1) << "the other thumb still holds it";
    Pointers::Up(1, forward);
    EXPECT_EQ(drive(), 0);
    // The pause keeps earlier presses from pairing up with the next ones. Two fingers then tap
    // Back once each, and that counts as a double tap.
    Pass(0.5f);
    for (int finger : {1, 2}) {
        Pointers::Down(finger, back);
        Pointers::Up(finger, back);
    }
    EXPECT_EQ(dashes(), 1);
}

TEST_F(ControlTest, TheDashButtonPointsWhereTheNextDashGoes) {
    auto arrow = [] { return FindObject("DashButton")->localScale().x; };
    Tap(Key::Left);
    Tap(Key::Left);
    ASSERT_EQ(dashes(), 1);
    Pass(0.5f);
    // A positive scale points right. With nothing held the arrow does not follow the last dash,
    // which went left; holding Left is what mirrors it.
    EXPECT_GT(arrow(), 0) << "not where the last one went";
    Input::Press(Key::Left);
    Pass(0.1f);
    EXPECT_LT(arrow(), 0);
}

TEST_F(ControlTest, PressesCountOnlyWhileAFightRuns) {
    arena().SetControlType(2, ArenaController::ControlType::Off);
    float start = 0;
    auto moves = [] { return dashes() + car(1).jump()->usageCount(); };
    // Presses before the fight has started, then waits for the start and half a second more, so
    // that a dash or jump that was merely put off would show. A failed ASSERT leaves just this
    // lambda; the test itself goes on.
    auto begin = [&](auto press) {
        arena().Restart(true, true, true, false);
        start = car(1).position().x;
        press();
        ASSERT_FALSE(arena().IsFightStarted());
        ASSERT_TRUE(Until([] { return arena().IsFightStarted(); }, 5));
        Pass(0.5f);
        EXPECT_EQ(moves(), 0);
    };
    begin([] { Input::Press(Key::D); });
    EXPECT_GT(car(1).position().x, start + 1) << "who still holds an arrow at the start drives";
    Input::Release(Key::D);

    auto tapAll = [] {
        // If they counted, the two taps on D would dash and W would jump.
        for (Key key : {Key::D, Key::D, Key::W}) Tap(key);
    };
    begin(tapAll);
    EXPECT_NEAR(car(1).position().x, start, 0.5f);

    Kill(2);
    ASSERT_TRUE(Until([] { return arena().IsFightOver(); }, 1));
    tapAll();
    Input::Press(Key::D);
    Pass(1);
    EXPECT_EQ(moves(), 0);
    EXPECT_NEAR(car(1).position().x, start, 0.5f) << "the result is no place to drive";
}

TEST_F(ControlTest, WhoStillHoldsADirectionAsTheNextFightBeginsDrives) {
    Start(GameMode::Deathmatch);
    Pass(0.5f);
    arena().SetControlType(2, ArenaController::ControlType::Off);
    constexpr Key crossLeft = JoystickButton(1, 7), crossRight = JoystickButton(1, 8);
    const Vector2 back = PlaceOf("Back"), forward = PlaceOf("Forward"), above = forward + Vector2{0, 150};
    auto nothing = [] {};
    // The first function runs while the old fight is on, the second before the next one starts,
    // and drive is the direction expected once it has begun. A thumb above the button gives 0
    // here, although it would go on driving in mid-fight: what counts is where it lies at the
    // start.
    struct {
        const char* what;
        std::function<void()> before, meanwhile;
        float drive;
    } const cases[] = {
        {"a thumb", [&] { Pointers::Down(1, forward); }, nothing, 1},
        {"one that is lifted", [&] { Pointers::Down(1, forward); }, [&] { Pointers::Up(1, forward); }, 0},
        {"one that slides across", [&] { Pointers::Down(1, forward); }, [&] { Pointers::Move(1, back); }, -1},
        {"one that slides off", [&] { Pointers::Down(1, forward); }, [&] { Pointers::Move(1, above); }, 0},
        {"one that comes early", nothing, [&] { Pointers::Down(1, back); }, -1},
        {"a pad's cross", [&] { Input::Press(crossLeft); }, nothing, -1},
        {"one let go", [&] { Input::Press(crossRight); }, [&] { Input::Release(crossRight); }, 0},
        {"another's cross", [&] { Input::Press(JoystickButton(2, 8)); }, nothing, 0},
    };
    for (auto& [what, before, meanwhile, direction] : cases) {
        before();
        Pass(0.1f);
        Kill(2);
        ASSERT_TRUE(Until([] { return arena().IsFightOver(); }, 1));
        arena().Restart(true, true, true, false);
        Pass(0.5f);
        meanwhile();
        ASSERT_TRUE(Until([] { return arena().IsFightStarted(); }, 5));
        Pass(0.3f);
        EXPECT_EQ(drive(), direction) << what;
        // A direction taken over at the start is no tap and must not complete a pair.
        EXPECT_EQ(dashes(), 0) << what;
        // Nothing held may reach the next row, and the reading of 0 below makes sure of it.
        Pointers::CancelAll();
        Input::ReleaseAll();
        Pass(0.1f);
        EXPECT_EQ(drive(), 0) << what;
    }
}

TEST_F(ControlTest, GunsAreAimedByStickStripOrPointer) {
    CarPartWeapon& gun = *car(1).mainWeapon();
    auto choose = [](AimControlType type) {
        controls().ChooseAimType(type);
        controls().Init();
        Frame::RunDriven(2);
    };
    choose(AimControlType::Sticks);
    Object& button = *FindObject("Buttons/ButtonSkill1");
    Vector2 at = button.GetAbove<Canvas>()->ToScreen(button.position().flat());
    Pointers::Down(1, at);
    for (Vector2 way : {Vector2{50, 0}, Vector2{50, 50}}) {
        Frame::RunDriven(2);
        Pointers::Move(1, at + way);
    }
    Frame::RunDriven(2);
    EXPECT_GT(std::abs(AngleBetween(0, gun.object().angle())), 60) << "up";
    Pointers::Up(1, at);
    Frame::RunDriven(2);

    // With a maximum of 30, raising the grip by 100 has to give 10, a third of it. The key is
    // deleted below so that the limit does not stay behind in the preferences; the checks between
    // are EXPECTs, which do not skip that.
    PreferenceStore::SetFloat("WeaponElevationMax", 30);
    choose(AimControlType::Strip);
    Object& grip = *FindObject("AimStrip/Grip");
    EXPECT_TRUE(grip.isActiveInTree());
    grip.localPosition(grip.localPosition() + Vector3(0, 100, 0));
    Frame::RunDriven(2);
    EXPECT_NEAR(gun._weaponAngle, 10, 0.1f);
    PreferenceStore::Delete("WeaponElevationMax");

    choose(AimControlType::Pointer);
    EXPECT_FALSE(grip.isActiveInTree());
    Pointers::Down(1, {20, 400});
    Frame::RunDriven(2);
    Pointers::Up(1, {20, 400});
    // More than 90 either way means that the gun points backwards.
    EXPECT_GT(std::abs(gun._weaponAngle), 90) << "at something behind it";
}

TEST_F(ControlTest, EachKeyReachesItsMoveOrWeapon) {
    for (Key key : {Key::W, Key::Up, Key::Space, JoystickButton(1, 1), JoystickButton(1, 16)}) {
        int before = car(1).jump()->usageCount();
        Tap(key);
        EXPECT_EQ(car(1).jump()->usageCount(), before + 1) << static_cast<int>(key);
        // Gives the machine time to come down before the next key has to make it jump.
        Pass(2);
    }
    for (auto [key, weapon] : {std::pair(Key::P, 0u),
                               {Key::X, 0u},
                               {Key::LeftControl, 0u},
                               {Key::O, 1u},
                               {Key::C, 1u},
                               {Key::LeftAlt, 1u}}) {
        // Three keys share each weapon, so it has to become ready again between them.
        ASSERT_TRUE(Until([&] { return car(1).buttonWeapons()[weapon]->IsReadyToUse(); }, 15));
        int before = shots(weapon);
        Tap(key);
        EXPECT_GT(shots(weapon), before) << static_cast<int>(key);
    }
    // Without charge the key does nothing. The same key works once the meter has been filled, so
    // the zero is not due to a key that leads nowhere.
    Tap(Key::U);
    EXPECT_EQ(car(1).ultimateWeapon()->UsedInFightCount(), 0);
    arena().ultimateController->GainUltimateValue(1, 1000);
    Tap(Key::U);
    EXPECT_GT(car(1).ultimateWeapon()->UsedInFightCount(), 0);
}

TEST_F(ControlTest, AMachineBuiltToBeSeenLeavesTheUltimatesOfTheFightAlone) {
    UltimateController& meter = *arena().ultimateController;
    meter.OnStartUltimate(1);
    Pass(0.5f);
    // No frame runs between this reading and the last one, so only building the second machine
    // could change the meter. That is why exact equality will do.
    float fill = meter.GetFill(1);
    CarHelper::SpawnPresetCar("Damage_I", true, 10, false);
    EXPECT_EQ(meter.GetFill(1), fill);
}
