/*
 * Runs a socket thread that connects, writes and reads in passes, and hands complete replies to
 * the main thread through a queue under a mutex. Without a partner the passes follow one another
 * freely. With one, AwaitPass grants a single turn and blocks until EndTurn takes it back, and the
 * byte counts of both sides tell whether something is still on its way. A standard exception on
 * the thread ends it and leaves the connection lost.
 */
#include "game/network/connection/ServerConnection.h"

#include "engine/base/Log.h"
#include "game/network/connection/BackEnd.h"
#include "game/network/connection/Outbox.h"
#include "protocol_meta.pb.h"

// The thread starts within this initialiser list and uses the other members at once, so it must
// stay the last one declared.
ServerConnection::ServerConnection(ServerInfo server, Outbox& outbox, std::shared_ptr<HomeBackEnd> partner)
    : m_server(std::move(server)),
      m_outbox(outbox),
      m_partner(std::move(partner)),
      m_severThread([this] { ServerThread(); }) {}

ServerConnection::~ServerConnection() {
    {
        // The flag changes under the mutex, or a thread between its check and its wait could miss
        // the notification and the join would hang.
        std::lock_guard lock(m_mutex);
        m_serverThreadRunning = false;
    }
    m_turnChanged.notify_all();
    m_sslStream.Stop();
    m_severThread.join();
}

std::unique_ptr<ProtocolMeta::ServerMessage> ServerConnection::TakeReply() {
    std::lock_guard lock(m_mutex);
    if (m_responseQueue.empty()) return nullptr;
    auto reply = std::move(m_responseQueue.front());
    m_responseQueue.pop_front();
    return reply;
}

bool ServerConnection::hasTraffic() const {
    if (m_state != State::Connected) return m_state == State::Connecting;
    if (m_isOpen && m_outbox.hasBytes()) return true;
    HomeBackEnd::Traffic traffic = m_partner->Await(m_sslStream.localPort(), m_bytesWritten);
    return traffic.hasHungUp || traffic.bytesWritten > m_bytesRead;
}

void ServerConnection::AwaitPass() {
    if (!hasTraffic()) return;
    std::unique_lock lock(m_mutex);
    m_hasTurn = true;
    m_turnChanged.notify_all();
    auto isOver = [this] { return !m_hasTurn; };
    if (m_turnChanged.wait_for(lock, std::chrono::duration<double>(BackEnd::patience), isOver)) return;
    Log::In("network").Error("the local back end doesn't answer: the connection is given up");
    m_sslStream.Stop();
    // This wait has no limit: it relies on the stopped stream to end the thread's blocked call,
    // after which EndTurn runs on either path.
    m_turnChanged.wait(lock, isOver);
}

// The socket thread

void ServerConnection::ServerThread() {
    try {
        for (; AwaitTurn(); EndTurn()) {
            if (m_state == State::Connecting) m_sslStream.Connect(m_server.host, m_server.port);
            m_state = State::Connected;
            Pass();
        }
    } catch (const std::exception& problem) {
        // Both facts are written before the state, so that whoever sees Lost can read them.
        m_failure = problem.what();
        m_lacksCertificate = dynamic_cast<const TlsConnection::NoCertificate*>(&problem) != nullptr;
        m_state = State::Lost;
        EndTurn();
    }
}

bool ServerConnection::AwaitTurn() {
    std::unique_lock lock(m_mutex);
    m_turnChanged.wait(lock, [this] { return !m_partner || m_hasTurn || !m_serverThreadRunning; });
    return m_serverThreadRunning;
}

void ServerConnection::EndTurn() {
    std::lock_guard lock(m_mutex);
    m_hasTurn = false;
    m_turnChanged.notify_all();
}

void ServerConnection::Pass() {
    if (m_isOpen) {
        std::string bytes = m_outbox.TakeBytes();
        m_sslStream.Write(bytes);
        m_bytesWritten += bytes.size();
    }
    // In step, reading goes on until the partner's count is reached; after a hang-up only an
    // exception from Read ends the loop.
    if (!m_partner) return Read();
    HomeBackEnd::Traffic traffic = m_partner->Await(m_sslStream.localPort(), m_bytesWritten);
    while (m_bytesRead < traffic.bytesWritten || traffic.hasHungUp) Read();
}

void ServerConnection::Read() {
    std::string_view bytes = m_sslStream.Read();
    if (bytes.empty()) return;
    m_bytesRead += bytes.size();
    m_framing.Add(bytes);
    for (ProtocolMeta::ServerMessage reply; m_framing.Take(reply);) {
        std::lock_guard lock(m_mutex);
        m_responseQueue.push_back(std::make_unique<ProtocolMeta::ServerMessage>(std::move(reply)));
    }
}
