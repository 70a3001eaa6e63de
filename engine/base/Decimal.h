#pragma once

#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

/// An exact number with up to six decimals, for money: 1.10 stays 1.10, which no `double` does.
class Decimal {
public:
    constexpr Decimal() = default;
    static constexpr Decimal FromHundredths(int64_t hundredths) { return Decimal(hundredths * (unit / 100)); }
    /// "4.99"; none for anything but digits with one "." at most.
    static std::optional<Decimal> Parse(std::string_view text);

    /// This × `numerator` ÷ `denominator`, which is above 0. What six decimals can't hold goes up, so that
    /// rounding up afterwards gives what it would give for the exact value.
    Decimal Times(int64_t numerator, int64_t denominator) const;
    Decimal RoundedUpToHundredths() const;

    /// "5", "4.9": no trailing zeros, and "." in every language.
    std::string Text() const;
    /// "5", "4.90": as stores write money.
    std::string PriceText() const;
    /// For statistics; never calculate a price with it.
    double ToDouble() const { return static_cast<double>(m_millionths) / unit; }

    auto operator<=>(const Decimal&) const = default;

private:
    static constexpr int64_t unit = 1'000'000;

    constexpr explicit Decimal(int64_t millionths) : m_millionths(millionths) {}

    int64_t m_millionths = 0;
};
