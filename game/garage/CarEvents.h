#pragma once

#include <string>

#include "game/core/EventManager.h"

/// The player owns another machine.
struct CarUnlocked : GameEvent {
    explicit CarUnlocked(std::string_view carId) : carId(carId) {}
    std::string carId;
};
