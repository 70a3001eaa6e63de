#pragma once

#include <chrono>
#include <future>
#include <optional>

#include "engine/network/Trust.h"
#include "game/network/connection/BackEnd.h"

namespace LocalBackEnd {
class Host;
}

/// Runs the local back end inside the game, from the first question to it, with the game's rows and folder.
/// A disk that stalls holds it up, but neither the game nor its end.
class BackEndAtHome : public HomeBackEnd {
public:
    explicit BackEndAtHome(bool keepsRequests = false);
    ~BackEndAtHome() override;

    /// None until it has started.
    LocalBackEnd::Host* host() const { return m_host.get(); }

    Task<ServerInfo> Start() override;
    void EndFrame() override;
    Traffic Await(int clientPort, uint64_t bytesSent) override;

private:
    void AwaitStart();
    void FinishStart();
    void PlayOffline(std::string_view reason);

    const bool m_keepsRequests;
    TaskSource<ServerInfo> m_balancer;
    std::future<std::unique_ptr<LocalBackEnd::Host>> m_starting;
    std::chrono::steady_clock::time_point m_latestStart;
    std::unique_ptr<LocalBackEnd::Host> m_host;
    std::optional<Trust> m_trust;
};
