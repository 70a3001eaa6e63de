#pragma once

#include <memory>
#include <vector>

#include "game/core/tracking/AnalyticsEvent.h"

/// The events that the back end has not answered yet, in the order in which they came. Between runs they lie
/// in a file, each value with its type.
class PendingEvents {
public:
    static constexpr const char* file = "cachedAnalytics.dat";

    /// One that is there already stays as it is.
    void Add(AnalyticsEvent event);
    void Remove(const Guid& guid);
    /// A copy of the list, which may be walked while events come and go.
    std::vector<std::shared_ptr<const AnalyticsEvent>> All() const { return m_events; }

    /// Adds what can be read of the file.
    void ReadCachedEventsData();
    /// Without any event there is no file.
    void SaveCachedAnalyticsData() const;

private:
    std::vector<std::shared_ptr<const AnalyticsEvent>> m_events;
};
