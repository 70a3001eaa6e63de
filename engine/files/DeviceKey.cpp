#include "engine/files/DeviceKey.h"

#include <fcntl.h>
#include <openssl/evp.h>
#include <openssl/rand.h>
#include <unistd.h>

#include <array>
#include <filesystem>
#include <fstream>
#include <memory>
#include <stdexcept>

#include "engine/base/Base64.h"
#include "engine/base/Log.h"
#include "engine/files/DataFolder.h"

namespace {

using Key = std::array<unsigned char, 32>;
constexpr size_t nonceSize = 12;
constexpr size_t sealSize = 16;

/// Where the key may lie, the best place first: beside the folder, whichever way its path is written. Older
/// games went by the letters, so "x/" put it inside, where it also goes when it can't be kept beside.
std::array<std::string, 3> KeyFiles() {
    const std::string& written = DataFolder::path();
    std::error_code problem;
    const std::string real = std::filesystem::weakly_canonical(written, problem);
    return {(problem ? written : real) + ".key", written + ".key", written + "/.key"};
}

std::optional<Key> ReadKey(const std::string& path) {
    Key key;
    std::ifstream stream(path, std::ios::binary);
    if (!stream.read(reinterpret_cast<char*>(key.data()), key.size()) || stream.peek() != EOF)
        return std::nullopt;
    return key;
}

void FillRandomly(unsigned char* bytes, size_t size) {
    if (RAND_bytes(bytes, static_cast<int>(size)) != 1) throw std::runtime_error("no random bytes to be had");
}

/// Only where nothing lies yet. What can't be written whole goes again.
bool WriteKey(const std::string& path, const Key& key) {
    int file = open(path.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, 0600);
    if (file < 0) return false;
    bool isWritten =
        write(file, key.data(), key.size()) == static_cast<ssize_t>(key.size()) && fsync(file) == 0;
    close(file);
    if (!isWritten) unlink(path.c_str());
    return isWritten;
}

/// None when it can't be kept there. What lies there already stays: it may be somebody's own, or a key that
/// another process has made meanwhile; then that one counts.
std::optional<Key> StoreKey(const std::string& path, const Key& key) {
    std::error_code problem;
    std::filesystem::create_directories(std::filesystem::path(path).parent_path(), problem);
    // By a link nobody finds half a key. A memory stick has no links; there it is written in place.
    const std::string fresh = path + "." + std::to_string(getpid());
    if (WriteKey(fresh, key)) {
        link(fresh.c_str(), path.c_str());
        unlink(fresh.c_str());
    }
    WriteKey(path, key);
    return ReadKey(path);
}

Key OwnKey() {
    const auto files = KeyFiles();
    for (const std::string& path : files)
        if (auto key = ReadKey(path)) return *key;
    static Key fresh = [] {
        Key made;
        FillRandomly(made.data(), made.size());
        return made;
    }();
    // Not where only the letters lead: the next start may write the folder's path another way.
    for (const std::string& path : {files.front(), files.back()})
        if (auto key = StoreKey(path, fresh)) return *key;
    Log::Error("{0} can't be written; what it protects is readable until the game ends", files[0]);
    return fresh;
}

struct Cipher {
    EVP_CIPHER_CTX* own = EVP_CIPHER_CTX_new();
    ~Cipher() { EVP_CIPHER_CTX_free(own); }
};

unsigned char* Bytes(std::string& text, size_t at = 0) {
    return reinterpret_cast<unsigned char*>(text.data() + at);
}

std::optional<std::string> Open(std::string& sealed, const Key& key) {
    std::string text(sealed.size() - nonceSize - sealSize, '\0');
    Cipher cipher;
    int written = 0;
    bool isRight =
        EVP_DecryptInit_ex(cipher.own, EVP_aes_256_gcm(), nullptr, key.data(), Bytes(sealed)) == 1 &&
        EVP_DecryptUpdate(cipher.own, Bytes(text), &written, Bytes(sealed, nonceSize),
                          static_cast<int>(text.size())) == 1 &&
        EVP_CIPHER_CTX_ctrl(cipher.own, EVP_CTRL_GCM_SET_TAG, sealSize,
                            Bytes(sealed, nonceSize + text.size())) == 1 &&
        EVP_DecryptFinal_ex(cipher.own, Bytes(text, text.size()), &written) == 1;
    if (!isRight) return std::nullopt;
    return text;
}

}  // namespace

std::string DeviceKey::Protect(std::string_view text) {
    Key key = OwnKey();
    std::string sealed(nonceSize + text.size() + sealSize, '\0');
    FillRandomly(Bytes(sealed), nonceSize);
    Cipher cipher;
    int written = 0;
    bool isRight =
        EVP_EncryptInit_ex(cipher.own, EVP_aes_256_gcm(), nullptr, key.data(), Bytes(sealed)) == 1 &&
        EVP_EncryptUpdate(cipher.own, Bytes(sealed, nonceSize), &written,
                          reinterpret_cast<const unsigned char*>(text.data()),
                          static_cast<int>(text.size())) == 1 &&
        EVP_EncryptFinal_ex(cipher.own, Bytes(sealed, nonceSize + text.size()), &written) == 1 &&
        EVP_CIPHER_CTX_ctrl(cipher.own, EVP_CTRL_GCM_GET_TAG, sealSize,
                            Bytes(sealed, nonceSize + text.size())) == 1;
    if (!isRight) throw std::runtime_error("a text can't be protected");
    return Base64::Encode(sealed);
}

std::optional<std::string> DeviceKey::Reveal(std::string_view protectedText) {
    auto sealed = Base64::Decode(protectedText);
    if (!sealed || sealed->size() < nonceSize + sealSize) return std::nullopt;
    for (const std::string& path : KeyFiles())
        if (auto key = ReadKey(path))
            if (auto text = Open(*sealed, *key)) return text;
    return std::nullopt;
}
