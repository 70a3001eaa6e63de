#pragma once

#include <optional>
#include <string>
#include <string_view>

/// The files that the game keeps on the device. A file is replaced as a whole: whoever reads it later finds
/// the old or the new one, also when the process or the device stops in between.
class DataFolder {
public:
    /// In the player's home unless it was chosen. Without a home the game ends and says so.
    static const std::string& path();
    static void path(const std::string& value);

    /// Makes the folder this process's own until it ends. False when another one has it; a folder that can't
    /// be written belongs to nobody.
    static bool Claim();

    /// None when there is no such file. One that is there but can't be read ends the game, since going on
    /// without it would overwrite it.
    static std::optional<std::string> Read(const std::string& name);
    /// False when it could not be written, which is logged; the old file stays.
    static bool Write(const std::string& name, std::string_view bytes);
    /// Adds to the end of a file without waiting for the disk. False when that failed, which is not logged.
    static bool Append(const std::string& name, std::string_view bytes);
    /// Replaces a file that has the new name.
    static bool Rename(const std::string& name, const std::string& newName);
    /// In bytes, 0 when there is no such file.
    static size_t Size(const std::string& name);
    static void Delete(const std::string& name);
    static bool Exists(const std::string& name);

    /// For a file whose content makes no sense: it is kept under another name and counts as missing.
    /// What was set aside earlier stays.
    static void SetAside(const std::string& name);
    /// The same for one that is mended: it stays, and a copy is kept as it was.
    static bool SetCopyAside(const std::string& name, std::string_view bytes);
};
