#include "standins/backend/WebService.h"

#include <httplib.h>

#include <future>

#include "engine/network/Certificate.h"

namespace LocalBackEnd {

namespace {

/// The sockets of those who are being served. The library would wait for each of them before it stops.
class Clients {
public:
    void Watch(SSL_CTX& context) {
        SSL_CTX_set_app_data(&context, this);
        SSL_CTX_set_info_callback(&context, [](const SSL* tls, int moment, int) {
            if (moment & SSL_CB_HANDSHAKE_START)
                static_cast<Clients*>(SSL_CTX_get_app_data(SSL_get_SSL_CTX(tls)))->Add(const_cast<SSL*>(tls));
        });
    }

    void SendAway() {
        std::lock_guard lock(m_mutex);
        m_isClosed = true;
        for (auto& [tls, socket] : m_sockets) shutdown(socket, SHUT_RDWR);
    }

private:
    void Add(SSL* tls) {
        static const int slot = SSL_get_ex_new_index(0, nullptr, nullptr, nullptr, &Remove);
        SSL_set_ex_data(tls, slot, this);
        std::lock_guard lock(m_mutex);
        m_sockets[tls] = SSL_get_fd(tls);
        if (m_isClosed) shutdown(SSL_get_fd(tls), SHUT_RDWR);
    }

    /// Runs when a connection is freed, which is before its socket is closed.
    static void Remove(void* tls, void* clients, CRYPTO_EX_DATA*, int, long, void*) {
        auto* own = static_cast<Clients*>(clients);
        if (!own) return;
        std::lock_guard lock(own->m_mutex);
        own->m_sockets.erase(tls);
    }

    std::mutex m_mutex;
    std::map<void*, int> m_sockets;
    bool m_isClosed = false;
};

/// In place of the library's options, with which a second program could listen on the same port.
void BindAlone(socket_t socket) {
    int yes = 1;
    setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof(yes));
}

}  // namespace

struct WebService::State {
    explicit State(const Certificate& certificate)
        : server([&](SSL_CTX& context) {
              SSL_CTX_set_min_proto_version(&context, TLS1_2_VERSION);
              certificate.ServeWith(&context);
              clients.Watch(context);
              return true;
          }) {}

    Clients clients;
    httplib::SSLServer server;
    std::future<void> listening;
};

WebService::WebService(const Certificate& certificate, int port, std::function<Page(const std::string&)> get)
    : m_state(std::make_unique<State>(certificate)), m_port(port) {
    httplib::SSLServer& server = m_state->server;
    server.new_task_queue = [] { return new httplib::ThreadPool(4); };
    server.set_socket_options(BindAlone).set_tcp_nodelay(true);
    server.set_keep_alive_max_count(1).set_payload_max_length(0);
    server.Get(".*", [get](const httplib::Request& request, httplib::Response& response) {
        Page page = get(request.path);
        response.status = page.status;
        response.set_content(page.body, page.type);
    });
    if (port ? !server.bind_to_port("127.0.0.1", port) : (m_port = server.bind_to_any_port("127.0.0.1")) < 0)
        throw std::runtime_error(port ? "port " + std::to_string(port) + " is taken" : "no port is free");
    m_state->listening = std::async(std::launch::async, [&server] { server.listen_after_bind(); });
}

WebService::~WebService() {
    // A stop before listening has begun would be lost.
    auto hasEnded = [this] {
        return m_state->listening.wait_for(std::chrono::milliseconds(1)) == std::future_status::ready;
    };
    while (!m_state->server.is_running() && !hasEnded()) continue;
    m_state->server.stop();
    m_state->clients.SendAway();
    m_state->listening.wait();
}

}  // namespace LocalBackEnd
