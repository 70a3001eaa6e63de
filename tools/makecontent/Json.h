#pragma once

#include <filesystem>
#include <nlohmann/json.hpp>

using Json = nlohmann::ordered_json;

/// Comments are allowed. Throws with file and line if the text is no JSON or names a key of one object twice.
Json ReadJson(const std::filesystem::path& file);
