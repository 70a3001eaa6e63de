#include "game/network/connection/ServerAccessor.h"

#include "engine/objects/Known.h"

static const Known<ServerAccessor> known("ServerAccessor");
