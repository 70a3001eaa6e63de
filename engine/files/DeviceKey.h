#pragma once

#include <optional>
#include <string>
#include <string_view>

/// Keeps texts readable on this device only, by a random key that lies beside the data folder.
class DeviceKey {
public:
    /// Gives printable text, another one each time.
    static std::string Protect(std::string_view text);
    /// None for a text that was changed, or protected with a key that is lost.
    static std::optional<std::string> Reveal(std::string_view protectedText);
};
