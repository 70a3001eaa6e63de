#pragma once

#include <string>

/// Whose certificates `Https` and `TlsConnection` accept besides those of the system's authorities. Chain and
/// name are checked all the same. From any thread.
class Trust {
public:
    /// While it lives, these certificates (PEM) are trusted by connections that begin.
    explicit Trust(std::string certificates);
    ~Trust();
    Trust(const Trust&) = delete;

    /// All that are trusted now, and those of `--trust FILE`, as PEM.
    static std::string All();

private:
    std::string m_certificates;
};
