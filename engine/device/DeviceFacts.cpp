/*
 * Collects what the program can learn of its machine from the kernel, from small system files and
 * from the environment. The first call of `Own` runs `Learn`, which fills one object for the whole
 * process. Later calls return the same object without looking again, so whatever was written into
 * it stays.
 */
#include "engine/device/DeviceFacts.h"

#include <openssl/evp.h>
#include <sys/utsname.h>

#include <algorithm>
#include <array>
#include <cstdlib>
#include <fstream>
#include <map>

#include "engine/base/Guid.h"

namespace {

// Gives "" when the file is missing or can't be read, which `Learn` uses to fall back on other
// values.
std::string FirstLine(const char* file) {
    std::string line;
    std::ifstream stream(file);
    std::getline(stream, line);
    return line;
}

std::string Language() {
    static const std::map<std::string, std::string, std::less<>> names = {
        {"ar", "Arabic"},     {"cs", "Czech"},   {"de", "German"},     {"es", "Spanish"},
        {"fr", "French"},     {"hi", "Hindi"},   {"id", "Indonesian"}, {"it", "Italian"},
        {"ja", "Japanese"},   {"ko", "Korean"},  {"nl", "Dutch"},      {"pl", "Polish"},
        {"pt", "Portuguese"}, {"ru", "Russian"}, {"tr", "Turkish"},    {"uk", "Ukrainian"},
        {"vi", "Vietnamese"}, {"zh", "Chinese"},
    };
    // The first variable that isn't empty decides, even if the table lacks its language:
    // LANGUAGE=sv with LANG=de_DE gives English, not German.
    for (const char* variable : {"LANGUAGE", "LC_ALL", "LC_MESSAGES", "LANG"}) {
        const char* value = std::getenv(variable);
        if (!value || !*value) continue;
        // Two letters are enough: "de_AT.UTF-8" and "de:en" both become "de".
        auto known = names.find(std::string_view(value).substr(0, 2));
        return known == names.end() ? "English" : known->second;
    }
    return "English";
}

/// The system's own number for this machine must not leave it, so only its digest does.
std::string DeviceId() {
    // With the game's name in front, another game on the same machine gets another digest.
    std::string own = std::string(GAME_NAME) + FirstLine("/etc/machine-id");
    std::array<unsigned char, EVP_MAX_MD_SIZE> digest;
    EVP_Digest(own.data(), own.size(), digest.data(), nullptr, EVP_sha256(), nullptr);
    Guid id;
    std::copy_n(digest.begin(), id.bytes.size(), id.bytes.begin());
    return id.Text();
}

DeviceFacts Learn() {
    DeviceFacts facts;
    utsname system = {};
    uname(&system);
    facts.platform = system.sysname;
    facts.systemVersion = std::string(system.sysname) + " " + system.release;
    if (std::string maker = FirstLine("/sys/devices/virtual/dmi/id/sys_vendor"); !maker.empty())
        facts.manufacturer = maker;
    facts.model = FirstLine("/sys/devices/virtual/dmi/id/product_name");
    // Where the system names no product, the processor's kind, such as "x86_64", stands in.
    if (facts.model.empty()) facts.model = system.machine;
    facts.language = Language();
    facts.id = DeviceId();
    facts.applicationId = GAME_NAME;
    facts.version = GAME_VERSION;
#ifndef __ANDROID__
    facts.hasKeyboard = true;
#endif
#ifndef NDEBUG
    facts.isDebugBuild = true;
#endif
    return facts;
}

}  // namespace

DeviceFacts& DeviceFacts::Own() {
    static DeviceFacts facts = Learn();
    return facts;
}
