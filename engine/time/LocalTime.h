#pragma once

#include <cstdint>
#include <optional>
#include <string>

/// The time on the player's wall, in milliseconds since 1970 as if that wall hung in Greenwich. It jumps when
/// summer time changes: measure lengths with `Clock`.
class LocalTime {
public:
    static int64_t Now();
    /// The midnight with which today began.
    static int64_t Today();
    /// "2026-12-26 18:30:00"
    static std::string Text(int64_t time);

    /// Seconds ahead of UTC right now. Tests may set it; none is the device's zone.
    static int offset();
    static void offset(std::optional<int> seconds);
};
