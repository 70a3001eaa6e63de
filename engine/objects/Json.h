#pragma once

#include <nlohmann/json_fwd.hpp>

/// What content and saves are read from and written to. Keeps the order of its keys. Include
/// <nlohmann/json.hpp> where you work with it, never in a header.
using Json = nlohmann::ordered_json;
