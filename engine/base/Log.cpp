/*
 * Takes each log line past the listeners and then to the console and an optional file. Write does
 * this under one lock, newest listener first, and a listener that returns true ends the line's
 * way. Only after them does the level decide, so listeners also hear what the console leaves out.
 */
#include "engine/base/Log.h"

#include <algorithm>
#include <atomic>
#include <cstdio>
#include <mutex>
#include <vector>

#include "engine/base/LongLines.h"

namespace {

struct State {
    // Recursive, because listeners are called under this lock: one that logs something itself
    // would otherwise block its own thread.
    std::recursive_mutex mutex;
    std::vector<Log::Listener*> listeners;
    std::FILE* file = nullptr;
};

State& Shared() {
    static State* state = new State;  // lines may still come while the process ends
    return *state;
}

std::atomic<Log::Level> consoleFrom = Log::Level::Information;
// Both are atomic because IsHeard reads them without the lock, before a line's text is even put
// together.
std::atomic<bool> hasListeners = false;

/// The console has no use for colour tags.
std::string WithoutTags(std::string_view text) {
    std::string plain;
    for (size_t i = 0; i < text.size(); ++i) {
        std::string_view rest = text.substr(i);
        if (rest.starts_with("<color=") || rest.starts_with("</color>") || rest.starts_with("<b>") ||
            rest.starts_with("</b>")) {
            size_t end = rest.find('>');
            if (end != std::string_view::npos) {
                // This lands on the ">", and the loop steps past it. A tag that never closes stays
                // in the text.
                i += end;
                continue;
            }
        }
        plain += text[i];
    }
    return plain;
}

}  // namespace

Log::Listener::Listener(std::function<bool(const Line&)> hear) : m_hear(std::move(hear)) {
    std::lock_guard lock(Shared().mutex);
    Shared().listeners.push_back(this);
    hasListeners = true;
}

Log::Listener::~Listener() {
    std::lock_guard lock(Shared().mutex);
    std::erase(Shared().listeners, this);
    hasListeners = !Shared().listeners.empty();
}

void Log::consoleLevel(Level level) {
    consoleFrom = level;
}

void Log::ToFile(const std::string& path) {
    std::lock_guard lock(Shared().mutex);
    if (Shared().file) std::fclose(Shared().file);
    // An existing file is emptied. If opening fails the pointer is null, and lines go to the
    // console alone.
    Shared().file = std::fopen(path.c_str(), "w");
}

bool Log::IsHeard(Level level) {
    return hasListeners || level >= consoleFrom;
}

void Log::Write(const Line& line) {
    State& state = Shared();
    std::lock_guard lock(state.mutex);
    for (size_t i = state.listeners.size(); i-- > 0;)
        if (state.listeners[i]->m_hear(line)) return;
    if (line.level < consoleFrom) return;
    // Indexed by level, so the order must match the enum's.
    constexpr const char* levels[] = {"", "warning: ", "error: "};
    std::string text = levels[static_cast<int>(line.level)];
    if (!line.channel.empty()) text.append("[").append(line.channel).append("] ");
    text += WithoutTags(line.text);
    text += '\n';
    if (!state.file || !LongLines::areWritten()) {
        // Where both go into one file, an error must not land in the middle of an earlier line.
        if (line.level != Level::Information) std::fflush(stdout);
        std::fwrite(text.data(), 1, text.size(), line.level == Level::Information ? stdout : stderr);
    }
    if (state.file) {
        std::fwrite(text.data(), 1, text.size(), state.file);
        // Flushed with every line, so that a crash doesn't lose the last ones.
        std::fflush(state.file);
    }
}
