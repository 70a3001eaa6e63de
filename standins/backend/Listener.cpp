/*
 * Runs a TLS server on the loopback address, with a single thread driving one io_context. Accept
 * takes connections in turn; each one does its handshake, then reads and hands the bytes to its
 * receiver until an error ends it, while its answers wait in a queue and go out one at a time.
 * Connections belong to the listener's thread, which others reach through Run. Only the traffic
 * counters are shared, under the state's mutex, and Await sleeps until they change.
 */
#include "standins/backend/Listener.h"

#include <algorithm>
#include <asio/io_context.hpp>
#include <asio/ip/tcp.hpp>
#include <asio/post.hpp>
#include <asio/ssl.hpp>
#include <asio/steady_timer.hpp>
#include <asio/write.hpp>
#include <condition_variable>
#include <deque>
#include <future>
#include <map>
#include <set>
#include <thread>

#include "engine/base/Log.h"
#include "engine/network/Certificate.h"

using asio::ip::tcp;

namespace LocalBackEnd {

namespace {

using Time = std::chrono::steady_clock;

constexpr size_t mostConnections = 8;
/// Of answers that a client hasn't taken yet.
constexpr size_t mostUnwritten = 4 << 20;

}  // namespace

// The order of the members matters. The acceptor and the timer are built from io, and port is read
// once the acceptor is bound. On destruction io goes before tls and the maps, and drops the
// waiting handlers with the connections that they hold.
struct Listener::State {
    explicit State(int port)
        : acceptor(io, {asio::ip::address_v4::loopback(), static_cast<uint16_t>(port)}) {}

    std::function<Receiver(Line&)> greet;
    // These pointers own nothing: the handlers that wait keep a connection alive. While the thread
    // runs, Close takes the pointer out before the last handler lets go.
    std::set<Connection*> connections;  // that are open
    std::mutex mutex;
    std::condition_variable counted;
    // An entry outlives its connection, so Await can still read the final counts.
    std::map<int, std::shared_ptr<Traffic>> traffic;  // of the latest connection from each port

    asio::ssl::context tls{asio::ssl::context::tls_server};
    asio::io_context io{1};
    tcp::acceptor acceptor;
    asio::steady_timer pause{io};
    int port = acceptor.local_endpoint().port();
    std::thread thread;
};

/// Lives as long as it waits for something.
class Listener::Connection : public Line, public std::enable_shared_from_this<Connection> {
public:
    Connection(State& state, tcp::socket socket) : m_state(state), m_stream(std::move(socket), state.tls) {}

    // Not part of the constructor, because shared_from_this needs an owner to exist already.
    void Begin() {
        std::error_code ignored;
        m_stream.next_layer().set_option(tcp::no_delay(true), ignored);
        int port = m_stream.next_layer().remote_endpoint(ignored).port();
        m_state.connections.insert(this);
        Count([&] { m_state.traffic[port] = m_traffic; });
        m_receive = m_state.greet(*this);
        m_stream.async_handshake(asio::ssl::stream_base::server, [self = shared_from_this()](auto error) {
            error ? self->Close() : self->Read();
        });
    }

    void Write(std::string bytes) override {
        // Read without the lock, since only the listener's thread changes it. What is written
        // after a hang-up is dropped.
        if (m_traffic->hasHungUp) return;
        m_unwrittenSize += bytes.size();
        // Thrown inside a receiver, this ends in Receive, which hangs up; thrown in work given to
        // Run, it reaches the caller of Run.
        if (m_unwrittenSize > mostUnwritten) throw std::runtime_error("a client doesn't take its answers");
        // Counts what is queued, which may not have been sent yet.
        Count([&] { m_traffic->bytesWritten += bytes.size(); });
        m_unwritten.push_back(std::move(bytes));
        // A size of 1 means that no write was under way. Otherwise Written goes on with the queue,
        // as two writes must not overlap on one stream.
        if (m_unwritten.size() == 1) WriteNext();
    }

    void HangUp() override {
        Count([this] { m_traffic->hasHungUp = true; });
        // With answers still queued, Written closes after the last of them.
        if (m_unwritten.empty()) Close();
    }

    // Can run more than once for a connection: closing the socket ends its waiting operations with
    // an error, and their handlers call this again.
    void Close() {
        m_state.connections.erase(this);
        Count([this] { m_traffic->hasHungUp = true; });
        std::error_code ignored;
        m_stream.next_layer().close(ignored);
    }

    /// Whether there was one, and when it or the connection came.
    std::pair<bool, Time::time_point> latestRequest() const { return m_latestRequest; }

private:
    void Read() {
        m_stream.async_read_some(asio::buffer(m_received),
                                 [self = shared_from_this()](auto error, size_t size) {
                                     error ? self->Close() : self->Receive(size);
                                 });
    }

