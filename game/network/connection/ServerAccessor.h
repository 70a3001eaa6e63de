#pragma once

#include <memory>
#include <vector>

#include "game/core/ApplicationEvents.h"
#include "game/core/Service.h"
#include "game/network/connection/Balancer.h"
#include "game/network/protocol/Records.h"

class Outbox;
class ServerConnection;

namespace GameEvents {
/// Another environment was chosen.
struct RestartSession : GameEvent {};
}  // namespace GameEvents
using GameEvents::RestartSession;

/// The game's one connection to its server: finds the server, sends requests in batches, turns the replies
/// into events and callbacks, and restores a connection that is lost or silent. Its timers count scaled time.
class ServerAccessor : public Service<ServerAccessor> {
public:
    /// Seconds without a connection or an answer, after which the connection is restored.
    static constexpr int ConnectionTimeout = 15;

    struct RequestInfo {
        std::shared_ptr<const Server::Request> request;
        Server::Callback callback;
    };

    /// Waiting to be shown by the main menu, in the order in which they came.
    std::vector<std::shared_ptr<const ProtocolMeta::ServerPopup>> serverPopups;

    static bool connected() { return Instance() && Instance()->m_connected; }
    /// Queues a request for this connection or the next. From any thread; see `ClientMessages`.
    static RequestInfo Send(Server::Request clientRequest, Server::Callback callback = {});
    /// Whether the server answers this account's heartbeat before the connection is lost.
    static Task<bool> CheckConnection();
    /// Begins anew with the passport's account. Requests that were not written yet are dropped.
    void Reconnect();
    void SimulateForceUpdatePopup();

    /// For the end of a driven frame; see `BackEnd`.
    void AwaitWire();

    ServerAccessor();
    ~ServerAccessor() override;
    void OnEnable() override;
    void OnFrame() override;
    void OnDestroy() override;

protected:
    void OnStart() override;

private:
    void OnServerFound(const ApplicationEvents::BalancerResponse& record);
    void OnBalancerError(const ApplicationEvents::BalancerError&);
    void OnProfileReset(const ProfileReset&) { Reconnect(); }
    void OnRestartSession(const RestartSession&) { Reconnect(); }

    void Reset();
    void FindServer();
    void SetNextBalancerWaitingTime();
    void ResetBalancerWaitingTime() { m_balancerRequestCooldown = m_balancerRequestDelay = 0; }
    void ForgetOtherEnvironment();
    void Connect();
    void Disconnect();
    void RestoreConnection();
    void WatchConnection(float seconds);
    void AwaitBalancer(float seconds);
    void AnnounceChanges();

    // ServerReplies.cpp
    void ProcessResponseQueue();
    void ProcessReply(const ProtocolMeta::ServerMessage& reply);
    void ProcessResponse(const Server::Response& response);
    void OnRegistered(const Server::Response& response);
    void OnLoggedIn(const Server::Response& serverReply);

    std::unique_ptr<Outbox> m_outbox;
    std::unique_ptr<ServerConnection> m_connection;  // also while it is being made
    bool m_wasConnected = false;
    bool m_connected = false;
    float m_connectingTime = 0;
    float serverUnresponsiveTime = 0;
    int m_restoreAttemptCount = 0;

    bool m_serverFound = false;
    bool m_balancerQueried = false;
    float m_balancerRequestCooldown = 0;
    float m_balancerRequestDelay = 0;
    ServerInfo m_cachedServerInfo;
    ServerEnvironment m_cachedEnvironment = {};
};
