#pragma once

#include <optional>
#include <string>
#include <string_view>

/// The files that the game keeps on the device. A file is replaced as a whole: whoever reads it later finds
/// the old or the new one, also when the process or the device stops in between.
class DataFolder {
public:
    static const std::string& path();
    static void path(const std::string& value);

    /// None when there is no such file.
    static std::optional<std::string> Read(const std::string& name);
    /// False when it could not be written, which is logged; the old file stays.
    static bool Write(const std::string& name, std::string_view bytes);
    static void Delete(const std::string& name);
    static bool Exists(const std::string& name);

    /// For a file whose content makes no sense: it is kept under another name and counts as missing.
    static void SetAside(const std::string& name);
};
