#pragma once

#include <filesystem>
#include <map>
#include <mutex>

/// The folder that the game loads from. Makers say what belongs there; at the end it is brought up to date by
/// copying what differs and removing what nobody named, so that a failed run leaves it as it was. Its list of
/// files tells the game whether all of them have arrived.
class Output {
public:
    explicit Output(std::filesystem::path folder) : m_folder(std::move(folder)) {}

    /// The file `source` belongs at the place `name`. Two files for one place are an error.
    void Put(const std::filesystem::path& name, const std::filesystem::path& source);
    bool IsNew(const std::filesystem::path& name, const std::filesystem::path& source) const;
    int Finish();

private:
    std::filesystem::path m_folder;
    std::mutex m_mutex;
    std::map<std::filesystem::path, std::filesystem::path> m_files;
};
