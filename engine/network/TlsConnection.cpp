/*
 * Opens a TLS connection over a non-blocking socket and moves bytes through it. `Connect` looks
 * the host up, tries its addresses in turn and shakes hands; `Read` and `Write` need it to have
 * succeeded. Waiting is left to `Wait`, which also watches `m_stop`, so that `Stop` can end it
 * from another thread. `Wanted` turns the result of a TLS call into what to wait for, or throws
 * the reason.
 */
#include "engine/network/TlsConnection.h"

#include <netdb.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <openssl/err.h>
#include <openssl/pem.h>
#include <openssl/ssl.h>
#include <openssl/x509v3.h>
#include <poll.h>
#include <sys/eventfd.h>
#include <sys/socket.h>
#include <unistd.h>

#include <future>
#include <stdexcept>
#include <system_error>
#include <thread>

#include "engine/network/Trust.h"

namespace {

[[noreturn]] void Fail(const std::string& what, const std::string& why) {
    throw std::runtime_error(what + ": " + why);
}

std::string Reason(int error) {
    return std::generic_category().message(error);
}

/// None with the reason in `error`.
std::shared_ptr<addrinfo> Addresses(const std::string& host, int port, int flags, int& error) {
    addrinfo wanted = {.ai_flags = flags | AI_NUMERICSERV, .ai_socktype = SOCK_STREAM}, *found = nullptr;
    error = getaddrinfo(host.c_str(), std::to_string(port).c_str(), &wanted, &found);
    return error ? nullptr : std::shared_ptr<addrinfo>(found, freeaddrinfo);
}

SSL* NewCheckingClient() {
    std::unique_ptr<SSL_CTX, void (*)(SSL_CTX*)> context(SSL_CTX_new(TLS_client_method()), SSL_CTX_free);
    if (!context) return nullptr;
    SSL_CTX_set_min_proto_version(context.get(), TLS1_2_VERSION);
    SSL_CTX_set_verify(context.get(), SSL_VERIFY_PEER, nullptr);
    // From the system's folder only the signer in question is read; its bundle would take 20 ms.
    SSL_CTX_set_default_verify_dir(context.get());
    std::string trusted = Trust::All();
    BIO* text = BIO_new_mem_buf(trusted.data(), static_cast<int>(trusted.size()));
    // Reads block after block until none is left; the store takes its own reference to each.
    while (X509* certificate = PEM_read_bio_X509(text, nullptr, nullptr, nullptr)) {
        X509_STORE_add_cert(SSL_CTX_get_cert_store(context.get()), certificate);
        X509_free(certificate);
    }
    BIO_free(text);
    return SSL_new(context.get());
}

/// So that a call's failure is not mistaken for an earlier one's.
void ClearErrors() {
    ERR_clear_error();
    errno = 0;
}

}  // namespace

TlsConnection::TlsConnection() : m_stop(eventfd(0, EFD_CLOEXEC | EFD_NONBLOCK)) {
    if (m_stop < 0) Fail("no connection can be made", Reason(errno));
}

TlsConnection::~TlsConnection() {
    SSL_free(m_tls);
    if (m_socket >= 0) close(m_socket);
    close(m_stop);
}

void TlsConnection::Stop() {
    // Nobody reads the counter back, so `m_stop` stays readable and later waits fail too.
    eventfd_write(m_stop, 1);
}

// A file of -1 is ignored by `poll`, so `Wait(-1, 0, 0)` only asks whether to stop. An error or
// hang-up also counts as ready; the next call on the socket then finds the reason. An interrupted
// poll begins again with the full time.
bool TlsConnection::Wait(int file, short events, int milliseconds) {
    pollfd files[] = {{m_stop, POLLIN}, {file, events}};
    while (poll(files, 2, milliseconds) < 0)
        if (errno != EINTR) Fail("the connection can't be watched", Reason(errno));
    if (files[0].revents) throw std::runtime_error("the connection was stopped");
    return files[1].revents;
}

void TlsConnection::Connect(const std::string& host, int port) {
    std::string what = "no connection to " + host + ":" + std::to_string(port);
    if (port < 0 || port > 65535) Fail(what, "there is no such port");
    auto addresses = LookUp(host, port);
    int error = 0;
    // Only a failure to reach an address leads to the next one; a failed handshake throws out of
    // the loop. The message gives the last address's error.
    for (const addrinfo* address = addresses.get(); address; address = address->ai_next)
        if (!(error = Reach(*address))) return Shake(host);
    Fail(what, Reason(error));
}

