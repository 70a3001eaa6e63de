/*
 * Loads assets, settings and templates from the content folder when they are first asked for and
 * keeps them in one Store, so that the next request for a path gives the same object. Find goes to
 * the loader of the type or else to LoadSettings, FindTemplate and FindBase go to TemplateAt, and
 * JSON comes through ReadJson. Loaders and settings classes must be added before something of
 * theirs is asked for. The Store has no lock of its own.
 */
#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <map>
#include <memory>
#include <nlohmann/json.hpp>
#include <set>
#include <typeindex>

#include "engine/base/Log.h"
#include "engine/files/ReadAhead.h"
#include "engine/objects/Asset.h"
#include "engine/objects/TreeReader.h"

namespace {

/// Builds a document and refuses repeated keys, of which the library would silently keep the last.
class StrictDocument {
public:
    explicit StrictDocument(const std::string& file) : m_file(file) {}

    // The library counts an object's start one level above its keys: the outermost object starts
    // at 0 and its keys come at 1, so both use m_keys[0]. In {"a": {"b": 1}, "c": 2} the inner
    // object starts at 1 and "b" goes to m_keys[1], while "c" is still checked against "a". Each
    // start clears its set, so neighbours in a list may have the same keys.
    bool operator()(int depth, Json::parse_event_t event, Json& parsed) {
        auto level = static_cast<size_t>(depth);
        if (event == Json::parse_event_t::object_start) {
            if (m_keys.size() < level + 1) m_keys.resize(level + 1);
            m_keys[level].clear();
        } else if (event == Json::parse_event_t::key) {
            auto key = parsed.get<std::string>();
            if (!m_keys[level - 1].insert(key).second)
                throw ContentError(m_file + ": \"" + key + "\" stands twice in one object");
        }
        return true;
    }

private:
    std::string m_file;
    std::vector<std::set<std::string>> m_keys;
};

struct Store {
    struct SettingsClass {
        const std::type_info* type;
        Asset* (*make)();
        void* (*own)(Asset*);
        Description description;
    };
    std::map<std::type_index, Content::Loader> loaders;
    std::map<std::string, SettingsClass, std::less<>> settings;
    // Owns the assets. The type is part of the key, so a text and another asset may share a path.
    std::map<std::pair<std::type_index, std::string>, std::unique_ptr<Asset>> assets;
    struct Template {
        std::unique_ptr<Object> root;
        // What the template still misses. FindTemplate refuses it then, FindBase gives it out all
        // the same.
        std::optional<std::string> lack;
    };
    // A map leaves its entries where they are, so pointers to them hold while further templates
    // are added.
    std::map<std::string, Template> templates;
};

Store& Shared() {
    static Store* store = new Store;  // assets are read until the very end of the process
    return *store;
}

const std::type_index settingsRoom = typeid(Asset);

Store::Template* TemplateAt(const std::string& path) {
    Store& store = Shared();
    auto found = store.templates.find(path);
    if (found != store.templates.end()) return &found->second;
    std::string file = "templates/" + path + ".json";
    if (!Content::Exists(file)) return nullptr;
    Json json = Content::ReadJson(file);
    // Entered before it is read, so a reference back to it finds this object instead of reading
    // the file for ever. After a failure it is taken out again, or the next request would get it
    // half read.
    Store::Template& own = store.templates[path];
    own.root.reset(TreeReader::NewObject());
    // "ships/Small" is called "Small". Without a slash rfind gives npos, and npos + 1 is 0, so the
    // whole path is the name.
    own.root->name(path.substr(path.rfind('/') + 1));
    try {
        TreeReader(file).ReadTemplate(*own.root, json);
    } catch (...) {
        store.templates.erase(path);
        throw;
    }
    own.lack = TreeReader::Lack(*own.root);
    return &own;
}

}  // namespace

std::string Content::folder() {
    // Workers may still read while the process ends.
    static const std::string* folder = [] {
        // Asked once; later changes of the variable have no effect.
        const char* given = std::getenv("GAME_CONTENT");
        return new std::string(given ? given : CONTENT_FOLDER);
    }();
    return *folder;
}

bool Content::Exists(const std::string& file) {
    std::error_code problem;
    return std::filesystem::is_regular_file(folder() + "/" + file, problem);
}

bool Content::ReadFile(const std::string& file, std::string& bytes) {
    std::ifstream stream(folder() + "/" + file, std::ios::binary | std::ios::ate);
    if (!stream) return false;
    bytes.resize(static_cast<size_t>(stream.tellg()));
    stream.seekg(0);
    stream.read(bytes.data(), static_cast<std::streamsize>(bytes.size()));
    return stream.good() || bytes.empty();
}

