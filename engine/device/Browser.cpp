/*
 * Checks an address, remembers it and hands it to the desktop's own opener in a separate process.
 */
#include "engine/device/Browser.h"

#include <spawn.h>
#include <sys/wait.h>

#include <thread>

#include "engine/base/Log.h"
#include "engine/device/Application.h"

extern char** environ;

namespace {

std::string lastAddress;

bool IsAllowed(const std::string& address) {
    // Unsigned, so that bytes above 0x7f don't count as negative and get refused as control
    // characters.
    for (unsigned char c : address)
        if (c <= ' ' || c == 0x7f) return false;
    for (std::string_view start : {"http://", "https://", "market://details?id="})
        if (address.starts_with(start) && address.size() > start.size()) return true;
    return false;
}

}  // namespace

bool Browser::Open(const std::string& address) {
    if (!IsAllowed(address)) {
        Log::Warning("\"{0}\" is no address to open", address);
        return false;
    }
    // Kept before the check for a window, so last() also answers in a headless run.
    lastAddress = address;
    if (Application::isHeadless()) return true;
    std::string program = "xdg-open", argument = address;
    char* words[] = {program.data(), argument.data(), nullptr};
    pid_t process = 0;
    if (posix_spawnp(&process, program.c_str(), nullptr, nullptr, words, environ) != 0) {
        Log::Warning("nothing here can open {0}", address);
        return false;
    }
    // An ended child process stays in the system's table until somebody waits for it. A thread
    // does that, so the game needn't stop.
    std::thread([process] { waitpid(process, nullptr, 0); }).detach();
    return true;
}

const std::string& Browser::last() {
    return lastAddress;
}
