#pragma once

#include <string>

/// Opens the addresses that buttons and texts lead to.
class Links {
public:
    /// In the page view, over whatever is there.
    static void OpenInGame(const std::string& address);
    /// In the system's browser. A host that ends in ".example" leads nowhere there, so the page view takes
    /// it.
    static void OpenInBrowser(const std::string& address);

    /// "https://host/terms?a=b" has the host "host" and the path "terms".
    static std::string HostOf(const std::string& address);
    static std::string PathOf(const std::string& address);
};
