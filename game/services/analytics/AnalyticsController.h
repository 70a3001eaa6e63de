#pragma once

#include <string_view>

#include "engine/base/Value.h"

/// May be combined.
enum class AnalyticsFlag { None = 0, OneTimeEvent = 1, ServerEvent = 2 };

constexpr AnalyticsFlag operator|(AnalyticsFlag a, AnalyticsFlag b) {
    return static_cast<AnalyticsFlag>(static_cast<int>(a) | static_cast<int>(b));
}
constexpr bool operator&(AnalyticsFlag a, AnalyticsFlag b) {
    return (static_cast<int>(a) & static_cast<int>(b)) != 0;
}

/// Who gets an event.
enum class ETrackingEndpoint { AMPLITUDE = 0, ADJUST = 1, FIREBASE = 2 };

/// Records what happens in the game. Until a service is connected, the log is all who hears of it.
class AnalyticsController {
public:
    static AnalyticsController& Instance();

    void Init();

    /// A one-time event counts once for each player.
    static void LogEvent(AnalyticsFlag flags, std::string_view eventName, const ValueMap& parameters = {},
                         ETrackingEndpoint endpoint = ETrackingEndpoint::AMPLITUDE);
    /// Tells of players who have fought a lot in their first days.
    static void SendProgressionEventIfNecessary();
};
