#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "game/services/analytics/AnalyticsController.h"

/// Keeps every event that is sent to the back end, from its first use on. Under "global_parameters" it keeps
/// those of the latest one.
class AnalyticObserver {
public:
    using Records = std::map<std::string, std::vector<AnalyticsEventSent>>;

    static AnalyticObserver& Instance();
    static void ClearAnalyticsEventSents() { GetSendedEvents().clear(); }
    static Records& GetSendedEvents() { return Instance().sendedEvents; }
    /// The last one that has the first of these parameters; the newest of that name is forgotten in return.
    static std::optional<AnalyticsEventSent> GetAnalyticsEventSent(
        const std::string& eventName, const std::optional<std::vector<std::string>>& parameters);

    void OnAnalyticEventSent(const AnalyticsEventSent& evt);

private:
    AnalyticObserver();

    Records sendedEvents;
};
