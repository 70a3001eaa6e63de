#pragma once

#include <string>
#include <string_view>

#include "engine/time/Task.h"
#include "game/core/EventManager.h"
#include "game/terms/ServerInfo.h"

enum class ServerEnvironment;

namespace ApplicationEvents {
struct BalancerResponse : GameEvent {
    explicit BalancerResponse(ServerInfo serverInfo) : serverInfo(std::move(serverInfo)) {}
    ServerInfo serverInfo;
};
struct BalancerError : GameEvent {};
}  // namespace ApplicationEvents

/// Knows the balancer of each environment, and asks it which server to play on.
class Balancer {
public:
    /// What a balancer answers.
    struct BalancerResponse {
        struct ServerInstance {
            std::string host;
            int port = 0;
        };

        std::string status;
        ServerInstance instance;
    };

    /// Empty, with an error line, for an environment without one.
    static ServerInfo GetBalancerInfo(ServerEnvironment environment);

    /// The outcome is raised on the main thread: `BalancerResponse` or `BalancerError`.
    static void FindServer(ServerEnvironment environment);
    /// Empty when the query failed or its reply was rejected.
    static Task<ServerInfo> RequestServerInfo(ServerEnvironment environment);
    /// Whether a query is on its way.
    static bool isAsked();
    static std::string GetBalancerRequestURL(ServerEnvironment environment);
    static ServerInfo DeserializeServerInfo(std::string_view data);

    /// Where the geo feeder answers; "" in a run that asks nobody.
    static Task<std::string> GetGeoFeederURL();
};
