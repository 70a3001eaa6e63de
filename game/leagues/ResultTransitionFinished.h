#pragma once

#include "game/core/EventManager.h"

/// The screen between two fights of the power road has come to its end.
struct ResultTransitionFinished : GameEvent {};
