#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

class Certificate;

namespace LocalBackEnd {

/// One client's TLS connection.
class Line {
public:
    virtual ~Line() = default;
    /// Each call makes its own TLS records.
    virtual void Write(std::string bytes) = 0;
    /// After what was written.
    virtual void HangUp() = 0;
};

/// A TLS port on 127.0.0.1, and the one thread that serves all its connections. Any program on the machine
/// can reach it, so there are few: for a new one that line makes room on which no whole request has come, or
/// none for the longest time.
class Listener {
public:
    /// Deals with what arrives on one line, and ends with it. True when that completed a request.
    using Receiver = std::function<bool(std::string_view bytes)>;

    struct Traffic {
        uint64_t bytesDealtWith = 0;
        uint64_t bytesWritten = 0;
        bool hasHungUp = false;
    };

    /// Port 0 takes a free one; throws when the port is taken. `greet` runs for each connection, before the
    /// handshake. A receiver that throws loses its line.
    Listener(const Certificate& certificate, int port, std::function<Receiver(Line&)> greet);
    ~Listener();

    int port() const;
    /// Does the work on the listener's thread and waits for it. Only there may lines be used.
    void Run(const std::function<void()>& work);
    /// For new connections; on the listener's thread.
    void Show(const Certificate& certificate);
    /// Waits until so many bytes from this port are dealt with or the line has ended; none after the time.
    std::optional<Traffic> Await(int clientPort, uint64_t bytesSent, double seconds);

private:
    class Connection;
    struct State;
    void Accept();
    /// Closes another connection if there are too many.
    void MakeRoom();

    std::unique_ptr<State> m_state;
};

}  // namespace LocalBackEnd
