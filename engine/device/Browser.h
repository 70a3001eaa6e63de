#pragma once

#include <string>

/// Shows pages outside the game.
class Browser {
public:
    /// Opens addresses that begin with http:// or https://, and an application's page in the store,
    /// "market://details?id=…". Anything else is refused and gives false. Without a window nothing opens.
    static bool Open(const std::string& address);

    /// The address opened last.
    static const std::string& last();
};
