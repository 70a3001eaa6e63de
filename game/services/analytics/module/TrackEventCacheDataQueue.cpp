/*
 * Keeps tracked events, with the user data of their moment, as plain texts that can be written to
 * the preferences and read back after a restart. Enqueue flattens the maps into parallel lists of
 * keys and values, and event() and userData() put them together again. Load and Save move the
 * whole queue as one text. Delivered records go to a pool, which isn't saved, so that their lists
 * can be reused.
 */
#include "game/services/analytics/module/TrackEventCacheDataQueue.h"

#include <algorithm>

#include "engine/files/PreferenceStore.h"
#include "game/core/tracking/ModuleLog.h"
#include "game/core/tracking/RecordText.h"

namespace VModules::Analytics {

namespace {

using Texts = std::vector<std::string>;

void Flatten(const ValueMap& map, Texts& keys, Texts& values) {
    keys.clear();
    values.clear();
    for (auto& [key, value] : map) {
        keys.push_back(key);
        values.push_back(value.type() == Value::Type::None ? STRING_NULL_VALUE : value.Text());
    }
}

ValueMap Rebuild(const Texts& keys, const Texts& values) {
    ValueMap map;
    // Pairs the lists by index, so both must be equally long; IsWhole sees to that for loaded
    // records. The marker turns back into a none value, while a number such as 5 comes back as the
    // text "5".
    for (size_t i = 0; i < keys.size(); ++i)
        map[keys[i]] = values[i] == STRING_NULL_VALUE ? Value() : values[i];
    return map;
}

bool IsWhole(const TrackEventCacheData& record) {
    return record.m_eventDataKeys.size() == record.m_eventDataValues.size() &&
           record.m_userDataKeys.size() == record.m_userDataValues.size();
}

}  // namespace

void TrackEventCacheData::Describe(auto& record) {
    record("eventName", &TrackEventCacheData::eventName);
    record("m_eventDataKeys", &TrackEventCacheData::m_eventDataKeys);
    record("m_eventDataValues", &TrackEventCacheData::m_eventDataValues);
    record("m_userDataKeys", &TrackEventCacheData::m_userDataKeys);
    record("m_userDataValues", &TrackEventCacheData::m_userDataValues);
    record("endPoint", &TrackEventCacheData::endPoint);
}

void TrackEventCacheData::Fill(const TrackedEvent& event, const ValueMap& userData) {
    eventName = event.eventName;
    endPoint = event.endPoint;
    Flatten(event.eventData, m_eventDataKeys, m_eventDataValues);
    Flatten(userData, m_userDataKeys, m_userDataValues);
}

TrackedEvent TrackEventCacheData::event() const {
    return {eventName, Rebuild(m_eventDataKeys, m_eventDataValues), endPoint};
}

ValueMap TrackEventCacheData::userData() const {
    return Rebuild(m_userDataKeys, m_userDataValues);
}

TrackEventCacheDataQueue TrackEventCacheDataQueue::Load() {
    TrackEventCacheDataQueue queue;
    std::string text = PreferenceStore::GetText(key);
    if (text.empty()) return queue;
    if (RecordText::Read(&queue, TypeOf<TrackEventCacheDataQueue>(), text) &&
        std::ranges::all_of(queue.m_data, IsWhole))
        return queue;
    AnalyticsDebug::LogError("Saved data is corrupted, creating new Queue");
    // Or every start would find it again.
    PreferenceStore::Delete(key);
    // A fresh queue, since the one above may hold records that fail the check.
    return {};
}

void TrackEventCacheDataQueue::Save() const {
    PreferenceStore::SetText(key, RecordText::Write(this, TypeOf<TrackEventCacheDataQueue>()));
    PreferenceStore::FlushAside();
}

void TrackEventCacheDataQueue::Enqueue(const TrackedEvent& event, const ValueMap& userData) {
    // Takes a used record if there is one; Fill overwrites every field, so nothing of the old
    // event remains.
    if (m_pool.empty()) m_pool.emplace_back();
    m_data.push_back(std::move(m_pool.back()));
    m_pool.pop_back();
    m_data.back().Fill(event, userData);
}

const TrackEventCacheData& TrackEventCacheDataQueue::Dequeue() {
    // The queue must not be empty. The record moves to the pool's end and the returned reference
    // points there, so the next Enqueue, which takes from that end, makes it stale.
    m_pool.push_back(std::move(m_data.front()));
    m_data.erase(m_data.begin());
    return m_pool.back();
}

}  // namespace VModules::Analytics
