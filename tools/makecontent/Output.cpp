/*
 * Collects which source belongs at which place and brings the folder up to date in Finish. Put
 * only notes the file and may be called from several threads. Finish removes strays, copies what
 * IsNew reports and writes the list last, so it must run when all calls of Put are done.
 */
#include "tools/makecontent/Output.h"

#include <stdexcept>

#include "tools/makecontent/Files.h"

namespace fs = std::filesystem;

void Output::Put(const fs::path& name, const fs::path& source) {
    const std::lock_guard lock(m_mutex);
    const auto [place, isNew] = m_files.emplace(name, source);
    if (!isNew) {
        throw std::runtime_error(source.string() + ": '" + name.string() + "' is taken by " +
                                 place->second.string());
    }
}

// A copy bears the time of its source, so equal size and time mean equal bytes.
bool Output::IsNew(const fs::path& name, const fs::path& source) const {
    const fs::path target = m_folder / name;
    std::error_code missing;
    // A missing target sets the error code, which is asked before its time, since reading that
    // would throw.
    return fs::file_size(target, missing) != fs::file_size(source) || missing ||
           fs::last_write_time(target) != fs::last_write_time(source);
}

int Output::Finish() {
    const fs::path listFile = m_folder / "files";
    for (const fs::path& file : FilesBelow(m_folder)) {
        if (file != listFile && !m_files.contains(file.lexically_relative(m_folder))) fs::remove(file);
    }
    int copied = 0;
    for (const auto& [name, source] : m_files) {
        if (!IsNew(name, source)) continue;
        const fs::path target = m_folder / name;
        // Copied under a hidden name and then renamed, so no half-written file bears the final
        // name.
        const fs::path fresh = target.parent_path() / ("." + target.filename().string());
        fs::create_directories(target.parent_path());
        fs::copy_file(source, fresh, fs::copy_options::overwrite_existing);
        fs::last_write_time(fresh, fs::last_write_time(source));
        fs::rename(fresh, target);
        ++copied;
    }
    std::string list;
    for (const auto& [name, source] : m_files) list += name.string() + '\n';
    if (fs::exists(listFile) && ReadFile(listFile) == list) return copied;
    WriteFile(m_folder / ".files", list);
    fs::rename(m_folder / ".files", listFile);
    return copied;
}