Json Content::ReadJson(const std::string& file) {
    if (Json json; ReadAhead::Take(file, json)) return json;
    std::string text;
    if (!ReadFile(file, text)) throw ContentError(file + " is missing");
    try {
        // The last two arguments let errors throw and allow comments in the file.
        return Json::parse(text, StrictDocument(file), true, true);
    } catch (const Json::parse_error& problem) {
        throw ContentError(file + ": " + problem.what());
    }
}

std::vector<std::string> Content::Names(const std::string& room) {
    std::vector<std::string> names;
    std::filesystem::path top = folder() + "/" + room;
    if (!std::filesystem::is_directory(top)) return names;
    for (auto& entry : std::filesystem::recursive_directory_iterator(top)) {
        if (!entry.is_regular_file()) continue;
        std::string name = entry.path().lexically_relative(top).string();
        // Files that differ in their ending alone give the same name twice.
        names.push_back(name.substr(0, name.rfind('.')));
    }
    std::sort(names.begin(), names.end());
    return names;
}

void Content::AddLoader(const std::type_info& type, Loader loader) {
    Shared().loaders[type] = std::move(loader);
}

void Content::AddSettings(const std::type_info& type, Settings settings) {
    Shared().settings[settings.name] = {&type, settings.make, settings.own, std::move(settings.description)};
}

Asset* Content::Find(const std::type_info& type, const std::string& path) {
    Store& store = Shared();
    auto loader = store.loaders.find(type);
    // A type without a loader counts as settings, which share one room; the file says which class
    // is made.
    auto room = loader == store.loaders.end() ? settingsRoom : std::type_index(type);
    auto found = store.assets.find({room, path});
    if (found != store.assets.end()) return found->second.get();
    if (loader == store.loaders.end()) return LoadSettings(path);
    // A missing asset isn't remembered, so it is looked for again next time. A found one is
    // entered after its loader is done, so a loader that asks for its own path would start over
    // without end.
    Asset* asset = loader->second(path);
    if (!asset) return nullptr;
    asset->m_assetName = path;
    store.assets[{room, path}].reset(asset);
    return asset;
}

Asset* Content::LoadSettings(const std::string& path) {
    std::string file = "settings/" + path + ".json";
    if (!Exists(file)) return nullptr;
    Store& store = Shared();
    Json json = ReadJson(file);
    if (!json.is_object() || json.size() != 1)
        throw ContentError(file + ": settings are { \"ClassName\": { … } }");
    auto only = json.begin();
    const std::string& name = only.key();
    const Json& fields = only.value();
    auto type = store.settings.find(name);
    if (type == store.settings.end()) {
        std::vector<std::string> known;
        for (auto& [one, own] : store.settings) known.push_back(one);
        throw ContentError(file + ": there are no settings \"" + name + "\"; is \"" +
                           NearestName(name, known) + "\" meant?");
    }
    Asset* asset = type->second.make();
    asset->m_assetName = path;
    // Known before its fields are read, since they may lead back here.
    store.assets[{settingsRoom, path}].reset(asset);
    try {
        Reader reader(Reader::Manner::Strict, file);
        reader.ReadFields(type->second.own(asset), type->second.description, fields);
        reader.FinishReferences();
        if (auto lack = type->second.description.Lack(type->second.own(asset)))
            reader.Fail(name + *lack + " is needed, but empty");
        // Comes last, when the fields are filled and checked.
        asset->OnAuthored();
    } catch (...) {
        // Deletes the asset too, so that no later request finds it half read.
        store.assets.erase({settingsRoom, path});
        throw;
    }
    return asset;
}

Object* Content::FindTemplate(const std::string& path) {
    auto* found = TemplateAt(path);
    if (found && found->lack) throw ContentError("templates/" + path + ".json: " + *found->lack);
    return found ? found->root.get() : nullptr;
}

Object* Content::FindBase(const std::string& path) {
    auto* found = TemplateAt(path);
    return found ? found->root.get() : nullptr;
}

// Compares addresses, so it knows the root of a template, but neither its children nor copies.
// Anything else gives an empty path.
std::string Content::PathOf(const Object& root) {
    for (auto& [path, own] : Shared().templates)
        if (own.root.get() == &root) return path;
    return "";
}

// Deletes the asset as well: pointers to it end here, and the next Find loads it anew.
void Content::LetGo(Asset* asset) {
    std::erase_if(Shared().assets, [asset](auto& one) { return one.second.get() == asset; });
}

static const LoadedBy<TextAsset> texts([](const std::string& path) -> Asset* {
    // The first ending that can be read wins: with a.json and a.csv it is the .json. The text is
    // kept as it stands, unparsed.
    for (const char* ending : {".json", ".txt", ".csv"}) {
        std::string bytes;
        if (!Content::ReadFile("texts/" + path + ending, bytes)) continue;
        auto* asset = new TextAsset;
        asset->text = std::move(bytes);
        return asset;
    }
    return nullptr;
});
