/*
 * Turns bytes into Base64 text and back through a number of 24 bits, which holds three bytes on
 * one side and four letters of six bits on the other.
 */
#include "engine/base/Base64.h"

#include <cstdint>

static constexpr std::string_view letters =
    "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

std::string Base64::Encode(std::string_view bytes) {
    std::string text;
    text.reserve((bytes.size() + 2) / 3 * 4);
    for (size_t i = 0; i < bytes.size(); i += 3) {
        uint32_t group = 0;
        for (size_t j = 0; j < 3; ++j)
            group = group << 8 | (i + j < bytes.size() ? static_cast<uint8_t>(bytes[i + j]) : 0u);
        // With one byte left in the last group, j 0 and 1 give letters and 2 and 3 give "="; with
        // two left only j 3 does.
        for (size_t j = 0; j < 4; ++j)
            text += i + j <= bytes.size() ? letters[group >> (18 - 6 * j) & 63] : '=';
    }
    return text;
}

std::optional<std::string> Base64::Decode(std::string_view text) {
    if (text.size() % 4 != 0) return std::nullopt;
    size_t padding = text.ends_with("==") ? 2 : text.ends_with("=") ? 1 : 0;
    std::string bytes;
    bytes.reserve(text.size() / 4 * 3);
    uint32_t group = 0;
    for (size_t i = 0; i < text.size(); ++i) {
        size_t value = i < text.size() - padding ? letters.find(text[i]) : 0;
        if (value == std::string_view::npos) return std::nullopt;
        group = group << 6 | static_cast<uint32_t>(value);
        if (i % 4 != 3) continue;
        // Bits of earlier groups still stand above bit 23, and the mask drops them.
        for (int shift = 16; shift >= 0; shift -= 8) bytes += static_cast<char>(group >> shift & 255);
    }
    // Padding was read as zero bits, whose bytes go again here.
    bytes.resize(bytes.size() - padding);
    return bytes;
}
