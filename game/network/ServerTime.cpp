#include "game/network/ServerTime.h"

#include <optional>

#include "engine/time/Clock.h"

namespace {

int64_t s_unixTimestamp = 0;
int64_t s_watch = 0;           // what the watch showed then
std::optional<bool> s_synced;  // and whether it was the driven one

/// Milliseconds that nobody can turn back. Driven wall time is such a clock, and follows skipped hours.
int64_t Watch() {
    return Clock::isDriven() ? Clock::UtcMilliseconds() : static_cast<int64_t>(Clock::Stopwatch() * 1000);
}

}  // namespace

void ServerTime::Sync(int64_t unixTime) {
    s_unixTimestamp = unixTime;
    s_watch = Watch();
    s_synced = Clock::isDriven();
}

int64_t ServerTime::GetTimestamp() {
    if (s_synced != Clock::isDriven()) Sync(Clock::UtcMilliseconds());
    // Without a sign, so that a senseless time from a server can't overflow.
    return static_cast<int64_t>(static_cast<uint64_t>(s_unixTimestamp) +
                                static_cast<uint64_t>(Watch() - s_watch));
}
