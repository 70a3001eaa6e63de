#include "engine/files/DataFolder.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <stdexcept>

#include "engine/base/Log.h"

namespace {

/// An open file that closes itself.
class File {
public:
    File(const std::string& path, int flags) : m_number(open(path.c_str(), flags | O_CLOEXEC, 0600)) {}
    ~File() {
        if (m_number >= 0) close(m_number);
    }
    File(const File&) = delete;

    explicit operator bool() const { return m_number >= 0; }
    bool Lock() { return flock(m_number, LOCK_EX) == 0; }
    bool Flush() { return fsync(m_number) == 0; }
    bool Write(std::string_view bytes) {
        while (!bytes.empty()) {
            ssize_t written = write(m_number, bytes.data(), bytes.size());
            if (written < 0 && errno == EINTR) continue;
            if (written <= 0) return false;
            bytes.remove_prefix(static_cast<size_t>(written));
        }
        return true;
    }

private:
    int m_number;
};

std::string DefaultFolder() {
    if (const char* shared = std::getenv("XDG_DATA_HOME"); shared && *shared)
        return std::string(shared) + "/" GAME_NAME;
    const char* home = std::getenv("HOME");
    return std::string(home ? home : ".") + "/.local/share/" GAME_NAME;
}

std::string& Folder() {
    static std::string folder = DefaultFolder();
    return folder;
}

std::string PathOf(const std::string& name) {
    if (name.empty() || name.find('/') != std::string::npos || name[0] == '.')
        throw std::invalid_argument("\"" + name + "\" can't name a file of the data folder");
    return Folder() + "/" + name;
}

bool Replace(const std::string& path, std::string_view bytes) {
    std::error_code problem;
    std::filesystem::create_directories(Folder(), problem);
    // Two running games would otherwise write into the same new file.
    File lock(Folder() + "/.lock", O_RDWR | O_CREAT);
    if (!lock || !lock.Lock()) return false;
    std::string fresh = path + ".new";
    {
        File file(fresh, O_WRONLY | O_CREAT | O_TRUNC);
        if (!file || !file.Write(bytes) || !file.Flush()) return false;
    }
    if (std::rename(fresh.c_str(), path.c_str()) != 0) return false;
    File(Folder(), O_RDONLY | O_DIRECTORY).Flush();
    return true;
}

}  // namespace

const std::string& DataFolder::path() {
    return Folder();
}

void DataFolder::path(const std::string& value) {
    Folder() = value;
}

std::optional<std::string> DataFolder::Read(const std::string& name) {
    std::ifstream stream(PathOf(name), std::ios::binary);
    if (!stream) return std::nullopt;
    return std::string(std::istreambuf_iterator<char>(stream), {});
}

bool DataFolder::Write(const std::string& name, std::string_view bytes) {
    if (Replace(PathOf(name), bytes)) return true;
    Log::Error("{0} can't be written, its old content stays: {1}", PathOf(name), std::strerror(errno));
    return false;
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
    std::string path = PathOf(name);
    std::rename(path.c_str(), (path + ".damaged").c_str());
    Log::Error("{0} is damaged; it is kept as {0}.damaged, and the game goes on without it", path);
}
