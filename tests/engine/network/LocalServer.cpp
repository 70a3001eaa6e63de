/*
 * Runs a small server on a thread of its own, from the constructor to the destructor. Run accepts
 * one connection at a time and hands it to Serve, which reads a request, asks the answer function
 * and writes back what it returns. The answer function is therefore called on the server's thread,
 * not on the test's.
 */
#include "tests/engine/network/LocalServer.h"

#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <sys/socket.h>
#include <sys/time.h>
#include <unistd.h>

LocalServer::LocalServer(Kind kind, const std::string& host,
                         std::function<std::string(const std::string&)> answer)
    : m_kind(kind),
      m_answer(std::move(answer)),
      m_certificate(host),
      m_context(SSL_CTX_new(TLS_server_method())) {
    m_certificate.ServeWith(m_context);
    m_socket = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    sockaddr_in place = {};
    place.sin_family = AF_INET;
    // The server listens on the loopback address whatever host the certificate names. The port
    // stays 0, so the system picks a free one, which getsockname then reads back.
    place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof(place);
    EXPECT_EQ(bind(m_socket, reinterpret_cast<sockaddr*>(&place), size), 0);
    EXPECT_EQ(listen(m_socket, 8), 0);
    getsockname(m_socket, reinterpret_cast<sockaddr*>(&place), &size);
    m_port = ntohs(place.sin_port);
    // Started last, since Run uses the members set above. Clients may connect even before it
    // accepts, because the socket already listens.
    m_thread = std::thread([this] { Run(); });
}

LocalServer::~LocalServer() {
    // Wakes the thread out of accept, which then fails and ends the loop. Socket and context are
    // released only after the join, as the thread uses them until then.
    shutdown(m_socket, SHUT_RDWR);
    m_thread.join();
    close(m_socket);
    SSL_CTX_free(m_context);
}

std::string LocalServer::address() const {
    return (m_kind == Kind::Plain ? "http://127.0.0.1:" : "https://127.0.0.1:") + std::to_string(m_port);
}

void LocalServer::Run() {
    int connection = 0;
    while ((connection = accept(m_socket, nullptr, nullptr)) >= 0) {
        // A read that gets nothing for 5 seconds fails, so an idle client can't hold up the
        // thread, and with it the destructor, forever.
        timeval patience = {5, 0};
        setsockopt(connection, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof(patience));
        Serve(connection);
        close(connection);
    }
}

void LocalServer::Serve(int connection) {
    if (m_kind == Kind::Silent) {
        // Until the other side gives up.
        char byte = 0;
        while (recv(connection, &byte, 1, 0) > 0) {
        }
        return;
    }
    SSL* tls = nullptr;
    if (m_kind == Kind::Tls) {
        tls = SSL_new(m_context);
        SSL_set_fd(tls, connection);
        // A client that refuses the certificate ends up here. Run closes the connection and waits
        // for the next one.
        if (SSL_accept(tls) != 1) return SSL_free(tls);
    }
    std::string request;
    char buffer[4096];
    // Without a Content-Length the request ends at the blank line. With a head of 60 bytes and a
    // length of 5 it needs 60 + 4 + 5 = 69 bytes. The 16 skips the header's name, colon and space.
    auto isWhole = [&request] {
        size_t head = request.find("\r\n\r\n");
        if (head == std::string::npos) return false;
        size_t length = request.find("Content-Length: ");
        return length == std::string::npos ||
               request.size() >= head + 4 + std::stoul(request.substr(length + 16));
    };
    while (!isWhole()) {
        ssize_t size =
            tls ? SSL_read(tls, buffer, sizeof(buffer)) : recv(connection, buffer, sizeof(buffer), 0);
        if (size <= 0) break;
        request.append(buffer, static_cast<size_t>(size));
    }
    std::string answer = m_answer(request);
    if (tls) {
        SSL_write(tls, answer.data(), static_cast<int>(answer.size()));
        SSL_shutdown(tls);
        SSL_free(tls);
    } else {
        // If the client has already gone, this makes the call fail instead of ending the process
        // with a signal.
        send(connection, answer.data(), answer.size(), MSG_NOSIGNAL);
    }
}
