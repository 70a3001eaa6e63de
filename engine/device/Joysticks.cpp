/*
 * Translates SDL's joystick events into keys and stick positions of `Input`. `Take` keeps a table
 * of open devices by SDL's instance id and gives each a number, which decides whose keys it
 * presses. A device that opens as a game controller is heard through controller events and the
 * names in `Controls::pad`, another one through raw joystick events. Before a device leaves or
 * changes its number, what it held under the old number is let go.
 */
#include "engine/device/Joysticks.h"

#include <SDL.h>

#include <algorithm>
#include <map>

#include "engine/base/Log.h"
#include "engine/device/Controls.h"
#include "engine/device/Input.h"

namespace {

struct Joystick {
    int number = 0;
    SDL_Joystick* device = nullptr;
    SDL_GameController* pad = nullptr;  // if it is known by its make
};

std::map<SDL_JoystickID, Joystick> joysticks;
// Given to a joystick that arrives while there is no other.
int numberOfOnlyOne = 1;

// Coming and going

int FreeNumber() {
    if (joysticks.empty()) return numberOfOnlyOne;
    // The lowest number not in use: next to 2 a newcomer gets 1. A third one becomes 3, for which
    // `JoystickButton` gives no key and `Input` moves no stick.
    int number = 1;
    while (std::ranges::any_of(joysticks, [&](auto& one) { return one.second.number == number; })) ++number;
    return number;
}

void Add(int index) {
    Joystick joystick = {.number = FreeNumber()};
    if (SDL_IsGameController(index)) joystick.pad = SDL_GameControllerOpen(index);
    // The joystick of an opened pad belongs to the pad and is not opened by itself, so `Remove`
    // closes just one of the two.
    joystick.device = joystick.pad ? SDL_GameControllerGetJoystick(joystick.pad) : SDL_JoystickOpen(index);
    if (!joystick.device) return;
    joysticks[SDL_JoystickInstanceID(joystick.device)] = joystick;
    Log::Info("joystick {0}: {1}", joystick.number, SDL_JoystickName(joystick.device));
}

// No release comes from a device that is gone or has another number, so its keys would stay held
// without this. The bounds match the 20 buttons and 8 axes that `Input` keeps for each joystick.
void LetGo(int number) {
    for (int button = 0; button < 20; ++button) Input::Release(JoystickButton(number, button));
    for (int axis = 0; axis < 8; ++axis) Input::MoveStick(number, axis, 0);
}

void Remove(SDL_JoystickID id) {
    auto found = joysticks.find(id);
    if (found == joysticks.end()) return;
    // These are copies, since the entry is erased before they are used.
    auto [number, device, pad] = found->second;
    joysticks.erase(found);
    LetGo(number);
    pad ? SDL_GameControllerClose(pad) : SDL_JoystickClose(device);
}

// What is done on them

void Press(Key key, bool isDown) {
    isDown ? Input::Press(key) : Input::Release(key);
}

// From -1 to just below 1, because the largest `Sint16` is 32767.
float Share(Sint16 value) {
    return static_cast<float>(value) / 32768;
}

/// None for a control without a number.
Key KeyOf(int joystick, const char* control) {
    const Controls* controls = Controls::Own();
    // SDL gives a null name for a control that it doesn't know.
    if (!controls || !control) return Key::None;
    auto found = controls->pad.find(control);
    return found == controls->pad.end() ? Key::None : JoystickButton(joystick, found->second);
}

// An axis whose name has a number in `Controls::pad` acts as a button; others move a stick.
void MovePadAxis(int joystick, Uint8 axis, float value) {
    auto* name = SDL_GameControllerGetStringForAxis(static_cast<SDL_GameControllerAxis>(axis));
    Key trigger = KeyOf(joystick, name);
    if (trigger == Key::None) return Input::MoveStick(joystick, axis, value);
    // `Own` can't be null here, or `KeyOf` would have given None.
    float point = Controls::Own()->triggerPoint;
    // With a point of 0.5 the trigger goes down at 0.5 and up below 0.25; in between it stays as
    // it is. Repeated presses do no harm, as `Input` skips them.
    if (value >= point) Input::Press(trigger);
    if (value < point / 2) Input::Release(trigger);  // fingers tremble
}

}  // namespace

void Joysticks::onlyOne(int number) {
    // When one of two players' pads goes, the other stays its player's.
    const bool isAsBefore = std::exchange(numberOfOnlyOne, number) == number;
    // A repeated call with 2 leaves a joystick 1 alone, but one with 1 always brings the only
    // joystick back to 1.
    if (joysticks.size() != 1 || (isAsBefore && number != 1)) return;
    int& own = joysticks.begin()->second.number;
    // Has to happen under the old number, because later events release only keys of the new one.
    if (own != number) LetGo(own);
    own = number;
}

void Joysticks::Take(const SDL_Event& event) {
    // Here `which` is an index into SDL's list of devices; in the other joystick events it is the
    // instance id.
    if (event.type == SDL_JOYDEVICEADDED) return Add(event.jdevice.which);
    if (event.type == SDL_JOYDEVICEREMOVED) return Remove(event.jdevice.which);
    // For an unrelated event this reads some other field. Should that happen to match an id, the
    // switch still ignores the event.
    auto found = joysticks.find(event.jbutton.which);  // it stands there in all of them
    if (found == joysticks.end()) return;
    auto [number, device, pad] = found->second;
    switch (event.type) {
        case SDL_JOYBUTTONDOWN:
        case SDL_JOYBUTTONUP:
            // A pad tells everything once more by its names, and only that counts.
            if (!pad) Press(JoystickButton(number, event.jbutton.button), event.type == SDL_JOYBUTTONDOWN);
            return;
        case SDL_JOYAXISMOTION:
            if (!pad) Input::MoveStick(number, event.jaxis.axis, Share(event.jaxis.value));
            return;
        case SDL_CONTROLLERBUTTONDOWN:
        case SDL_CONTROLLERBUTTONUP: {
            auto button = static_cast<SDL_GameControllerButton>(event.cbutton.button);
            Press(KeyOf(number, SDL_GameControllerGetStringForButton(button)),
                  event.type == SDL_CONTROLLERBUTTONDOWN);
            return;
        }
        case SDL_CONTROLLERAXISMOTION:
            return MovePadAxis(number, event.caxis.axis, Share(event.caxis.value));
        default:
            return;
    }
}
