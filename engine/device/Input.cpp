/*
 * Collects presses, releases and typed text as they come, and turns them into answers that hold
 * for a whole frame or fixed step. `Press`, `Release` and `Type` only queue. `TakeWhatCame` then
 * moves the queue into `held` and into two sets of edges, one for questions in frames and one for
 * those in fixed steps. Sticks have no queue: `MoveStick` overwrites the position directly. Names
 * of buttons and axes are looked up in `Controls` at each question.
 */
#include "engine/device/Input.h"

#include <algorithm>
#include <array>
#include <bitset>
#include <cmath>
#include <vector>

#include "engine/device/Controls.h"
#include "engine/time/Clock.h"
#include "engine/time/Frame.h"

namespace {

constexpr size_t keyCount = static_cast<size_t>(Key::Count);
constexpr size_t stickCount = 8;

struct Change {
    Key key;
    bool isDown;
};

/// What changed from one look to the next.
class Edges {
public:
    bool WasPressed(Key key) const { return m_pressed[static_cast<size_t>(key)]; }
    bool WasReleased(Key key) const { return m_released[static_cast<size_t>(key)]; }

    // Down, up, down, up of one key between two looks shows the first pair now and the second at
    // the next look. Once a change of a key is late, its later ones must queue behind it, or a
    // release would overtake its press.
    void Add(Change change) {
        // A press is seen before a release. One that comes after it waits for the next look, and so does all
        // that follows.
        bool isLate = change.isDown && WasReleased(change.key);
        for (auto& late : m_late) isLate |= late.key == change.key;
        if (isLate) return m_late.push_back(change);
        (change.isDown ? m_pressed : m_released).set(static_cast<size_t>(change.key));
    }
    void Next() {
        m_pressed.reset();
        m_released.reset();
        if (m_late.empty()) return;
        // The list is emptied before its changes are added again. Otherwise `Add` would find each
        // of them still waiting and put it off forever.
        auto late = std::exchange(m_late, {});
        for (Change change : late) Add(change);
    }
    void Drop() { *this = {}; }

private:
    std::bitset<keyCount> m_pressed;
    std::bitset<keyCount> m_released;
    std::vector<Change> m_late;
};

struct State {
    std::vector<Change> came;
    std::string typed;
    std::bitset<keyCount> held;
    Edges inFrame;
    Edges inStep;
    std::string text;
    std::array<std::array<float, stickCount>, 2> sticks = {};
    std::vector<InputAxis*> axes;

    const Edges& edges() const { return Clock::isInFixedStep() ? inStep : inFrame; }
};

// Made on first use, so that an `InputAxis` built during static initialization already finds it.
State& Shared() {
    static State state;
    return state;
}

void TakeWhatCame() {
    State& state = Shared();
    // Comes before the new changes are added, as it clears the old ones. The edges of the steps
    // are left alone here: a frame may pass without a step, and the press must still be there for
    // the next one.
    state.inFrame.Next();
    for (Change change : state.came) {
        // A press of a held key or a release of a free one is no change. This swallows the repeats
        // of a keyboard and most of what `ReleaseAll` queues.
        if (state.held[static_cast<size_t>(change.key)] == change.isDown) continue;
        state.held[static_cast<size_t>(change.key)] = change.isDown;
        state.inFrame.Add(change);
        state.inStep.Add(change);
    }
    state.came.clear();
    state.text.swap(state.typed);
    state.typed.clear();
}

const FrameWork input(Stage::Input, TakeWhatCame);
// Of several steps in one frame, only the first sees a press.
const FrameWork afterStep(Stage::AfterStep, [] { Shared().inStep.Next(); }, 1000);
// While time stands still no step uses up the changes, so they are dropped here. Otherwise a key
// hit during a pause would act in the first step after it.
const FrameWork afterSteps(Stage::AfterSteps, [] {
    if (Clock::timeScale() == 0) Shared().inStep.Drop();
});

template <class Ask>
bool AnyKeyOf(std::string_view button, Ask ask) {
    const Controls* controls = Controls::Own();
    if (!controls) return false;
    auto found = controls->buttons.find(std::string(button));
    return found != controls->buttons.end() && std::any_of(found->second.begin(), found->second.end(), ask);
}

float Stick(int joystick, int stick, float deadZone) {
    if (joystick < 1 || joystick > 2 || stick < 0 || stick >= static_cast<int>(stickCount)) return 0;
    float value = Shared().sticks[static_cast<size_t>(joystick - 1)][static_cast<size_t>(stick)];
    return std::abs(value) < deadZone ? 0 : value;
}

}  // namespace

// A key that went down and up within one frame is not held afterwards, though `WasPressed` still
// tells of it.
bool Input::IsHeld(Key key) {
    return Shared().held[static_cast<size_t>(key)];
}
bool Input::WasPressed(Key key) {
    return Shared().edges().WasPressed(key);
}
bool Input::WasReleased(Key key) {
    return Shared().edges().WasReleased(key);
}

bool Input::IsHeld(std::string_view button) {
    return AnyKeyOf(button, [](Key key) { return IsHeld(key); });
}
// One key of the button is enough, even if another one of it is already held.
bool Input::WasPressed(std::string_view button) {
    return AnyKeyOf(button, [](Key key) { return WasPressed(key); });
}
bool Input::WasReleased(std::string_view button) {
    return AnyKeyOf(button, [](Key key) { return WasReleased(key); });
}

float Input::Axis(std::string_view name) {
    auto& own = Shared().axes;
    // Axes on the screen come before those of `Controls`, and the search runs backwards so that
    // the newest of a name wins.
    for (size_t i = own.size(); i-- > 0;)
        if (own[i]->m_name == name) return own[i]->m_value;
    const Controls* controls = Controls::Own();
    if (!controls) return 0;
    auto found = controls->axes.find(std::string(name));
    if (found == controls->axes.end()) return 0;
    auto isHeld = [](Key key) { return IsHeld(key); };
    auto& [negative, positive, joystick, stick] = found->second;
    // Held keys beat the stick. With both directions held this is 1 - 1 = 0, and the stick is
    // asked as if no key were down.
    int keys = std::any_of(positive.begin(), positive.end(), isHeld) -
               std::any_of(negative.begin(), negative.end(), isHeld);
    return keys != 0 ? static_cast<float>(keys) : Stick(joystick, stick, controls->deadZone);
}

const std::string& Input::text() {
    return Shared().text;
}

void Input::Press(Key key) {
    if (key != Key::None) Shared().came.push_back({key, true});
}
void Input::Release(Key key) {
    if (key != Key::None) Shared().came.push_back({key, false});
}
// Starts at 1 to leave out `Key::None`. The releases wait for the next frame like others, while
// the sticks rest at once.
void Input::ReleaseAll() {
    for (size_t key = 1; key < keyCount; ++key) Release(static_cast<Key>(key));
    Shared().sticks = {};
}
void Input::Type(std::string_view text) {
    Shared().typed += text;
}
void Input::MoveStick(int joystick, int axis, float value) {
    if (joystick < 1 || joystick > 2 || axis < 0 || axis >= static_cast<int>(stickCount)) return;
    Shared().sticks[static_cast<size_t>(joystick - 1)][static_cast<size_t>(axis)] = value;
}

InputAxis::InputAxis(std::string name) : m_name(std::move(name)) {
    // The list holds bare pointers, so the destructor has to take this one out again.
    Shared().axes.push_back(this);
}
InputAxis::~InputAxis() {
    std::erase(Shared().axes, this);
}
