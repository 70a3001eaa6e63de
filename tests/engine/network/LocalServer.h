#pragma once

#include <openssl/ssl.h>

#include <functional>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

#include "engine/network/Certificate.h"

/// A web server on this machine that answers one request after the other, with TLS and a certificate that it
/// signed itself, or without.
class LocalServer {
public:
    enum class Kind { Tls, Plain, Silent };

    /// `host` is whom the certificate is for. `answer` gets the whole request and gives the whole answer.
    LocalServer(Kind kind, const std::string& host, std::function<std::string(const std::string&)> answer);
    ~LocalServer();

    std::string address() const;
    int port() const { return m_port; }
    std::string certificate() const { return m_certificate.Pem(); }

private:
    void Run();
    void Serve(int connection);

    Kind m_kind;
    std::function<std::string(const std::string&)> m_answer;
    Certificate m_certificate;
    SSL_CTX* m_context = nullptr;
    int m_socket = -1;
    int m_port = 0;
    std::thread m_thread;
};
