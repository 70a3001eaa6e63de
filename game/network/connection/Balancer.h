#pragma once

#include "game/terms/ServerInfo.h"

enum class ServerEnvironment;

/// Knows the balancer of each environment, which names the server to play on.
class Balancer {
public:
    /// Empty, with an error line, for an environment without one.
    static ServerInfo GetBalancerInfo(ServerEnvironment environment);
};
