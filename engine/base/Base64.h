#pragma once

#include <optional>
#include <string>
#include <string_view>

/// Bytes as letters that pass everywhere.
namespace Base64 {
std::string Encode(std::string_view bytes);
/// None for anything but standard Base64 with its padding.
std::optional<std::string> Decode(std::string_view text);
}  // namespace Base64
