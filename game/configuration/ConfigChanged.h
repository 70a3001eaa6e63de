#pragma once

#include "game/core/EventManager.h"

/// The balance document was applied: whoever derived something from it does so again.
struct ConfigChanged : GameEvent {};
