/*
 * Holds analytics events until they are removed by their GUID, and carries them from one run to
 * the next. SaveCachedAnalyticsData writes one JSON object with the GUIDs as keys;
 * ReadCachedEventsData takes it apart again and passes each readable event through Add, which
 * refuses a GUID that is already held. Parameter maps are written by TypedText and read by
 * ReadMap, so the two must change together.
 */
#include "game/services/analytics/PendingEvents.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/base/Blank.h"
#include "engine/base/JsonText.h"
#include "engine/base/Log.h"
#include "engine/files/DataFolder.h"
#include "engine/objects/Json.h"

namespace {

const Log::In analytics("analytics");

/// One letter for each `Value::Type`. JSON alone would not tell 32 bits from 64, or a GUID from a text.
constexpr std::string_view typeLetters = "nbilfdtg";

/// {"types":"ti","values":{"car":"scout","level":3}}
std::string TypedText(const ValueMap& map) {
    // The letters follow the map's order, one for each value. ReadMap pairs them by position, so
    // the values must be read in the order in which they were written.
    std::string types;
    for (auto& [key, value] : map) types += typeLetters[static_cast<size_t>(value.type())];
    return R"({"types":")" + types + R"(","values":)" + JsonText(map) + "}";
}

/// Infinity and its like are written as texts.
double ReadReal(const Json& json) {
    return json.is_string() ? std::stod(json.get<std::string>()) : json.get<double>();
}

// These throw for what makes no sense.

Value ReadValue(const Json& json, char letter) {
    // The place of the letter is the number of the type: "i" stands at 2 and means Int32. An
    // unknown letter gives npos, which fits no case and ends at the throw below.
    switch (static_cast<Value::Type>(typeLetters.find(letter))) {
        case Value::Type::None:
            return {};
        case Value::Type::Bool:
            return json.get<bool>();
        case Value::Type::Int32:
            return json.get<int32_t>();
        case Value::Type::Int64:
            return json.get<int64_t>();
        case Value::Type::Float:
            return static_cast<float>(ReadReal(json));
        case Value::Type::Double:
            return ReadReal(json);
        case Value::Type::Text:
            return json.get<std::string>();
        case Value::Type::Guid:
            return Guid::Parse(json.get<std::string>()).value();
    }
    throw std::runtime_error("a value has no known type");
}

ValueMap ReadMap(const Json& json) {
    ValueMap map;
    std::string types = json.at("types");
    for (auto& [key, value] : json.at("values").items()) {
        // The size is the number of values read so far, and so the index of the next letter. With
        // "ti" the first value is read as a text, the second as an Int32; too few letters make
        // at() throw.
        Value read = ReadValue(value, types.at(map.size()));
        map[key] = std::move(read);
    }
    return map;
}

AnalyticsEvent ReadEvent(const Json& json) {
    return {.name = json.at("name"),
            .timestamp = json.at("timestamp"),
            .flags = json.at("flags"),
            .guid = Guid::Parse(json.at("guid").get<std::string>()).value(),
            .givenParameters = ReadMap(json.at("parameters")),
            .globalParameters = ReadMap(json.at("globalParameters"))};
}

}  // namespace

void PendingEvents::Add(AnalyticsEvent event) {
    if (std::ranges::none_of(m_events, [&](auto& known) { return known->guid == event.guid; }))
        m_events.push_back(std::make_shared<AnalyticsEvent>(std::move(event)));
}

void PendingEvents::Remove(const Guid& guid) {
    std::erase_if(m_events, [&](auto& event) { return event->guid == guid; });
}

void PendingEvents::ReadCachedEventsData() {
    auto text = DataFolder::Read(file);
    if (!text || IsBlank(*text)) return;
    Json json = ParseJson(*text);
    // A file that holds no JSON object is put aside as a whole, and no event is taken from it.
    if (!json.is_object()) return DataFolder::SetAside(file);
    for (auto& [key, event] : json.items()) {
        if (!Guid::Parse(key)) {
            analytics.Warning("Cached event '{0}' has obsolete key format. Key should be guid", key);
            continue;
        }
        // The try block is inside the loop, so a damaged event costs only itself and the next ones
        // are still read.
        try {
            Add(ReadEvent(event));
        } catch (const std::exception& problem) {
            analytics.Warning("Cached event '{0}' is damaged and left out: {1}", key, problem.what());
        }
    }
}

void PendingEvents::SaveCachedAnalyticsData() const {
    if (m_events.empty()) return DataFolder::Delete(file);
    std::string text;
    for (auto& event : m_events)
        text += Format(R"({0}"{1}":{{"name":{2},"timestamp":{3},"flags":{4},"guid":"{1}",)"
                       R"("parameters":{5},"globalParameters":{6}}})",
                       text.empty() ? "{" : ",\n", event->guid.Text(), JsonText(Value(event->name)),
                       event->timestamp, event->flags, TypedText(event->givenParameters),
                       TypedText(event->globalParameters));
    // The first event brought the opening brace and each later one a comma before it, so only the
    // closing brace is left to add.
    DataFolder::Write(file, text + "}\n");
}
