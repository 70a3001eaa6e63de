#pragma once

#include "game/core/Service.h"

/// The connection to the back end.
class ServerAccessor : public Service<ServerAccessor> {
public:
    bool connected = false;
};
