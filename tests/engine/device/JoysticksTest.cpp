/*
 * Plays SDL's virtual joysticks through the engine's input, so that no hardware is needed. Buttons
 * and axes are set on a virtual device, Look() hands the resulting events to Joysticks::Take and
 * runs a frame, and the checks then read Input by player number. SDL counts devices from 0 and
 * moves them up when one goes, while the player numbers start at 1 and stay with their pad.
 */
#include "engine/device/Joysticks.h"

#include <SDL.h>

#include "engine/device/Input.h"
#include "tests/WorldTest.h"

namespace {

/// With joysticks that are none.
class JoysticksTest : public WorldTest {
protected:
    JoysticksTest() { SDL_InitSubSystem(SDL_INIT_GAMECONTROLLER); }
    // Index 0 is pulled out again and again because the others move down to it. This has to come
    // before SDL's subsystem is quit, and onlyOne(1) resets what would otherwise reach the next
    // test.
    ~JoysticksTest() override {
        while (SDL_NumJoysticks() > 0) PullOut(0);
        SDL_QuitSubSystem(SDL_INIT_GAMECONTROLLER);
        Joysticks::onlyOne(1);
    }

    static void Look() {
        // SDL queues a virtual device's new state only on an update; the frame comes last so that
        // Input sees what the events brought.
        SDL_JoystickUpdate();
        SDL_Event event;
        while (SDL_PollEvent(&event)) Joysticks::Take(event);
        Frame::RunDriven();
    }
    static SDL_Joystick* PlugIn(SDL_JoystickType type = SDL_JOYSTICK_TYPE_GAMECONTROLLER) {
        // As many axes and buttons as a game controller has, and no hats, so the directional pad
        // arrives as buttons.
        int index = SDL_JoystickAttachVirtual(type, SDL_CONTROLLER_AXIS_MAX, SDL_CONTROLLER_BUTTON_MAX, 0);
        SDL_Joystick* joystick = SDL_JoystickOpen(index);
        Look();
        return joystick;
    }
    static void PullOut(int index) {
        SDL_JoystickDetachVirtual(index);
        Look();
    }
    /// The numbers of all buttons that are down.
    static std::vector<int> Held(int joystick) {
        std::vector<int> held;
        for (int button = 0; button < 20; ++button)
            if (Input::IsHeld(JoystickButton(joystick, button))) held.push_back(button);
        return held;
    }
    // Reads number 1 whichever device is pressed, so an empty result can also mean that the pad
    // belongs to another player.
    static std::vector<int> HeldWith(SDL_Joystick* joystick, int button) {
        SDL_JoystickSetVirtualButton(joystick, button, 1);
        Look();
        std::vector<int> held = Held(1);
        SDL_JoystickSetVirtualButton(joystick, button, 0);
        Look();
        EXPECT_TRUE(Held(1).empty());
        return held;
    }
};

using Numbers = std::vector<int>;

TEST_F(JoysticksTest, KnownPadsHaveTheSameButtonsAndOthersTheirOwn) {
    SDL_Joystick* pad = PlugIn();
    EXPECT_EQ(HeldWith(pad, SDL_CONTROLLER_BUTTON_Y), Numbers{3});
    // SDL's own number for this button is 14, so the pad's buttons are translated, whereas the
    // wheel below keeps its 7.
    EXPECT_EQ(HeldWith(pad, SDL_CONTROLLER_BUTTON_DPAD_RIGHT), Numbers{8});
    EXPECT_EQ(HeldWith(pad, SDL_CONTROLLER_BUTTON_LEFTSTICK), Numbers{}) << "only by its own number";
    PullOut(0);

    SDL_Joystick* wheel = PlugIn(SDL_JOYSTICK_TYPE_WHEEL);
    EXPECT_EQ(HeldWith(wheel, 7), Numbers{7});
    SDL_JoystickSetVirtualAxis(wheel, 0, -32768);
    Look();
    EXPECT_EQ(Input::Axis("Horizontal1"), -1);
}

TEST_F(JoysticksTest, TriggersAreButtons) {
    SDL_Joystick* pad = PlugIn();
    auto pull = [&](int value) {
        SDL_JoystickSetVirtualAxis(pad, SDL_CONTROLLER_AXIS_TRIGGERRIGHT, static_cast<Sint16>(value));
        Look();
        return Held(1);
    };
    EXPECT_EQ(pull(-32768), Numbers{});
    EXPECT_EQ(pull(20000), Numbers{18});
    // Held only because it was pressed before: -10000 is too little to let go, -30000 is enough.
    EXPECT_EQ(pull(-10000), Numbers{18}) << "a trembling finger";
    EXPECT_EQ(pull(-30000), Numbers{});
}

TEST_F(JoysticksTest, TheyComeAndGoAndKeepTheirNumbers) {
    SDL_Joystick* first = PlugIn();
    SDL_Joystick* second = PlugIn();
    SDL_JoystickSetVirtualButton(first, 0, 1);
    SDL_JoystickSetVirtualButton(second, 1, 1);
    Look();
    EXPECT_EQ(Held(1), Numbers{0});
    EXPECT_EQ(Held(2), Numbers{1});
    // The second pad is now SDL's index 0 and still number 2.
    PullOut(0);
    EXPECT_EQ(Held(1), Numbers{}) << "nothing stays held";
    EXPECT_EQ(Held(2), Numbers{1});
    EXPECT_EQ(HeldWith(PlugIn(), 0), Numbers{0}) << "the free number";
}

TEST_F(JoysticksTest, TheOnlyOneMayBeMeantForTheSecondPlayer) {
    SDL_Joystick* pad = PlugIn();
    SDL_JoystickSetVirtualAxis(pad, 0, 32767);
    Look();
    Joysticks::onlyOne(2);
    EXPECT_EQ(Input::Axis("Horizontal1"), 0);
    SDL_JoystickSetVirtualAxis(pad, 0, -32768);
    Look();
    EXPECT_EQ(Input::Axis("Horizontal2"), -1);
    EXPECT_EQ(HeldWith(PlugIn(), 0), Numbers{0}) << "another one is the first player's";
    Joysticks::onlyOne(1);
    SDL_JoystickSetVirtualButton(pad, 0, 1);
    Look();
    EXPECT_EQ(Held(2), Numbers{0}) << "of two, each keeps its own";
}

TEST_F(JoysticksTest, OfTwoPlayersPadsTheLastKeepsItsPlayer) {
    SDL_Joystick* pad = PlugIn();
    PlugIn();
    Joysticks::onlyOne(2);
    PullOut(1);
    // The remaining pad got number 1 while there were two, so being alone now doesn't move it.
    Joysticks::onlyOne(2);  // the next round
    EXPECT_EQ(HeldWith(pad, 0), Numbers{0});
    PlugIn();
    PullOut(0);
    Joysticks::onlyOne(1);
    EXPECT_EQ(HeldWith(SDL_JoystickFromInstanceID(SDL_JoystickGetDeviceInstanceID(0)), 0), Numbers{0})
        << "a single player has the first";
}

}  // namespace
