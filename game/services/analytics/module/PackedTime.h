#pragma once

#include <cstdint>

#include "engine/time/Clock.h"

/// UTC as the module's records keep it: tenths of microseconds since the year 1, with the second highest bit
/// set as the mark of UTC. 0 is never.
namespace PackedTime {

constexpr int64_t utcMark = int64_t{1} << 62;
constexpr int64_t ticksInSecond = 10'000'000;

constexpr int64_t Ticks(int64_t packed) {
    return packed & (utcMark - 1);
}

inline int64_t Now() {
    constexpr int64_t millisecondsUntil1970 = 62'135'596'800'000;
    return (Clock::UtcMilliseconds() + millisecondsUntil1970) * (ticksInSecond / 1000) + utcMark;
}

constexpr int64_t Day(int64_t packed) {
    return Ticks(packed) / ticksInSecond / 86400;
}

constexpr double SecondsBetween(int64_t from, int64_t to) {
    return static_cast<double>(Ticks(to) - Ticks(from)) / ticksInSecond;
}

}  // namespace PackedTime
