/*
 * Makes, reads and writes GUIDs, whose bytes are kept in the order of their text. Mixed and
 * FromMixed translate to and from the layout that has the first three groups reversed.
 */
#include "engine/base/Guid.h"

#include <algorithm>
#include <random>

Guid Guid::New() {
    // Not the game's generators: two devices or two runs must never agree.
    static std::random_device source;
    Guid guid;
    for (auto& byte : guid.bytes) byte = static_cast<uint8_t>(source());
    // Marks the GUID as version 4, a random one, and the next line sets the standard variant. The
    // other 122 bits stay random.
    guid.bytes[6] = static_cast<uint8_t>((guid.bytes[6] & 0x0f) | 0x40);
    guid.bytes[8] = static_cast<uint8_t>((guid.bytes[8] & 0x3f) | 0x80);
    return guid;
}

std::optional<Guid> Guid::Parse(std::string_view text) {
    Guid guid;
    size_t digits = 0;
    for (char c : text) {
        if (c == '-') continue;
        int value = c >= '0' && c <= '9'   ? c - '0'
                    : c >= 'a' && c <= 'f' ? c - 'a' + 10
                    : c >= 'A' && c <= 'F' ? c - 'A' + 10
                                           : -1;
        // A 33rd digit must fail here, before it would reach past the 16 bytes.
        if (value < 0 || digits == 32) return std::nullopt;
        auto& byte = guid.bytes[digits++ / 2];
        // The first digit moves up when the second comes: "a" gives 0x0a, then "b" gives 0xab.
        byte = static_cast<uint8_t>(byte << 4 | value);
    }
    if (digits != 32) return std::nullopt;
    return guid;
}

Guid Guid::FromMixed(const std::array<uint8_t, 16>& mixed) {
    Guid guid{mixed};
    // Reversing twice restores the order, so the same step works both ways.
    guid.bytes = guid.Mixed();
    return guid;
}

std::array<uint8_t, 16> Guid::Mixed() const {
    auto mixed = bytes;
    std::reverse(mixed.begin(), mixed.begin() + 4);
    std::reverse(mixed.begin() + 4, mixed.begin() + 6);
    std::reverse(mixed.begin() + 6, mixed.begin() + 8);
    return mixed;
}

std::string Guid::Text() const {
    std::string text;
    for (size_t i = 0; i < bytes.size(); ++i) {
        if (i == 4 || i == 6 || i == 8 || i == 10) text += '-';
        text += "0123456789abcdef"[bytes[i] >> 4];
        text += "0123456789abcdef"[bytes[i] & 15];
    }
    return text;
}
