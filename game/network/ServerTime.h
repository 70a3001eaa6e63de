#pragma once

#include <cstdint>

/// The back end's clock, by which boxes, keys, offers and leagues go. Until the back end tells its time, the
/// device's is taken once, and from then on nobody can turn the clock.
class ServerTime {
public:
    /// In milliseconds, as the timestamp is.
    static void Sync(int64_t unixTime);
    static int64_t GetTimestamp();
    static double GetSecondsTimestamp() { return static_cast<double>(GetTimestamp()) / 1000; }
};
