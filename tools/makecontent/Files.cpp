/*
 * Reads and writes whole files as raw bytes and lists folders for the makers of content, turning
 * failures into exceptions that name the path.
 */
#include "tools/makecontent/Files.h"

#include <algorithm>
#include <fstream>
#include <sstream>
#include <stdexcept>

namespace fs = std::filesystem;

std::string ReadFile(const fs::path& path) {
    std::ifstream file(path, std::ios::binary);
    std::ostringstream bytes;
    // Copying an empty file sets the fail bit too, so only a size above zero makes it an error.
    if (!(bytes << file.rdbuf()) && fs::file_size(path) > 0) {
        throw std::runtime_error(path.string() + ": cannot be read");
    }
    return std::move(bytes).str();
}

void WriteFile(const fs::path& path, std::string_view bytes) {
    std::ofstream file(path, std::ios::binary);
    // Flushed here because the destructor would swallow a late write error.
    if (!file.write(bytes.data(), std::ssize(bytes)).flush()) {
        throw std::runtime_error(path.string() + ": cannot be written");
    }
}

std::vector<fs::path> FilesBelow(const fs::path& folder) {
    std::vector<fs::path> files;
    if (!fs::exists(folder)) return files;
    for (auto entry = fs::recursive_directory_iterator(folder); entry != fs::end(entry); ++entry) {
        if (entry->path().filename().string().starts_with('.')) {
            if (entry->is_directory()) entry.disable_recursion_pending();
        } else if (entry->is_regular_file()) {
            files.push_back(entry->path());
        }
    }
    // Directories come in no particular order.
    std::ranges::sort(files);
    return files;
}
