/*
 * Turns a described record into compact JSON text and back, with the fields taken from its
 * `ValueType`.
 */
#include "game/core/tracking/RecordText.h"

#include <nlohmann/json.hpp>

#include "engine/objects/ValueType.h"

std::string RecordText::Write(const void* record, const ValueType& type) {
    Json json = Json::object();
    Writer writer(Writer::Manner::Save);
    type.Write(record, json, writer);
    // No indentation, and letters beyond ASCII stay as they are. Bytes that aren't valid UTF-8
    // become the replacement character; by default `dump` would throw for them.
    return json.dump(-1, ' ', false, Json::error_handler_t::replace);
}

bool RecordText::Read(void* record, const ValueType& type, const std::string& text) {
    Json json = ParseJson(text);
    if (!json.is_object()) return false;
    // A field that can't be read ends the reading, and the exception becomes a plain false for the
    // caller.
    try {
        Reader reader(Reader::Manner::Lenient, "the preferences");
        type.Read(record, json, reader);
        return true;
    } catch (const std::exception&) {
        return false;
    }
}
