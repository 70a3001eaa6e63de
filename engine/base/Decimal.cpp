/*
 * Calculates with money as whole millionths, so that decimals stay exact. Times and
 * RoundedUpToHundredths both go through DividedUp, whose 128 bits hold any product of two 64-bit
 * numbers.
 */
#include "engine/base/Decimal.h"

#include <algorithm>
#include <limits>

#include "engine/base/Format.h"

namespace {

// Division cuts toward zero, so only a positive remainder needs one more: 7 / 2 gives 4, and -7 /
// 2 gives -3. The divisor must be above 0.
int64_t DividedUp(__int128 dividend, int64_t divisor) {
    __int128 quotient = dividend / divisor + (dividend % divisor > 0);
    // Half the range leaves room for rounding.
    constexpr int64_t limit = std::numeric_limits<int64_t>::max() / 2;
    return static_cast<int64_t>(std::clamp<__int128>(quotient, -limit, limit));
}

}  // namespace

std::optional<Decimal> Decimal::Parse(std::string_view text) {
    constexpr size_t mostWholeDigits = 12, decimals = 6;
    size_t point = std::min(text.find('.'), text.size());
    std::string_view fraction = text.substr(std::min(point + 1, text.size()));
    if (point == 0 || point > mostWholeDigits || fraction.size() > decimals) return std::nullopt;
    std::string digits(text.substr(0, point));
    // "4.99" becomes "4990000", its millionths. A second "." would land in these digits and fail
    // below.
    digits.append(fraction).append(decimals - fraction.size(), '0');
    if (digits.find_first_not_of("0123456789") != std::string::npos) return std::nullopt;
    // At most 18 digits get here, which fit 64 bits.
    return Decimal(std::stoll(digits));
}

Decimal Decimal::Times(int64_t numerator, int64_t denominator) const {
    return Decimal(DividedUp(static_cast<__int128>(m_millionths) * numerator, denominator));
}

Decimal Decimal::RoundedUpToHundredths() const {
    return FromHundredths(DividedUp(m_millionths, unit / 100));
}

std::string Decimal::Text() const {
    int64_t size = std::abs(m_millionths);
    std::string text = Format("{0}{1}.{2:D6}", m_millionths < 0 ? "-" : "", size / unit, size % unit);
    // Six decimals are always there, so this stops at the point at the latest: "5.000000" becomes
    // "5.".
    text.erase(text.find_last_not_of('0') + 1);
    if (text.ends_with('.')) text.pop_back();
    return text;
}

std::string Decimal::PriceText() const {
    std::string text = Text();
    bool hasOneDecimal = text.size() > 2 && text[text.size() - 2] == '.';
    return hasOneDecimal ? text + "0" : text;
}
