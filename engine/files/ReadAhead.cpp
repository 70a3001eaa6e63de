/*
 * Reads JSON files on workers into a shared map, from which `Take` moves them out. `Begin` starts
 * one job for each folder. Parsing happens before the lock is taken, so jobs don't hold up each
 * other or `Take`, which never waits for a file that is still being read.
 */
#include "engine/files/ReadAhead.h"

#include <map>
#include <mutex>
#include <nlohmann/json.hpp>

#include "engine/objects/Asset.h"
#include "engine/time/Task.h"

namespace {

struct State {
    std::mutex mutex;
    std::map<std::string, Json> files;
};

State& Shared() {
    static State* state = new State;
    return *state;
}

void Read(const std::string& file) try {
    Json json = Content::ReadJson(file);
    const std::lock_guard lock(Shared().mutex);
    Shared().files[file] = std::move(json);
} catch (const ContentError&) {
    // Whoever needs the file will hear of it.
}

}  // namespace

void ReadAhead::Begin() {
    Content::folder();  // looks at the environment, which this thread is about to change
    for (std::string room : {"templates", "settings", "machines", "clips"})
        Workers::Run([room] {
            for (const std::string& name : Content::Names(room)) Read(room + "/" + name + ".json");
        }).Forget();
}

bool ReadAhead::Take(const std::string& file, Json& json) {
    const std::lock_guard lock(Shared().mutex);
    // Taking the whole entry out is what makes a second call for the same file return false;
    // `json` is then left as it was.
    auto entry = Shared().files.extract(file);
    if (entry) json = std::move(entry.mapped());
    return !entry.empty();
}
