#pragma once

#include <cstdint>
#include <string>

#include "engine/base/Guid.h"
#include "engine/base/Value.h"

/// May be combined.
enum class AnalyticsFlag { None = 0, OneTimeEvent = 1, ServerEvent = 2 };

constexpr AnalyticsFlag operator|(AnalyticsFlag a, AnalyticsFlag b) {
    return static_cast<AnalyticsFlag>(static_cast<int>(a) | static_cast<int>(b));
}
constexpr bool operator&(AnalyticsFlag a, AnalyticsFlag b) {
    return (static_cast<int>(a) & static_cast<int>(b)) != 0;
}

/// One thing that happened, with the player's state at that moment.
struct AnalyticsEvent {
    std::string name;
    int64_t timestamp = 0;  // server time in milliseconds, none unless above 0
    AnalyticsFlag flags = AnalyticsFlag::None;
    Guid guid = Guid::New();
    ValueMap givenParameters;
    ValueMap globalParameters;

    /// The given ones, and "guid" behind them.
    ValueMap parameters() const {
        ValueMap all = givenParameters;
        all["guid"] = guid;
        return all;
    }
};
