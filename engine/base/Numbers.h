#pragma once

#include <charconv>
#include <cmath>
#include <optional>
#include <string_view>

/// The number that the whole text spells, whatever the system's language; none where anything else stands in
/// it, or it is too large for T, "inf" or "nan".
template <class T>
std::optional<T> ParseNumber(std::string_view text) {
    T number = 0;
    const char* end = text.data() + text.size();
    auto [rest, error] = std::from_chars(text.data(), end, number);
    if (error != std::errc() || rest != end || !std::isfinite(number)) return std::nullopt;
    return number;
}
