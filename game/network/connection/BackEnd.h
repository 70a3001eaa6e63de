#pragma once

#include <cstdint>
#include <memory>

#include "engine/time/Task.h"
#include "game/terms/ServerInfo.h"

/// A back end that runs inside the game's process, for environments without a host. The game reaches it over
/// the network like any other; this is only how it is started and how driven frames keep in step with it.
class HomeBackEnd {
public:
    virtual ~HomeBackEnd() = default;

    /// Its balancer, once it listens. Empty when it can't run.
    virtual Task<ServerInfo> Start() = 0;
    /// A driven frame hands over its time here, and waits for a start under way.
    virtual void EndFrame() = 0;

    struct Traffic {
        uint64_t bytesWritten = 0;
        bool hasHungUp = false;
    };
    /// What it has done on the connection from this port, once it has dealt with so many bytes. From any
    /// thread; throws when that takes longer than `BackEnd::patience`.
    virtual Traffic Await(int clientPort, uint64_t bytesSent) = 0;
};

/// Whether this run goes online, and where.
///
/// Driven frames pass faster than any handshake. So at their end they wait until the back end at home has
/// dealt with all that was sent, and keep real pace while an answer from any other is awaited.
class BackEnd {
public:
    /// Real seconds that a driven frame waits at most.
    static constexpr double patience = 5;

    /// Until this is called, the game asks nobody.
    static void GoOnline(std::shared_ptr<HomeBackEnd> home);
    static void GoOffline();
    static bool isOnline();

    /// None where the environment has a host.
    static std::shared_ptr<HomeBackEnd> home();
    /// Sees to it that `ApplicationSettings::balancerInfo` names a host. False when the game stays offline.
    static Task<bool> Reach();
};
