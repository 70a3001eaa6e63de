#pragma once

#include <map>
#include <string>

#include "game/arena/ArenaController.h"

/// A developer's choices for one side of a fight.
class DebugCarSettings {
public:
    struct DebugSettingsForCar {
        std::string carId;
        int level = 0;  // zero-based
        bool inverted = false;
        ArenaController::ControlType controlType = ArenaController::ControlType::Player;
        std::map<std::string, int> boosters;
    };
};

/// What a developer wants of the next fight.
struct GameplayDebugSettings {
    std::map<int, DebugCarSettings::DebugSettingsForCar> debugCarSettings;  // by side, from 0
    std::string forcedArena;
    std::string forcedBackground;
    float deathWallTimer = -1;  // a negative time leaves the walls where they are
};
