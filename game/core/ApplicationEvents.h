#pragma once

#include <string>
#include <vector>

#include "game/core/EventManager.h"

class CarPartWheel;

/// The player's data starts anew.
struct ProfileReset : GameEvent {};

/// The profile changed from outside, for example by the back end.
struct ProfileUpdated : GameEvent {
    ProfileUpdated(bool updateCarsList, bool updateProgress)
        : updateCarsList(updateCarsList), updateProgress(updateProgress) {}
    bool updateCarsList;
    bool updateProgress;
};

/// From now on nothing is kept, until a save succeeds again.
struct SavingFailed : GameEvent {};

namespace ApplicationEvents {
/// Base of what happens to the application as a whole.
struct ApplicationEvent : GameEvent {};
}  // namespace ApplicationEvents

// Nobody tells these yet

struct CarSelected : GameEvent {
    explicit CarSelected(std::string selectedCarId) : selectedCarId(std::move(selectedCarId)) {}
    std::string selectedCarId;
};

struct CarStomped : GameEvent {
    explicit CarStomped(std::vector<CarPartWheel*> wheelsOnGround)
        : wheelsOnGround(std::move(wheelsOnGround)) {}
    const std::vector<CarPartWheel*> wheelsOnGround;
    float rightPoint = 0;
};

struct AllowPowerRoadIncrease : GameEvent {};
