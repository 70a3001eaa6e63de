#pragma once

#include <string>
#include <vector>

#include "game/core/tracking/AScriptableTracker.h"

namespace VModules::Analytics {

/// Stands for a value that is none where only texts can go.
constexpr const char* STRING_NULL_VALUE = "__ANALYTICS_MODULE_NULL_VALUE";

/// An event that waits. Its values have become texts, and stay so.
struct TrackEventCacheData {
    std::string eventName;
    std::vector<std::string> m_eventDataKeys;
    std::vector<std::string> m_eventDataValues;
    std::vector<std::string> m_userDataKeys;
    std::vector<std::string> m_userDataValues;
    ETrackingEndpoint endPoint = ETrackingEndpoint::AMPLITUDE;

    void Fill(const TrackedEvent& event, const ValueMap& userData);
    TrackedEvent event() const;
    ValueMap userData() const;

    static void Describe(auto& record);
};

/// The events that wait for the attribution, over restarts too.
class TrackEventCacheDataQueue {
public:
    static constexpr const char* key = "Analytics_Events_To_Track";

    static TrackEventCacheDataQueue Load();
    /// A worker waits for the disk.
    void Save() const;

    size_t size() const { return m_data.size(); }
    void Enqueue(const TrackedEvent& event, const ValueMap& userData);
    /// It stays as it is until the queue changes again.
    const TrackEventCacheData& Dequeue();

    static void Describe(auto& queue) { queue("m_data", &TrackEventCacheDataQueue::m_data); }

private:
    std::vector<TrackEventCacheData> m_data;
    std::vector<TrackEventCacheData> m_pool;  // delivered ones, whose lists are filled again
};

}  // namespace VModules::Analytics
