#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <limits>

/// Arithmetic for what the player owns: it stops at the limits of an `int` instead of running over.
namespace Amounts {

constexpr int Limit(int64_t value) {
    return static_cast<int>(
        std::clamp<int64_t>(value, std::numeric_limits<int>::min(), std::numeric_limits<int>::max()));
}
constexpr int Sum(int64_t a, int64_t b) {
    return Limit(a + b);
}
constexpr int Product(int a, int b) {
    return Limit(int64_t{a} * b);
}

/// To the nearest whole number, halves to the even one. 0 for what is no number.
inline int Round(double value) {
    if (std::isnan(value)) return 0;
    return static_cast<int>(std::clamp<double>(std::nearbyint(value), std::numeric_limits<int>::min(),
                                               std::numeric_limits<int>::max()));
}

}  // namespace Amounts
