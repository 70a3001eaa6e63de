#pragma once

#include <string>
#include <string_view>

#include "engine/device/Key.h"

/// Keys, buttons, axes and typed text. Fingers and the mouse are in engine/ui/Pointers.h.
class Input {
public:
    static bool IsHeld(Key key);
    /// Went down since the last frame; asked in a fixed step, since the last step. When both happened, it
    /// went down first. What comes while the time scale is 0 reaches no step.
    static bool WasPressed(Key key);
    static bool WasReleased(Key key);

    // By the names of content/settings/Controls.json, such as "Fire1".
    static bool IsHeld(std::string_view button);
    static bool WasPressed(std::string_view button);
    static bool WasReleased(std::string_view button);

    /// From -1 to 1, and 0 for a name that nobody knows: "Horizontal1", "Horizontal2", or the name of an
    /// `InputAxis`.
    static float Axis(std::string_view name);

    /// What was typed in this frame, in order. '\b' takes a letter away, '\n' ends the entry.
    static const std::string& text();

    // The one door for window, recorded play and tests. It counts from the next frame on.
    static void Press(Key key);
    static void Release(Key key);
    static void ReleaseAll();
    static void Type(std::string_view text);
    /// Moves an axis of joystick 1 or 2; axes are numbered from 0.
    static void MoveStick(int joystick, int axis, float value);
};

/// An axis that something on the screen moves. It can be read by its name while this lives; of two with one
/// name the newer counts.
class InputAxis {
public:
    explicit InputAxis(std::string name);
    ~InputAxis();
    InputAxis(const InputAxis&) = delete;

    float value() const { return m_value; }
    void value(float value) { m_value = value; }

private:
    friend class Input;
    std::string m_name;
    float m_value = 0;
};
