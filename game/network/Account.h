#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

/// The account that the player's passport holds.
namespace Account {

/// Whether these bytes can be an account's id and token.
bool IsWhole(std::string_view userId, std::string_view token);
/// The id's 16 bytes. Empty before registration, and when id or token are damaged.
std::string UserId();
/// The same for those who write it as a GUID; none where that is empty.
std::optional<std::array<uint8_t, 16>> UserIdBytes();

}  // namespace Account
