#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/device/Key.h"
#include "engine/objects/Asset.h"

/// What stands behind the names of buttons and axes, and behind the buttons of pads.
class Controls : public Asset {
public:
    /// Null when it can't be loaded.
    static const Controls* Own();

    struct AxisKeys {
        std::vector<Key> negative;
        std::vector<Key> positive;
        int joystick = 0;
        int stick = 0;

        static void Describe(auto& axis) {
            axis("negative", &AxisKeys::negative);
            axis("positive", &AxisKeys::positive);
            axis("joystick", &AxisKeys::joystick);
            axis("stick", &AxisKeys::stick);
        }
    };

    std::map<std::string, std::vector<Key>> buttons;
    std::map<std::string, AxisKeys> axes;
    /// Button numbers of all pads that are known by their make: "a", "dpleft", "righttrigger".
    std::map<std::string, int> pad;
    float deadZone = 0;      // worn sticks never rest at 0
    float triggerPoint = 0;  // from there on a trigger is pressed

    static void Describe(auto& controls) {
        controls("buttons", &Controls::buttons);
        controls("axes", &Controls::axes);
        controls("pad", &Controls::pad);
        controls("deadZone", &Controls::deadZone);
        controls("triggerPoint", &Controls::triggerPoint);
    }
};
