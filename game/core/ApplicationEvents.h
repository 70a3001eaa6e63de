#pragma once

#include "game/core/EventManager.h"

/// The player's data starts anew.
struct ProfileReset : GameEvent {};

/// The profile changed from outside, for example by the back end.
struct ProfileUpdated : GameEvent {
    ProfileUpdated(bool updateCarsList, bool updateProgress)
        : updateCarsList(updateCarsList), updateProgress(updateProgress) {}
    bool updateCarsList;
    bool updateProgress;
};

namespace ApplicationEvents {
/// Base of what happens to the application as a whole.
struct ApplicationEvent : GameEvent {};
}  // namespace ApplicationEvents
