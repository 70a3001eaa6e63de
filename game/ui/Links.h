#pragma once

#include <string>

/// Opens the addresses that buttons and texts lead to. They may come from outside, so all but http:// and
/// https:// are refused with a warning.
class Links {
public:
    /// In the page view, over whatever is there.
    static void OpenInGame(const std::string& address);
    /// In the system's browser. A host that ends in ".example" leads nowhere there, so the page view takes
    /// it.
    static void OpenInBrowser(const std::string& address);
    /// The game's own page in the device's store. Where there is none, the page view shows the address.
    static void OpenStorePage();

    /// "https://host/terms?a=b" has the host "host" and the path "terms".
    static std::string HostOf(const std::string& address);
    static std::string PathOf(const std::string& address);
};
