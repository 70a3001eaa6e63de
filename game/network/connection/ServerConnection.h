#pragma once

#include <atomic>
#include <condition_variable>
#include <deque>
#include <memory>
#include <mutex>
#include <thread>

#include "engine/network/TlsConnection.h"
#include "game/network/protocol/Framing.h"
#include "game/network/protocol/Records.h"
#include "game/terms/ServerInfo.h"

class HomeBackEnd;
class Outbox;

/// One connection to a game server and its socket thread, which connects, and then writes the outbox's
/// batches and reads replies in one pass after the other. Everything public is for the main thread.
class ServerConnection {
public:
    enum class State { Connecting, Connected, Lost };

    /// With a `partner` the thread keeps in step with the frames, and works only within `AwaitPass`.
    ServerConnection(ServerInfo server, Outbox& outbox, std::shared_ptr<HomeBackEnd> partner);
    /// Takes no time, whatever the server does.
    ~ServerConnection();

    const ServerInfo& server() const { return m_server; }
    State state() const { return m_state; }
    /// Why it is lost.
    const std::string& failure() const { return m_failure; }
    /// That is a fault of the server, not of a bad line.
    bool lacksCertificate() const { return m_lacksCertificate; }

    /// No batch is written before this, so that a login can travel with the first.
    void Open() { m_isOpen = true; }
    /// The oldest, or none.
    std::unique_ptr<ProtocolMeta::ServerMessage> TakeReply();

    bool isInStep() const { return m_partner != nullptr; }
    /// Returns when the partner has dealt with all that there is to send, and all that it wrote is read.
    void AwaitPass();

private:
    bool hasTraffic() const;

    void ServerThread();
    /// False when the thread is to end.
    bool AwaitTurn();
    void EndTurn();
    void Pass();
    void Read();

    const ServerInfo m_server;
    Outbox& m_outbox;
    const std::shared_ptr<HomeBackEnd> m_partner;
    TlsConnection m_sslStream;
    Framing m_framing;
    uint64_t m_bytesWritten = 0;
    uint64_t m_bytesRead = 0;
    std::string m_failure;
    bool m_lacksCertificate = false;
    std::atomic<State> m_state = State::Connecting;
    std::atomic<bool> m_isOpen = false;

    std::mutex m_mutex;
    std::condition_variable m_turnChanged;
    bool m_hasTurn = false;
    bool m_serverThreadRunning = true;
    std::deque<std::unique_ptr<ProtocolMeta::ServerMessage>> m_responseQueue;
    std::thread m_severThread;
};
