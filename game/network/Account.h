#pragma once

#include <string>
#include <string_view>

/// The account that the player's passport holds.
namespace Account {

/// Whether these bytes can be an account's id and token.
bool IsWhole(std::string_view userId, std::string_view token);
/// The id's 16 bytes. Empty before registration, and when id or token are damaged.
std::string UserId();

}  // namespace Account
