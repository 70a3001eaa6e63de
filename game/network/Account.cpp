/*
 * Decodes the passport's Base64 id and token, and gives out the id only when both pass IsWhole, so
 * a damaged token hides a good id too.
 */
#include "game/network/Account.h"

#include <algorithm>

#include "engine/base/Base64.h"
#include "game/player/Player.h"

bool Account::IsWhole(std::string_view userId, std::string_view token) {
    return userId.size() == 16 && !token.empty();
}

std::string Account::UserId() {
    std::string userId = Base64::Decode(Player::passport().uuid).value_or("");
    return IsWhole(userId, Base64::Decode(Player::passport().secretToken).value_or("")) ? userId : "";
}

std::optional<std::array<uint8_t, 16>> Account::UserIdBytes() {
    std::string userId = UserId();
    if (userId.empty()) return std::nullopt;
    // IsWhole has checked the length, so the copy fills the array exactly.
    std::array<uint8_t, 16> bytes;
    std::ranges::copy(userId, bytes.begin());
    return bytes;
}
