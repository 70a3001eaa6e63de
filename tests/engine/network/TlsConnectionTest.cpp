/*
 * Checks a TLS connection directly, below HTTP, against a server on this machine. Talk connects,
 * sends one request and reads until the connection throws, so each conversation ends with a reason
 * that the tests compare. One test varies the certificate, the trust and the name asked for, the
 * other stops a waiting connection from a second thread.
 */
#include "engine/network/TlsConnection.h"

#include <gmock/gmock.h>

#include <future>

#include "engine/network/Trust.h"
#include "tests/engine/network/LocalServer.h"

namespace {

using Kind = LocalServer::Kind;
using testing::HasSubstr;

// Larger than a single TLS record can be, so the client has to put the answer together from
// several reads.
std::string Flood(const std::string&) {
    return std::string(100'000, 'x');
}

/// Asks, and gives all that comes with the reason why it ended.
std::pair<std::string, std::string> Talk(TlsConnection& connection, const std::string& host, int port) {
    // Kept outside the try block, so what came before the failure is still returned.
    std::string received;
    try {
        connection.Connect(host, port);
        // The blank line matters: the server answers once it has seen the end of the head.
        connection.Write("hello\r\n\r\n");
        // Left only by an exception, also when the server closes in the ordinary way.
        for (;;) received += connection.Read();
    } catch (const std::runtime_error& problem) {
        return {received, problem.what()};
    }
}

TEST(TlsConnectionTest, TalksOnlyToATrustedServerOfTheRightName) {
    struct Case {
        const char *certified, *host;
        bool isTrusted;
        size_t received;
        const char* end;
    };
    // Refused connections must yield 0 bytes, as the handshake fails before anything is written. A
    // wrong name is reported differently for an IP address and for a host name.
    for (Case one : {Case{"127.0.0.1", "127.0.0.1", true, 100'000, "the server closed the connection"},
                     Case{"localhost", "localhost", true, 100'000, "the server closed the connection"},
                     Case{"127.0.0.1", "127.0.0.1", false, 0, "refused: self-signed certificate"},
                     Case{"127.0.0.9", "127.0.0.1", true, 0, "refused: IP address mismatch"},
                     Case{"127.0.0.1", "localhost", true, 0, "refused: hostname mismatch"}}) {
        LocalServer server(Kind::Tls, one.certified, Flood);
        Trust trust(one.isTrusted ? server.certificate() : "");
        TlsConnection connection;
        auto [received, end] = Talk(connection, one.host, server.port());
        EXPECT_EQ(received.size(), one.received) << end;
        EXPECT_THAT(end, HasSubstr(one.end));
    }
    TlsConnection connection;
    EXPECT_THAT(Talk(connection, "127.0.0.1", 1).second, HasSubstr("no connection to 127.0.0.1:1"));
}

TEST(TlsConnectionTest, CanBeStoppedWhileASilentServerKeepsItWaiting) {
    LocalServer server(Kind::Silent, "127.0.0.1", Flood);
    TlsConnection connection;
    // The future is declared last, so it is destroyed first and waits for its thread while
    // connection and server still exist.
    auto end = std::async([&] { return Talk(connection, "127.0.0.1", server.port()).second; });
    // A timeout proves that the call is running and stuck. A task that had not been started would
    // report "deferred" instead.
    EXPECT_EQ(end.wait_for(std::chrono::milliseconds(50)), std::future_status::timeout);
    connection.Stop();
    EXPECT_EQ(end.get(), "the connection was stopped");
}

}  // namespace
