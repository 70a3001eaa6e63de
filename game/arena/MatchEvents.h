#pragma once

#include "game/core/EventManager.h"

/// A fight begins: from now on weapons answer.
struct MatchStarted : GameEvent {};

/// One car is dead, or time is up: whatever flies ends.
struct MatchEnded : GameEvent {};

/// Player 1's car shall be as good as new.
struct RefillHealth : GameEvent {};
