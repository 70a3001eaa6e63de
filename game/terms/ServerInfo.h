#pragma once

#include <string>

/// A server's address; without a host it stands for no server.
struct ServerInfo {
    ServerInfo() = default;
    ServerInfo(std::string host, int port, std::string shortname)
        : host(std::move(host)), port(port), shortname(std::move(shortname)), initialized(true) {}

    std::string host;
    int port = 0;
    std::string shortname;  // of an environment
    bool initialized = false;
};
