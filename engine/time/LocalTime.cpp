/*
 * Shifts the UTC time of `Clock` by an offset in seconds, either chosen by `offset` or taken from
 * the device's zone, so local time follows a driven clock too.
 */
#include "engine/time/LocalTime.h"

#include <chrono>
#include <ctime>

#include "engine/time/Clock.h"

static std::optional<int> chosenOffset;

int64_t LocalTime::Now() {
    return Clock::UtcMilliseconds() + int64_t{offset()} * 1000;
}

int64_t LocalTime::Today() {
    using namespace std::chrono;
    // `floor` rounds down also before 1970, where plain division would give the following
    // midnight.
    return milliseconds(floor<days>(milliseconds(Now()))).count();
}

std::string LocalTime::Text(int64_t time) {
    std::time_t seconds = time / 1000;
    std::tm parts = {};
    // The offset is already in `time`, so converting with the device's zone would add it twice.
    gmtime_r(&seconds, &parts);
    char text[32];
    return {text, std::strftime(text, sizeof(text), "%F %T", &parts)};
}

int LocalTime::offset() {
    if (chosenOffset) return *chosenOffset;
    std::time_t now = Clock::UtcMilliseconds() / 1000;
    std::tm parts = {};
    localtime_r(&now, &parts);
    return static_cast<int>(parts.tm_gmtoff);
}

void LocalTime::offset(std::optional<int> seconds) {
    chosenOffset = seconds;
}
