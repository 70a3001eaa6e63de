#pragma once

#include <filesystem>

class Output;

/// Scenes, templates, settings, texts, shaders: checked and taken as they are.
void MakeTexts(const std::filesystem::path& content, Output& output);
