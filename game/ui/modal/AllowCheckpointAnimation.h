#pragma once

#include "game/core/EventManager.h"

/// A notification has left the screen, so the road's points may move again.
struct AllowCheckpointAnimation : GameEvent {};
