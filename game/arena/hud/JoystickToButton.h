#pragma once

#include <string>

#include "engine/objects/Component.h"

/// Clicks the button beside it in each frame in which a button of a controller is held.
class JoystickToButton : public Component {
public:
    void OnFrame() override;

    static void Describe(auto& joystick) { joystick("button", &JoystickToButton::button); }

private:
    std::string button;
};
