/*
 * Turns an amount into short text. The size without its sign picks the unit, then whole-number
 * arithmetic rounds to that unit's decimals and drops trailing zeros.
 */
#include "game/core/NumbersFormatter.h"

#include <cmath>
#include <cstdint>

#include "engine/base/Format.h"

namespace {

/// So many units of 10^digits, with at most that many decimals, worked out in whole numbers.
std::string Shortened(double number, int64_t unit, int decimals, const char* suffix) {
    int64_t parts = 1;
    for (int i = 0; i < decimals; ++i) parts *= 10;
    int64_t step = unit / parts;
    // Half a step added to the unsigned size rounds halves away from zero: 1495000 in steps of
    // 10000 gives 150, which reads 1.5M.
    int64_t rounded = (static_cast<int64_t>(std::abs(number)) + step / 2) / step;
    std::string text = number < 0 ? "-" : "";
    text += std::to_string(rounded / parts);
    if (int64_t rest = rounded % parts) {
        // Adding parts keeps leading zeros: a rest of 5 out of 100 becomes "105", then "05".
        std::string digits = std::to_string(parts + rest).substr(1);
        text += "." + digits.substr(0, digits.find_last_not_of('0') + 1);
    }
    return text + suffix;
}

}  // namespace

std::string NumbersFormatter::ToKMB(double number) {
    double size = std::abs(number);
    if (size > 999999999) return Shortened(number, 1000000000, 3, "B");
    if (size > 999999) return Shortened(number, 1000000, 2, "M");
    if (size > 9999) return Shortened(number, 1000, 0, "K");
    return ShortestText(number);
}
