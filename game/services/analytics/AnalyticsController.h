#pragma once

#include <string_view>

#include "engine/objects/Event.h"
#include "game/core/tracking/AnalyticsEvent.h"
#include "game/terms/TrackingEndpoint.h"

/// Records what happens in the game. Until a service is connected, the log is all who hears of it.
class AnalyticsController {
public:
    static AnalyticsController& Instance();

    void Init();

    /// A one-time event counts once for each player.
    static void LogEvent(AnalyticsFlag flags, std::string_view eventName, const ValueMap& parameters = {},
                         ETrackingEndpoint endpoint = ETrackingEndpoint::AMPLITUDE);
    /// Every event that counts, before it is sent anywhere.
    static inline Event<const AnalyticsEvent&> logged;

    /// Tells of players who have fought a lot in their first days.
    static void SendProgressionEventIfNecessary();
};
