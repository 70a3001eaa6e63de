#include "game/network/requests/ServerAuthorization.h"

#include "engine/objects/Known.h"

static const Known<ServerAuthorization> known("ServerAuthorization");
