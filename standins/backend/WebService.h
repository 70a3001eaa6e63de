#pragma once

#include <functional>
#include <string>

#include "standins/backend/Listener.h"

namespace LocalBackEnd {

/// HTTPS on 127.0.0.1: one page for each connection.
class WebService {
public:
    struct Page {
        int status = 200;
        std::string body;
        std::string type = "text/plain";
    };

    /// Port 0 takes a free one; throws when the port is taken. `get` answers for a path, on a thread of its
    /// own.
    WebService(const Certificate& certificate, int port, std::function<Page(const std::string&)> get);

    int port() const { return m_listener.port(); }

private:
    Listener m_listener;
};

}  // namespace LocalBackEnd
