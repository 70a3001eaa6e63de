#pragma once

#include <filesystem>
#include <string_view>

class Output;

/// Throws with file and line if the text is no JSON or names a key of one object twice.
void CheckJson(const std::filesystem::path& file, std::string_view text);

/// Scenes, templates, settings, texts, shaders: checked and taken as they are.
void MakeTexts(const std::filesystem::path& content, Output& output);
