/*
 * Keeps made files and folders in one folder, each named by a hash of its recipe, so an equal
 * recipe finds the earlier result. Take lets them be made under a temporary name and renames them
 * at the end, so a run that breaks off leaves nothing half made under an entry's name.
 */
#include "tools/makecontent/Store.h"

#include <openssl/sha.h>
#include <unistd.h>

#include <atomic>
#include <chrono>

#include "tools/makecontent/Files.h"

namespace fs = std::filesystem;
using namespace std::chrono_literals;

namespace {

std::string Fingerprint(std::string_view bytes) {
    unsigned char hash[SHA256_DIGEST_LENGTH];
    SHA256(reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size(), hash);
    std::string text;
    for (int i = 0; i < 16; ++i) {
        text += "0123456789abcdef"[hash[i] >> 4];
        text += "0123456789abcdef"[hash[i] & 15];
    }
    return text;
}

}  // namespace

// /proc/self/exe is the running program, so a build with other bytes has another ownWork.
Store::Store(fs::path folder)
    : m_folder(std::move(folder)), m_ownWork(Fingerprint(ReadFile("/proc/self/exe"))) {
    fs::create_directories(m_folder);
}

fs::path Store::Take(std::string_view recipe, const std::function<void(const fs::path&)>& make) const {
    const fs::path entry = m_folder / Fingerprint(recipe);
    const auto now = fs::file_time_type::clock::now();
    std::error_code missing;
    const auto taken = fs::last_write_time(entry, missing);
    if (!missing) {
        if (fs::is_directory(entry) && now - taken > 24h) fs::last_write_time(entry, now);
        return entry;
    }
    static std::atomic<int> number = 0;
    // Process id and counter keep processes and threads apart. The path lies in m_folder so that
    // the rename stays within one file system.
    const fs::path fresh = m_folder / (".making" + std::to_string(getpid()) + "-" + std::to_string(number++));
    try {
        make(fresh);
    } catch (...) {
        fs::remove_all(fresh);
        throw;
    }
    std::error_code alreadyThere;
    // A folder cannot replace one that has something in it, so when another run was quicker, its
    // entry stays and this one goes.
    fs::rename(fresh, entry, alreadyThere);
    if (alreadyThere) fs::remove_all(fresh);
    return entry;
}

void Store::Tidy() const {
    const auto now = fs::file_time_type::clock::now();
    for (const auto& entry : fs::directory_iterator(m_folder)) {
        if (now - entry.last_write_time() > 30 * 24h) fs::remove_all(entry);
    }
}
