/*
 * Holds typed values by key in memory and saves them as one JSON object in the data folder. Reads
 * and changes go through `Own()`, which loads the file whenever the data folder's path differs
 * from the one last read. Setters only alter the map and mark it as changed; `Flush`, `FlushAside`
 * and the pause and quit callbacks bring it to the disk. The map has no lock of its own: only the
 * finished JSON travels to a worker, so everything else belongs on one thread.
 */
#include "engine/files/PreferenceStore.h"

#include <atomic>
#include <climits>
#include <map>
#include <mutex>
#include <nlohmann/json.hpp>
#include <variant>

#include "engine/base/Utf8.h"
#include "engine/device/Application.h"
#include "engine/files/DataFolder.h"
#include "engine/objects/Json.h"
#include "engine/time/Task.h"

namespace {

const std::string file = "preferences.json";

/// Whole numbers, numbers with a point and texts, as JSON tells them apart too.
using Preference = std::variant<int, float, std::string>;

struct Store {
    std::map<std::string, Preference> values;
    std::string folder;  // whose preferences these are
    bool isChanged = false;
    std::mutex writing;
    std::atomic<int> latest = 0;  // so that an earlier state never comes last

    void Read();
    std::function<bool()> Writing();
    void Write();
};

void Store::Read() {
    values.clear();
    folder = DataFolder::path();
    isChanged = false;
    auto text = DataFolder::Read(file);
    if (!text) return;
    Json json = ParseJson(*text);
    // Text that isn't an object, such as a list, is set aside, and the store goes on empty.
    if (!json.is_object()) return DataFolder::SetAside(file);
    for (auto& [key, value] : json.items()) {
        // Whole numbers are asked for first, since `is_number` is true for them too and 3 would
        // become a float that `GetInt` can't see. Other kinds, such as true or null, are skipped
        // and so are gone after the next write.
        if (value.is_number_integer())
            values[key] = value.get<int>();
        else if (value.is_number())
            values[key] = value.get<float>();
        else if (value.is_string())
            values[key] = value.get<std::string>();
    }
}

/// What writes the present values, on any thread.
std::function<bool()> Store::Writing() {
    Json json = Json::object();
    for (auto& [key, value] : values) std::visit([&json, &key = key](auto& own) { json[key] = own; }, value);
    // The number is drawn when the state is copied, not when it is written. If states 1 and 2 wait
    // and 2 is written first, 1 finds `latest` at 2 and returns false without touching the file.
    return [this, number = ++latest, json = std::move(json)] {
        const std::lock_guard lock(writing);
        return number == latest && DataFolder::Write(file, json.dump(1));
    };
}

void Store::Write() {
    // A write that fails or is overtaken leaves the mark in place, so the next flush or pause
    // tries again.
    if (isChanged) isChanged = !Writing()();
}

Store& Own() {
    // It is never freed, so that writes still waiting on a worker keep a valid `this`.
    static Store* store = [] {
        auto* made = new Store;
        // After everybody who may still set something.
        Application::paused.Add(INT_MAX, made, &Store::Write);
        Application::quitting.Add(INT_MAX, made, &Store::Write);
        return made;
    }();
    if (store->folder != DataFolder::path()) store->Read();
    return *store;
}

template <class V>
V Get(const std::string& key, V otherwise) {
    auto found = Own().values.find(key);
    if (found == Own().values.end()) return otherwise;
    // Nothing is converted: 3 set by `SetInt` gives `otherwise` in `GetFloat`.
    const V* value = std::get_if<V>(&found->second);
    return value ? *value : otherwise;
}

void Set(const std::string& key, Preference value) {
    // `dump` throws on text that isn't valid UTF-8, so keys are repaired before they get there, as
    // `SetText` does with values.
    Own().values[Utf8::Repaired(key)] = std::move(value);
    Own().isChanged = true;
}

}  // namespace

int PreferenceStore::GetInt(const std::string& key, int otherwise) {
    return Get(key, otherwise);
}
float PreferenceStore::GetFloat(const std::string& key, float otherwise) {
    return Get(key, otherwise);
}
std::string PreferenceStore::GetText(const std::string& key, const std::string& otherwise) {
    return Get(key, otherwise);
}

void PreferenceStore::SetInt(const std::string& key, int value) {
    Set(key, value);
}
void PreferenceStore::SetFloat(const std::string& key, float value) {
    Set(key, value);
}
void PreferenceStore::SetText(const std::string& key, const std::string& value) {
    Set(key, Utf8::Repaired(value));
}

bool PreferenceStore::Has(const std::string& key) {
    return Own().values.contains(key);
}
void PreferenceStore::Delete(const std::string& key) {
    if (Own().values.erase(key)) Own().isChanged = true;
}
void PreferenceStore::DeleteAll() {
    Own().values.clear();
    Own().isChanged = true;
}
void PreferenceStore::Flush() {
    Own().Write();
}
void PreferenceStore::FlushAside() {
    // They still count as changed: the game may end before the worker gets to them.
    if (Own().isChanged) Workers::Run([write = Own().Writing()] { write(); }).Forget();
}
