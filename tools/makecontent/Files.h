#pragma once

#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

std::string ReadFile(const std::filesystem::path& path);
void WriteFile(const std::filesystem::path& path, std::string_view bytes);

/// All files below a folder in a fixed order, hidden ones left out.
std::vector<std::filesystem::path> FilesBelow(const std::filesystem::path& folder);
