#pragma once

#include "game/core/Service.h"

/// The player's account at the back end.
class ServerAuthorization : public Service<ServerAuthorization> {
public:
    static bool IsLoggedIn() { return false; }
};