std::shared_ptr<addrinfo> TlsConnection::LookUp(const std::string& host, int port) {
    int error = 0;
    if (auto numeric = Addresses(host, port, AI_NUMERICHOST, error)) return numeric;
    // A look-up can't be interrupted, so it gets a thread that may be left behind.
    std::packaged_task lookUp([host, port] {
        int error = 0;
        auto found = Addresses(host, port, 0, error);
        if (!found) Fail("the name " + host + " is unknown", gai_strerror(error));
        return found;
    });
    auto answer = lookUp.get_future();
    // Unlike one from `std::async`, this future doesn't wait when destroyed. So when `Wait`
    // throws, the thread runs on with its own copies of host and port.
    std::thread(std::move(lookUp)).detach();
    while (answer.wait_for(std::chrono::milliseconds(10)) != std::future_status::ready) Wait(-1, 0, 0);
    return answer.get();
}

int TlsConnection::Reach(const addrinfo& address) {
    if (m_socket >= 0) close(m_socket);
    m_socket = socket(address.ai_family, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
    if (m_socket < 0) return errno;
    int yes = 1, error = 0;
    setsockopt(m_socket, IPPROTO_TCP, TCP_NODELAY, &yes, sizeof(yes));
    if (connect(m_socket, address.ai_addr, address.ai_addrlen) < 0 && errno != EINPROGRESS) return errno;
    Wait(m_socket, POLLOUT, -1);
    socklen_t size = sizeof(error);
    // The socket becomes writable when connecting has succeeded or failed; SO_ERROR tells which, 0
    // meaning success.
    getsockopt(m_socket, SOL_SOCKET, SO_ERROR, &error, &size);

    sockaddr_in6 own = {};  // the port stands at the same place in both families
    size = sizeof(own);
    getsockname(m_socket, reinterpret_cast<sockaddr*>(&own), &size);
    m_localPort = ntohs(own.sin6_port);
    return error;
}

void TlsConnection::Shake(const std::string& host) {
    m_tls = NewCheckingClient();
    if (!m_tls) throw std::runtime_error("TLS can't be set up");
    SSL_set_fd(m_tls, m_socket);
    // Gives 1 for a numeric address, which the certificate must then list as an IP. Otherwise the
    // name is checked, and also sent along, so that a server with several names can choose its
    // certificate; addresses aren't allowed there.
    if (!X509_VERIFY_PARAM_set1_ip_asc(SSL_get0_param(m_tls), host.c_str())) {
        if (!SSL_set1_host(m_tls, host.c_str())) Fail("this name can't be checked", host);
        SSL_set_tlsext_host_name(m_tls, host.c_str());
    }
    for (;;) {
        ClearErrors();
        int result = SSL_connect(m_tls);
        if (result == 1) break;
        // Asked before `Wanted`, so the message names what is wrong with the certificate and not
        // just that the handshake failed.
        if (long verdict = SSL_get_verify_result(m_tls); verdict != X509_V_OK)
            Fail("the certificate of " + host + " is refused", X509_verify_cert_error_string(verdict));
        Wait(m_socket, Wanted(result, "the TLS handshake failed"), -1);
    }
    // The verdict is X509_V_OK also when no certificate was shown.
    if (!SSL_get0_peer_certificate(m_tls)) throw NoCertificate();
}

short TlsConnection::Wanted(int result, const char* doing) {
    int systemError = errno;
    int kind = SSL_get_error(m_tls, result);
    if (kind == SSL_ERROR_WANT_READ) return POLLIN;
    if (kind == SSL_ERROR_WANT_WRITE) return POLLOUT;
    if (kind == SSL_ERROR_SYSCALL && systemError) Fail(doing, Reason(systemError));
    unsigned long error = ERR_peek_error();
    const char* reason = ERR_reason_error_string(error);
    // An empty error queue has no reason either, as after an orderly close.
    bool isEnd = !reason || ERR_GET_REASON(error) == SSL_R_UNEXPECTED_EOF_WHILE_READING;
    Fail(doing, isEnd ? "the server closed the connection" : reason);
}

// `Wait` is called even when bytes are pending, with no time to wait, so that `Stop` is noticed.
std::string_view TlsConnection::Read() {
    // Without read-ahead, what TLS holds back is the rest of one record, and `SSL_pending` knows it.
    if (!Wait(m_socket, POLLIN, SSL_pending(m_tls) ? 0 : 10) && !SSL_pending(m_tls)) return {};
    ClearErrors();
    int size = SSL_read(m_tls, m_received.data(), static_cast<int>(m_received.size()));
    if (size > 0) return {m_received.data(), static_cast<size_t>(size)};
    // Throws unless the record was only incomplete or carried no data; then the next `Read` goes
    // on.
    Wanted(size, "reading failed");
    return {};
}

void TlsConnection::Write(std::string_view bytes) {
    while (!bytes.empty()) {
        ClearErrors();
        size_t written = 0;
        // After a want, the same bytes must be offered again, so `bytes` is shortened only on
        // success.
        if (SSL_write_ex(m_tls, bytes.data(), bytes.size(), &written))
            bytes.remove_prefix(written);
        else
            Wait(m_socket, Wanted(0, "writing failed"), -1);
    }
}
