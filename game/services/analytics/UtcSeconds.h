#pragma once

#include "engine/time/Clock.h"

/// The device's clock as analytics count it: whole seconds since 1970.
inline int64_t UtcSeconds() {
    return Clock::UtcMilliseconds() / 1000;
}
