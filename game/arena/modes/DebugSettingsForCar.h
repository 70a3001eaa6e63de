#pragma once

#include <string>

#include "game/arena/ArenaController.h"

/// What a developer wants on one side of the next fight.
struct DebugSettingsForCar {
    std::string carId;
    int level = 0;  // zero-based
    bool inverted = false;
    ArenaController::ControlType controlType = ArenaController::ControlType::Player;
};
