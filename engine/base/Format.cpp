/*
 * Turns numbers into text and fills the places of a pattern with them. FormatAll copies plain
 * characters and hands each place it can read to AppendTo, which chooses a style by the first
 * letter after the colon. Whatever is no known letter goes to WithPattern as a picture of the
 * number, such as "0.##".
 */
#include "engine/base/Format.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>

namespace {

template <class T>
std::string Shortest(T value) {
    std::array<char, 64> buffer;
    auto end = std::to_chars(buffer.data(), buffer.data() + buffer.size(), value).ptr;
    return {buffer.data(), end};
}

/// Rounds halves away from zero, as people expect of shown numbers.
std::string WithDecimals(double value, int decimals) {
    if (!std::isfinite(value)) return Shortest(value);
    double scale = std::pow(10.0, decimals);
    // The small addition lifts halves that binary stores slightly too low: 1.005 * 100 is
    // 100.49999999999999, which now rounds to 101 and gives 1.01.
    double rounded = std::round(std::abs(value) * scale + 1e-9) / scale;
    std::array<char, 400> buffer;
    auto end = std::to_chars(buffer.data(), buffer.data() + buffer.size(), rounded, std::chars_format::fixed,
                             decimals)
                   .ptr;
    std::string text(buffer.data(), end);
    // A value that rounds to zero loses its sign: -0.004 with two decimals is "0.00".
    if (value < 0 && rounded != 0) text.insert(text.begin(), '-');
    return text;
}

// Writes as many decimals as the pattern has places, then takes zeros away down to the pattern's
// own. With "0.##", 1.5 goes from "1.50" to "1.5", and 2 from "2.00" over "2." to "2".
std::string WithPattern(double value, std::string_view pattern) {
    size_t point = pattern.find('.');
    std::string_view whole = pattern.substr(0, point);
    std::string_view fraction = point == std::string_view::npos ? "" : pattern.substr(point + 1);
    size_t least = 0;
    while (least < fraction.size() && fraction[least] == '0') ++least;
    std::string text = WithDecimals(value, static_cast<int>(fraction.size()));
    if (!fraction.empty()) {
        size_t shortest = text.find('.') + 1 + least;
        while (text.size() > shortest && text.back() == '0') text.pop_back();
        if (text.back() == '.') text.pop_back();
    }
    size_t sign = text[0] == '-';
    size_t digits = std::min(text.find('.'), text.size()) - sign;
    size_t wanted = 0;
    for (char c : whole) wanted += c == '0';
    // Zeros go behind the sign: "00" makes "-07" of -7.
    if (digits < wanted) text.insert(sign, wanted - digits, '0');
    // Without a "0" before the point none is shown: "#.##" makes ".5" of 0.5, but a lone "0"
    // stays.
    if (wanted == 0 && text.substr(sign).starts_with("0") && text.size() > sign + 1) text.erase(sign, 1);
    return text;
}

// When no number can be read, from_chars leaves the count alone, so `otherwise` holds, as for a
// plain "F".
int Decimals(std::string_view digits, int otherwise) {
    int count = otherwise;
    std::from_chars(digits.data(), digits.data() + digits.size(), count);
    return std::clamp(count, 0, 30);
}

}  // namespace

std::string ShortestText(float value) {
    return Shortest(value);
}
std::string ShortestText(double value) {
    return Shortest(value);
}

void FormatArgument::AppendTo(std::string& text, std::string_view how) const {
    if (m_kind == Kind::Text) {
        text += m_text;
        return;
    }
    double real = m_kind == Kind::Integer ? static_cast<double>(m_integer) : m_real;
    if (how.empty()) {
        // A float must be written as a float: widened to double, 0.1f would show as
        // 0.10000000149011612.
        text += m_kind == Kind::Integer ? std::to_string(m_integer)
                : m_kind == Kind::Float ? Shortest(static_cast<float>(m_real))
                                        : Shortest(m_real);
    } else if (how[0] == 'D' || how[0] == 'd') {
        // Real numbers are rounded to whole ones first. "D3" makes "-005" of -5, since the sign
        // doesn't count as a digit.
        std::string digits = std::to_string(m_kind == Kind::Integer ? m_integer : std::llround(m_real));
        size_t sign = digits[0] == '-';
        size_t wanted = static_cast<size_t>(Decimals(how.substr(1), 1));
        if (digits.size() - sign < wanted) digits.insert(sign, wanted - (digits.size() - sign), '0');
        text += digits;
    } else if (how[0] == 'F' || how[0] == 'f' || how[0] == 'N' || how[0] == 'n') {
        text += WithDecimals(real, Decimals(how.substr(1), 2));
    } else if (how[0] == 'P' || how[0] == 'p') {
        text += WithDecimals(real * 100, Decimals(how.substr(1), 2)) + " %";
    } else {
        text += WithPattern(real, how);
    }
}

std::string FormatAll(std::string_view pattern, std::initializer_list<FormatArgument> arguments) {
    std::string text;
    text.reserve(pattern.size());  // short texts need no memory of their own
    for (size_t i = 0; i < pattern.size(); ++i) {
        char c = pattern[i];
        // Doubled braces come before places, so "{{0}}" gives "{0}" and isn't filled.
        if ((c == '{' || c == '}') && i + 1 < pattern.size() && pattern[i + 1] == c) {
            text += c;
            ++i;
            continue;
        }
        size_t end = c == '{' ? pattern.find('}', i) : std::string_view::npos;
        if (end != std::string_view::npos) {
            std::string_view place = pattern.substr(i + 1, end - i - 1);
            size_t colon = place.find(':');
            size_t index = 0;
            auto number = place.substr(0, colon);
            auto [rest, error] = std::from_chars(number.data(), number.data() + number.size(), index);
            // The whole part before the colon must be the number of an existing argument.
            // Otherwise only the "{" is copied and the loop goes on right behind it, which leaves
            // the place as it was.
            if (error == std::errc() && rest == number.data() + number.size() && index < arguments.size()) {
                arguments.begin()[index].AppendTo(
                    text, colon == std::string_view::npos ? "" : place.substr(colon + 1));
                i = end;
                continue;
            }
        }
        text += c;
    }
    return text;
}