    void Receive(size_t size) {
        try {
            // After a hang-up bytes are still read and counted, but the receiver no longer sees
            // them.
            if (!m_traffic->hasHungUp && m_receive({m_received.data(), size}))
                m_latestRequest = {true, Time::now()};
        } catch (const std::exception& problem) {
            Log::In("backend").Warning("the back end hangs up: {0}", problem.what());
            HangUp();
        }
        // Counted after the receiver is done, so that whoever Await wakes finds the answers
        // already in bytesWritten.
        Count([&] { m_traffic->bytesDealtWith += size; });
        Read();
    }

    void WriteNext() {
        // The buffer points into the front string, which has to stay in the queue until Written
        // removes it. Adding to the back of a deque doesn't move it.
        asio::async_write(
            m_stream, asio::buffer(m_unwritten.front()),
            [self = shared_from_this()](auto error, size_t) { error ? self->Close() : self->Written(); });
    }

    void Written() {
        m_unwrittenSize -= m_unwritten.front().size();
        m_unwritten.pop_front();
        if (!m_unwritten.empty()) return WriteNext();
        if (m_traffic->hasHungUp) Close();
    }

    // The change runs under the mutex, so it must not call Count itself.
    void Count(const std::function<void()>& change) {
        std::lock_guard lock(m_state.mutex);
        change();
        m_state.counted.notify_all();
    }

    State& m_state;
    asio::ssl::stream<tcp::socket> m_stream;
    std::shared_ptr<Traffic> m_traffic = std::make_shared<Traffic>();
    Receiver m_receive;
    std::pair<bool, Time::time_point> m_latestRequest{false, Time::now()};
    std::array<char, 16384> m_received;
    std::deque<std::string> m_unwritten;
    size_t m_unwrittenSize = 0;
};

Listener::Listener(const Certificate& certificate, int port, std::function<Receiver(Line&)> greet)
    : m_state(std::make_unique<State>(port)) {
    m_state->greet = std::move(greet);
    SSL_CTX_set_min_proto_version(m_state->tls.native_handle(), TLS1_2_VERSION);
    Show(certificate);
    // Gives io something to wait for before the thread starts; run() would return at once without
    // work. The thread comes last, when all that it uses is set.
    Accept();
    m_state->thread = std::thread([this] { m_state->io.run(); });
}

Listener::~Listener() {
    // Lets the current handler finish; the thread must be joined before the state goes.
    m_state->io.stop();
    m_state->thread.join();
}

int Listener::port() const {
    return m_state->port;
}

void Listener::Accept() {
    m_state->acceptor.async_accept([this](std::error_code error, tcp::socket socket) {
        if (!error) {
            MakeRoom();
            std::make_shared<Connection>(*m_state, std::move(socket))->Begin();
        }
        // A lack of files doesn't pass by trying again at once.
        m_state->pause.expires_after(std::chrono::milliseconds(error ? 100 : 0));
        m_state->pause.async_wait([this](auto) { Accept(); });
    });
}

void Listener::MakeRoom() {
    const std::set<Connection*>& all = m_state->connections;
    // Pairs compare the flag first, and false is less than true. A line without a request goes
    // before one whose request is older; among equals the earliest time goes.
    if (all.size() >= mostConnections)
        (*std::ranges::min_element(all, {}, &Connection::latestRequest))->Close();
}

// Must not be called on the listener's thread, which would wait for itself. An exception from the
// work is thrown again here by get().
void Listener::Run(const std::function<void()>& work) {
    auto task = std::make_shared<std::packaged_task<void()>>(work);
    std::future<void> done = task->get_future();
    asio::post(m_state->io, [task] { (*task)(); });
    done.get();
}

void Listener::Show(const Certificate& certificate) {
    certificate.ServeWith(m_state->tls.native_handle());
}

std::optional<Listener::Traffic> Listener::Await(int clientPort, uint64_t bytesSent, double seconds) {
    std::unique_lock lock(m_state->mutex);
    auto found = m_state->traffic.find(clientPort);
    // A port from which no connection has been accepted gives zeros at once, without waiting.
    if (found == m_state->traffic.end()) return Traffic();
    // Holds on to this connection's counters even if a later one from the same port takes over the
    // entry.
    std::shared_ptr<Traffic> traffic = found->second;
    auto isSettled = [&] { return traffic->hasHungUp || traffic->bytesDealtWith >= bytesSent; };
    if (!m_state->counted.wait_for(lock, std::chrono::duration<double>(seconds), isSettled)) return {};
    return *traffic;
}

}  // namespace LocalBackEnd
