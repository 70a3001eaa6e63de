#pragma once

union SDL_Event;

/// Gives what is plugged in to `Input` as joystick 1 or 2. Pads that are known by their make have the same
/// buttons everywhere, as content/settings/Controls.json numbers them; others have their own.
class Joysticks {
public:
    /// The number of a joystick while it is the only one; of more, each keeps the one that it has. Once two
    /// play, the last that is left keeps its own as well.
    static void onlyOne(int number);

    /// Others' events mean nothing to it.
    static void Take(const SDL_Event& event);
};
