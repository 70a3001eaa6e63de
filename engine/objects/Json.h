#pragma once

#include <nlohmann/json_fwd.hpp>
#include <string_view>

/// What content and saves are read from and written to. Keeps the order of its keys. Include
/// <nlohmann/json.hpp> where you work with it, never in a header.
using Json = nlohmann::ordered_json;

/// For all that comes from outside: saves, preferences, a service's answer. Never throws: what is no JSON, or
/// is nested deeper than any honest document, gives a value that `is_discarded()`, and so is no object
/// either.
Json ParseJson(std::string_view text);
