/*
 * Keeps the game connected to a server. The balancer's events fill the cached address, Connect
 * builds a ServerConnection from it, and OnFrame handles replies, a lost connection, timeouts and
 * announcements, in that order. Requests wait in the Outbox, which belongs to the accessor and not
 * to a connection, so they can outlast a reconnect. Send reaches that outbox through a pointer
 * under a mutex, without touching the instance.
 */
#include "game/network/connection/ServerAccessor.h"

#include <algorithm>
#include <mutex>

#include "engine/base/Log.h"
#include "engine/device/DeviceFacts.h"
#include "engine/objects/Known.h"
#include "engine/time/Clock.h"
#include "game/configuration/ApplicationSettings.h"
#include "game/network/Account.h"
#include "game/network/PendingWaits.h"
#include "game/network/ServerEvents.h"
#include "game/network/connection/BackEnd.h"
#include "game/network/connection/Outbox.h"
#include "game/network/connection/ServerConnection.h"
#include "game/network/requests/ClientMessages.h"
#include "protocol_meta.pb.h"

using namespace ApplicationEvents;

namespace {

const Known<ServerAccessor> known("ServerAccessor");
const Log::In network("network");

// Other threads may not look for the instance.
std::mutex outboxMutex;
// Guarded by outboxMutex. Null until OnStart and after OnDestroy; Send then queues nothing.
Outbox* outboxOfInstance = nullptr;

}  // namespace

ServerAccessor::ServerAccessor() : m_outbox(std::make_unique<Outbox>()) {}

ServerAccessor::~ServerAccessor() = default;

void ServerAccessor::OnStart() {
    {
        std::lock_guard lock(outboxMutex);
        outboxOfInstance = m_outbox.get();
    }
    Reset();
    FindServer();
}

void ServerAccessor::OnEnable() {
    Listen(this, &ServerAccessor::OnServerFound);
    Listen(this, &ServerAccessor::OnBalancerError);
    Listen(this, &ServerAccessor::OnProfileReset);
    Listen(this, &ServerAccessor::OnRestartSession);
}

void ServerAccessor::OnDestroy() {
    // The connection holds a reference to the outbox, so it ends first.
    Disconnect();
    std::lock_guard lock(outboxMutex);
    // A newer instance may have put its own outbox here, and that one must stay.
    if (outboxOfInstance == m_outbox.get()) outboxOfInstance = nullptr;
}

ServerAccessor::RequestInfo ServerAccessor::Send(Server::Request clientRequest, Server::Callback callback) {
    RequestInfo info = {std::make_shared<Server::Request>(std::move(clientRequest)), std::move(callback)};
    // Held during Add as well, so OnDestroy can't withdraw the outbox in the middle of it. The
    // caller gets the info back even when there was no outbox to take it.
    std::lock_guard lock(outboxMutex);
    if (outboxOfInstance) outboxOfInstance->Add(info);
    return info;
}

Task<bool> ServerAccessor::CheckConnection() {
    // Without an account nothing is written that could be answered.
    if (!connected() || Account::UserId().empty()) return Task<bool>::Done(false);
    // Two things can end this wait: the heartbeat's answer with true, whatever it contains, or
    // DisconnectedFromServer with false.
    auto check = PendingWaits<bool, DisconnectedFromServer>::Begin();
    ClientMessages::Heartbeat([check](const Server::Response*) { check.Complete(true); });
    return check.task();
}

// Finding the server

void ServerAccessor::FindServer() {
    // One query at a time: the flag falls again when the balancer's answer or error arrives.
    if (m_balancerQueried || !BackEnd::isOnline()) return;
    network.Info("quering balancer");
    m_balancerQueried = true;
    Balancer::FindServer(ApplicationSettings::server);
}

void ServerAccessor::OnServerFound(const BalancerResponse& record) {
    ResetBalancerWaitingTime();
    // Has to come before the assignments below: after a change of environment it clears the cached
    // address and m_serverFound, and would wipe out the new answer.
    ForgetOtherEnvironment();
    m_serverFound = true;
    m_balancerQueried = false;
    m_cachedServerInfo = record.serverInfo;
    network.Info("server found {0} {1}", m_cachedServerInfo.host, m_cachedServerInfo.port);
    Connect();
}

void ServerAccessor::OnBalancerError(const BalancerError&) {
    SetNextBalancerWaitingTime();
    // With both flags down, AwaitBalancer counts towards the next query.
    m_serverFound = m_balancerQueried = false;
}

void ServerAccessor::SetNextBalancerWaitingTime() {
    using Settings = ApplicationSettings;
    m_balancerRequestCooldown = 0;
    // The delay grows with each error up to the maximum. For example, with a delay of 2, a factor
    // of 2 and a maximum of 30, the next waits are 4, 8, 16, 30 and 30 seconds.
    m_balancerRequestDelay = std::clamp(m_balancerRequestDelay * Settings::balancerRequeryDelayMult,
                                        Settings::balancerRequeryDelayMin, Settings::balancerRequeryDelayMax);
    network.Info("wait for {0} seconds before requesting again", m_balancerRequestDelay);
}

/// One environment's token must not reach another's server.
void ServerAccessor::ForgetOtherEnvironment() {
    // The exchange stores the current environment in either case, so one change is acted on once.
    if (std::exchange(m_cachedEnvironment, ApplicationSettings::server) == ApplicationSettings::server)
        return;
    m_cachedServerInfo = {};
    m_serverFound = false;
    m_outbox->ForgetLogins();
}

