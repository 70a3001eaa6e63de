#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

/// A number of 16 bytes that nothing else has.
struct Guid {
    /// In the order in which the text shows them.
    std::array<uint8_t, 16> bytes = {};

    static Guid New();
    /// 32 digits, with or without hyphens.
    static std::optional<Guid> Parse(std::string_view text);
    /// From bytes whose first three groups (4, 2 and 2 bytes) stand reversed.
    static Guid FromMixed(const std::array<uint8_t, 16>& mixed);
    std::array<uint8_t, 16> Mixed() const;

    /// "00112233-4455-6677-8899-aabbccddeeff"
    std::string Text() const;

    bool operator==(const Guid&) const = default;
    auto operator<=>(const Guid&) const = default;
};
