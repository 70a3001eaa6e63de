#pragma once

#include <array>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>

struct addrinfo;
struct ssl_st;

/// A TLS connection to a server, for one thread that may wait. The server's chain and name are always
/// checked; see `Trust`. Whatever fails throws `std::runtime_error` and ends the connection.
class TlsConnection {
public:
    /// The server has shown none at all.
    struct NoCertificate : std::runtime_error {
        NoCertificate() : runtime_error("Remote certificate is null.") {}
    };

    TlsConnection();
    ~TlsConnection();
    TlsConnection(const TlsConnection&) = delete;

    /// By name or numeric address.
    void Connect(const std::string& host, int port);
    /// What is there or arrives within 10 ms; valid until the next call. The end of the stream is a failure.
    std::string_view Read();
    void Write(std::string_view bytes);
    int localPort() const { return m_localPort; }

    /// From any thread: what the owner waits for, now or later, fails at once.
    void Stop();

private:
    std::shared_ptr<addrinfo> LookUp(const std::string& host, int port);
    /// 0, or the system's error number.
    int Reach(const addrinfo& address);
    void Shake(const std::string& host);
    /// Whether the file got ready in time; -1 waits for ever.
    bool Wait(int file, short events, int milliseconds);
    /// What the socket must be ready for before a TLS call with this result is tried again.
    short Wanted(int result, const char* doing);

    int m_stop;
    int m_socket = -1;
    int m_localPort = 0;
    ssl_st* m_tls = nullptr;
    std::array<char, 16384> m_received;
};
