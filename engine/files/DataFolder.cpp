/*
 * Keeps the game's files side by side in one folder, which path() settles when it is first asked
 * unless it was set before. Names go through PathOf, which refuses what could lead out of the
 * folder. Write puts the whole content into a new file and renames it over the old one, while
 * Append adds in place. The folder has to be chosen before Claim, whose lock stays with the folder
 * it was taken in.
 */
#include "engine/files/DataFolder.h"

#include <fcntl.h>
#include <pwd.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <mutex>
#include <stdexcept>
#include <thread>

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/device/Application.h"

namespace {

/// An open file that closes itself.
class File {
public:
    // A program started from here doesn't inherit the file, which would otherwise keep the lock of
    // Claim alive. 0600 counts when the file is made new.
    File(const std::string& path, int flags) : m_number(open(path.c_str(), flags | O_CLOEXEC, 0600)) {}
    ~File() {
        if (m_number >= 0) close(m_number);
    }
    File(const File&) = delete;

    explicit operator bool() const { return m_number >= 0; }
    // Takes the lock when it is free and holds it until the file closes. Another error than
    // EWOULDBLOCK, as where locks don't exist, counts as free.
    bool IsLockedByAnother() { return flock(m_number, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK; }
    bool Flush() { return fsync(m_number) == 0; }
    bool Read(std::string& bytes) {
        bytes.clear();
        for (char piece[16384];;) {
            ssize_t count = read(m_number, piece, sizeof(piece));
            if (count < 0 && errno == EINTR) continue;
            // 0 is the end of the file; below 0, errno tells the caller why.
            if (count <= 0) return count == 0;
            bytes.append(piece, static_cast<size_t>(count));
        }
    }
    bool Write(std::string_view bytes) {
        while (!bytes.empty()) {
            ssize_t written = write(m_number, bytes.data(), bytes.size());
            if (written < 0 && errno == EINTR) continue;
            if (written <= 0) return false;
            // One write may take just a part: of 10000 bytes 4096 may go, and 5904 are left for
            // the next round.
            bytes.remove_prefix(static_cast<size_t>(written));
        }
        return true;
    }

private:
    int m_number;
};

/// Wherever else the files went, the next start would not find them.
bool IsPlace(const char* folder) {
    return folder && *folder == '/';
}

std::string DefaultFolder() {
    if (const char* shared = std::getenv("XDG_DATA_HOME"); IsPlace(shared))
        return std::string(shared) + "/" GAME_NAME;
    const char* home = std::getenv("HOME");
    // The user database is asked when HOME is missing or relative. If it has no entry either, home
    // may be null, so Abort must not return.
    const passwd* own = IsPlace(home) ? nullptr : getpwuid(getuid());
    if (own) home = own->pw_dir;
    if (!IsPlace(home))
        Application::Abort(GAME_TITLE
                           " keeps its files in your home folder, and the system names none. Set HOME, or"
                           " choose a folder with --data.");
    return std::string(home) + "/.local/share/" GAME_NAME;
}

std::string& Folder() {
    static std::string folder;
    return folder;
}

std::string PathOf(const std::string& name) {
    // Without a slash or a dot in front, a name can neither leave the folder nor hit .lock, which
    // Claim keeps there.
    if (name.empty() || name.find('/') != std::string::npos || name[0] == '.')
        throw std::invalid_argument("\"" + name + "\" can't name a file of the data folder");
    return DataFolder::path() + "/" + name;
}

/// For nobody else's eyes.
void MakeFolder() {
    std::error_code problem;
    // create_directories is true when it made the folder, so one that was there keeps its
    // permissions.
    if (std::filesystem::create_directories(DataFolder::path(), problem))
        std::filesystem::permissions(DataFolder::path(), std::filesystem::perms::owner_all, problem);
}

/// A device may stumble once, and a game that is just ending still holds its folder.
template <class F>
bool TryForAMoment(F attempt) {
    // Six attempts with five pauses, so at most half a second goes in sleeping.
    for (int left = 5; !attempt(); --left) {
        if (left == 0) return false;
        std::this_thread::sleep_for(std::chrono::milliseconds(100));
    }
    return true;
}

std::string FreeNameBeside(const std::string& name) {
    // "save" gives "save.damaged", then "save.damaged2", "save.damaged3" and so on.
    std::string free = name + ".damaged";
    for (int number = 2; DataFolder::Exists(free); ++number)
        free = name + ".damaged" + std::to_string(number);
    return free;
}

bool Replace(const std::string& path, std::string_view bytes) {
    MakeFolder();
    // Two threads would otherwise write into the same new file.
    static std::mutex writing;
    std::lock_guard lock(writing);
    // Beside the old file, since a rename replaces in one step only within one file system.
    std::string fresh = path + ".new";
    {
        File file(fresh, O_WRONLY | O_CREAT | O_TRUNC);
        // The bytes must be on the disk before the rename, or after a power cut the name could
        // lead to an empty file. A failure here leaves the old file alone, and the next attempt
        // empties the .new one first.
        if (!file || !file.Write(bytes) || !file.Flush()) return false;
    }
    if (std::rename(fresh.c_str(), path.c_str()) != 0) return false;
    // The rename is an entry in the folder and has to reach the disk too. A failure doesn't count,
    // as the new content is already in place.
    File(DataFolder::path(), O_RDONLY | O_DIRECTORY).Flush();
    return true;
}

}  // namespace

const std::string& DataFolder::path() {
    if (Folder().empty()) Folder() = DefaultFolder();
    return Folder();
}

// "/data/x" and "/data/x/" both become "/data/x".
void DataFolder::path(const std::string& value) {
    // Shells leave a slash at its end, and what lies beside the folder is called after it.
    Folder() = (std::filesystem::path(value) / "").parent_path();
}

bool DataFolder::Claim() {
    // Static, so that the file stays open and the lock lasts until the process ends.
    static std::optional<File> lock;
    MakeFolder();
    lock.emplace(path() + "/.lock", O_RDONLY | O_CREAT);
    return !*lock || TryForAMoment([] { return !lock->IsLockedByAnother(); });
}

std::optional<std::string> DataFolder::Read(const std::string& name) {
    const std::string path = PathOf(name);
    std::string bytes;
    int problem = 0;
    bool isSettled = TryForAMoment([&] {
        File file(path, O_RDONLY);
        // errno is read before the file closes, which could change it.
        problem = file && file.Read(bytes) ? 0 : errno;
        // A missing file is a clear answer and needs no second attempt.
        return problem == 0 || problem == ENOENT || problem == ENOTDIR;
    });
    if (!isSettled)
        Application::Abort(
            Format("{0} can't be read: {1}. Nothing has been changed; please start the game again.", path,
                   std::strerror(problem)));
    return problem == 0 ? std::optional(std::move(bytes)) : std::nullopt;
}

bool DataFolder::Write(const std::string& name, std::string_view bytes) {
    if (Replace(PathOf(name), bytes)) return true;
    Log::Error("{0} can't be written, its old content stays: {1}", PathOf(name), std::strerror(errno));
    return false;
}

bool DataFolder::Append(const std::string& name, std::string_view bytes) {
    MakeFolder();
    File file(PathOf(name), O_WRONLY | O_CREAT | O_APPEND);
    return file && file.Write(bytes);
}

bool DataFolder::Rename(const std::string& name, const std::string& newName) {
    return std::rename(PathOf(name).c_str(), PathOf(newName).c_str()) == 0;
}

size_t DataFolder::Size(const std::string& name) {
    std::error_code problem;
    auto size = std::filesystem::file_size(PathOf(name), problem);
    return problem ? 0 : size;
}

void DataFolder::Delete(const std::string& name) {
    std::error_code problem;
    std::filesystem::remove(PathOf(name), problem);
}

bool DataFolder::Exists(const std::string& name) {
    std::error_code problem;
    return std::filesystem::is_regular_file(PathOf(name), problem);
}

void DataFolder::SetAside(const std::string& name) {
    const std::string path = PathOf(name), aside = PathOf(FreeNameBeside(name));
    if (TryForAMoment([&] { return std::rename(path.c_str(), aside.c_str()) == 0; }))
        Log::Error("{0} is damaged; it is kept as {1}, and the game goes on without it", path, aside);
    else
        Log::Error("{0} is damaged and can't be set aside; the game goes on without it", path);
}

bool DataFolder::SetCopyAside(const std::string& name, std::string_view bytes) {
    const std::string aside = FreeNameBeside(name);
    // Write has already logged the failure. The bytes come from the caller, so the file itself
    // isn't read here.
    if (!Write(aside, bytes)) return false;
    Log::Warning("{0} is kept as it was in {1}", PathOf(name), aside);
    return true;
}
