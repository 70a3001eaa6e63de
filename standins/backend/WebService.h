#pragma once

#include <functional>
#include <memory>
#include <string>

class Certificate;

namespace LocalBackEnd {

/// HTTPS on 127.0.0.1, on threads of its own.
class WebService {
public:
    struct Page {
        int status = 200;
        std::string body;
        std::string type = "text/plain";
    };

    /// Port 0 takes a free one; throws when the port is taken. `get` answers for a path.
    WebService(const Certificate& certificate, int port, std::function<Page(const std::string&)> get);
    /// Waits for no client.
    ~WebService();

    int port() const { return m_port; }

private:
    struct State;
    std::unique_ptr<State> m_state;
    int m_port;
};

}  // namespace LocalBackEnd
