#include "game/network/ServerTime.h"

#include <optional>

#include "engine/time/Clock.h"

namespace {

struct Synced {
    int64_t milliseconds;
    double stopwatch;
};
std::optional<Synced> synced;

}  // namespace

void ServerTime::Sync(int64_t unixMilliseconds) {
    synced = {unixMilliseconds, Clock::Stopwatch()};
}

int64_t ServerTime::GetTimestamp() {
    if (!synced) Sync(Clock::UtcMilliseconds());
    return synced->milliseconds + static_cast<int64_t>((Clock::Stopwatch() - synced->stopwatch) * 1000);
}
