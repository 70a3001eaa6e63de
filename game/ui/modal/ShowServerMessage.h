#pragma once

#include "game/core/EventManager.h"

namespace GameEvents {
/// There are new messages in `ServerAccessor::serverPopups`.
struct ShowServerMessage : GameEvent {};
}  // namespace GameEvents
using GameEvents::ShowServerMessage;