// Connecting

void ServerAccessor::Reset() {
    m_outbox->Reset(Account::UserId(), DeviceFacts::Own().version);
    m_serverFound = m_balancerQueried = false;
    m_restoreAttemptCount = 0;
    m_balancerRequestCooldown = 0;
}

void ServerAccessor::Reconnect() {
    Disconnect();
    // Leaves the cached address alone, so Connect can use it at once. It also lowers
    // m_serverFound, so the balancer is asked again after its delay.
    Reset();
    Connect();
}

void ServerAccessor::Connect() {
    ForgetOtherEnvironment();
    const ServerInfo& server = m_cachedServerInfo;
    if (server.host.empty()) return;
    // A connection to the same host and port is kept, whatever its state. Whoever wants a fresh
    // one has to call Disconnect first.
    if (m_connection && m_connection->server().host == server.host &&
        m_connection->server().port == server.port)
        return;
    // The old connection is gone before the outbox forgets its registrations, so it can't write
    // another in between.
    Disconnect();
    m_outbox->BeginConnection();
    m_connection =
        std::make_unique<ServerConnection>(server, *m_outbox, Clock::isDriven() ? BackEnd::home() : nullptr);
}

void ServerAccessor::Disconnect() {
    m_connection.reset();
    // m_wasConnected stays as it is, and from that AnnounceChanges knows that a disconnection has
    // yet to be told.
    m_connected = false;
}

void ServerAccessor::RestoreConnection() {
    Disconnect();
    // With a maximum of 3, attempts 0, 1 and 2 go to the same server and the fourth call asks the
    // balancer. A successful connection sets the count back to 0.
    if (m_restoreAttemptCount >= ApplicationSettings::sameServerRestoreConnectionMaxCount) {
        network.Info("Requesting balancer instead of reconnecting");
        return Balancer::FindServer(ApplicationSettings::server);
    }
    network.Info("Restore Connection attempt {0}", m_restoreAttemptCount++);
    Connect();
}

// Each frame

void ServerAccessor::OnFrame() {
    // What came before the connection was lost still counts.
    bool isLost = m_connection && m_connection->state() == ServerConnection::State::Lost;
    ProcessResponseQueue();
    // The state is asked again because handling replies may have removed or replaced the
    // connection. A loss that only happens during the handling waits for the next frame, after its
    // last replies are processed.
    if (isLost && m_connection && m_connection->state() == ServerConnection::State::Lost) {
        if (m_connection->lacksCertificate())
            network.Error(m_connection->failure());
        else
            network.Warning(m_connection->failure());
        // Nothing reconnects here: m_connectingTime starts to run, and WatchConnection restores
        // the connection after the timeout.
        Disconnect();
    }
    if (m_serverFound)
        WatchConnection(Clock::frameTime());
    else
        AwaitBalancer(Clock::frameTime());
    AnnounceChanges();
}

void ServerAccessor::WatchConnection(float seconds) {
    // One of the two clocks is at 0 at a time: this one runs while connected with batches
    // unanswered, the other while not connected.
    serverUnresponsiveTime = m_connected && m_outbox->hasUnanswered() ? serverUnresponsiveTime + seconds : 0;
    m_connectingTime = m_connected ? 0 : m_connectingTime + seconds;
    if (std::max(serverUnresponsiveTime, m_connectingTime) <= ConnectionTimeout) return;
    // Both start again, so the next attempt has the full timeout.
    serverUnresponsiveTime = m_connectingTime = 0;
    RestoreConnection();
}

void ServerAccessor::AwaitBalancer(float seconds) {
    if (m_balancerQueried) return;
    m_balancerRequestCooldown += seconds;
    if (m_balancerRequestCooldown <= m_balancerRequestDelay) return;
    m_balancerRequestCooldown = 0;
    FindServer();
}

/// The old connection's end is told before the new one counts, so each gets its login.
void ServerAccessor::AnnounceChanges() {
    // Also true when the connection was lost and replaced within one frame, since m_connected is
    // already down by then.
    if (m_wasConnected && !m_connected) {
        m_wasConnected = false;
        EventManager::Raise(DisconnectedFromServer());
    }
    if (m_connected || !m_connection || m_connection->state() != ServerConnection::State::Connected) return;
    network.Info("Connected to: {0} : {1}", m_cachedServerInfo.host, m_cachedServerInfo.port);
    // Set before the event, so its listeners find the accessor connected.
    m_connected = m_wasConnected = true;
    m_restoreAttemptCount = 0;
    EventManager::Raise(ConnectedToServer());
    // A listener may have disconnected in the meantime, which leaves no connection to open.
    if (m_connected) m_connection->Open();
}

// Called at the end of driven frames. A connection in step is awaited exactly; with another
// server, the frame sleeps for its own length while a connection, a reply or the balancer is
// outstanding, so that game time doesn't run ahead of the network.
void ServerAccessor::AwaitWire() {
    if (m_connection && m_connection->isInStep()) return m_connection->AwaitPass();
    if (BackEnd::home()) return;
    bool awaitsServer = m_connection && (!m_connected || m_outbox->hasBytes() || m_outbox->hasUnanswered());
    if (awaitsServer || Balancer::isAsked())
        std::this_thread::sleep_for(std::chrono::duration<double>(Clock::DrivenFrame()));
}
