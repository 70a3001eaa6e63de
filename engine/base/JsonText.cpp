/*
 * Writes values and flat maps as JSON by appending to a single string. Append chooses the form by
 * the value's type, and AppendText quotes keys and texts, leaving those that need more care to the
 * JSON library.
 */
#include "engine/base/JsonText.h"

#include <algorithm>
#include <cmath>
#include <nlohmann/json.hpp>

namespace {

void AppendText(std::string& json, const std::string& text) {
    // Printable ASCII without quotes and backslashes needs no escapes, so it can be copied as it
    // is.
    auto isPlain = [](char c) { return c >= ' ' && c <= '~' && c != '"' && c != '\\'; };
    if (std::ranges::all_of(text, isPlain))
        json.append(1, '"').append(text).append(1, '"');
    else
        json += nlohmann::json(text).dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
}

void AppendReal(std::string& json, double number, const std::string& text) {
    // JSON has no infinity or NaN, so these become quoted texts.
    if (!std::isfinite(number)) return AppendText(json, text);
    json += text;
    // A whole number gets ".0", so 3 is written "3.0" and can be told from an integer; "1e+20"
    // already can.
    if (text.find_first_of(".eE") == std::string::npos) json += ".0";
}

void Append(std::string& json, const Value& value) {
    switch (value.type()) {
        case Value::Type::None:
            json += "null";
            break;
        case Value::Type::Bool:
            json += *value.Get<bool>() ? "true" : "false";
            break;
        case Value::Type::Int32:
        case Value::Type::Int64:
            json += value.Text();
            break;
        case Value::Type::Float:
            AppendReal(json, *value.Get<float>(), value.Text());
            break;
        case Value::Type::Double:
            AppendReal(json, *value.Get<double>(), value.Text());
            break;
        case Value::Type::Text:
        case Value::Type::Guid:
            AppendText(json, value.Text());
            break;
    }
}

}  // namespace

std::string JsonText(const Value& value) {
    std::string json;
    Append(json, value);
    return json;
}

std::string JsonText(const ValueMap& map) {
    std::string json = "{";
    for (auto& [key, value] : map) {
        if (json.size() > 1) json += ',';
        AppendText(json, key);
        json += ':';
        Append(json, value);
    }
    json += '}';
    return json;
}
