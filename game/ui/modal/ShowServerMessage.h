#pragma once

#include "game/core/EventManager.h"

/// There are new messages in `ServerAccessor::serverPopups`.
struct ShowServerMessage : GameEvent {};
