#pragma once

#include "game/core/EventManager.h"

/// The main menu begins to show cars that were just unlocked.
struct CarUnlockAnimationStarted : GameEvent {};
