/*
 * Owns the balance document and answers lookups into its rows. Init makes one component the
 * persistent instance, loads the template assets and starts LoadRoutine, which stores the document
 * through Keep once the loader delivers it. Lookups search the current document by id; those that
 * return a car, an arena or a background then use the row's prefab name to search the template
 * assets. OnConfig later tells the rest of the game to derive its data again.
 */
#include "game/configuration/Config.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/device/Application.h"
#include "engine/device/DeviceFacts.h"
#include "engine/files/DataFolder.h"
#include "engine/objects/EnumNames.h"
#include "engine/objects/Known.h"
#include "engine/scenes/Scenes.h"
#include "game/arena/CustomArenaVariants.h"
#include "game/cars/assembly/CarBodies.h"
#include "game/configuration/ApplicationSettings.h"
#include "game/configuration/ConfigChanged.h"
#include "game/configuration/ConfigValidator.h"
#include "game/configuration/loading/VornConfigServerDataLoader.h"
#include "game/network/ServerEvents.h"
#include "game/player/Player.h"

static const Known<Config> known("Config");

namespace {

const std::string cachedConfig = "GameConfig.json";

/// A row by one of its texts, or none.
template <class R, class B>
const R* RowWith(const std::vector<R>& rows, std::string_view text, std::string B::* field) {
    // The match is exact and the first of several equal rows wins. The result points into the
    // vector, so it lives as long as the document does.
    auto found = std::ranges::find(rows, text, field);
    return found == rows.end() ? nullptr : &*found;
}

const ConfigLoader::ArenaBackgrounds* FindBackground(std::string_view id) {
    // An empty section gives two error lines, this one and the one for the id, which tells a
    // missing table from a wrong id.
    if (Config::ArenaBackgrounds().empty()) Log::Error("no backs");
    const auto* row = RowWith(Config::ArenaBackgrounds(), id, &ConfigLoader::ArenaBackgrounds::uniqId);
    if (!row) Log::Error("can't find arena \"{0}\"", id);
    return row;
}

}  // namespace

// Finding

std::span<const ConfigLoader::CurrencyConversion> Config::currencyConversions() {
    const auto& rows = All(&ConfigData::currencyConversion);
    // Asking an empty span for its first element is undefined, hence the minimum: no rows give an
    // empty span, five rows give one.
    return std::span(rows).first(std::min<size_t>(rows.size(), 1));
}

const ConfigLoader::MachinePresets* Config::GetCarSettings(std::string_view name) const {
    return RowWith(MachinePresets(), name, &ConfigLoader::MachinePresets::uniqId);
}

const ConfigLoader::MachinePresets* Config::GetPresetSettings(std::string_view id) const {
    // "falcon:3" is looked up as "falcon". Without a colon, find gives npos and substr keeps the
    // whole id.
    return RowWith(MachinePresets(), id.substr(0, id.find(':')), &ConfigLoader::MachinePresets::id);
}

const ConfigLoader::Weapons* Config::GetWeaponConfig(std::string_view name) const {
    return RowWith(Weapons(), name, &ConfigLoader::Weapons::uniqId);
}

const ConfigLoader::CompetitiveRooms* Config::GetCompetitiveRoomByIndex(int index) const {
    for (const auto& room : competitiveRooms())
        if (room.roomId == index + 1) return &room;
    return nullptr;
}

const ConfigLoader::MachinesReputationProgression* Config::GetCarReputationProgressData(int points) const {
    const ConfigLoader::MachinesReputationProgression* rank = nullptr;
    for (const auto& row : MachineReputationProgression()) {
        // Relies on rows sorted by rising reputation. With rows at 0, 100 and 250, 120 points pass
        // the first two and stop at the third, which gives the row at 100. Points below the first
        // row give null.
        if (row.reputation > points) break;
        rank = &row;
    }
    return rank;
}

Car* Config::GetCarTemplate(std::string_view presetId) const {
    const auto* preset = GetPresetSettings(presetId);
    // An unknown preset, template assets that aren't loaded and a prefab without a body all end in
    // the same error line.
    Car* car = preset && carBodies ? carBodies->GetBody(preset->prefab) : nullptr;
    if (!car) Log::Error("can't find car {0}", presetId);
    return car;
}

CustomArena* Config::GetArenaById(std::string_view arenaId) const {
    const auto* row = RowWith(Arenas(), arenaId, &ConfigLoader::Arenas::uniqId);
    if (!row) {
        Log::Error("can't find arena \"{0}\"", arenaId);
        return nullptr;
    }
    CustomArena* arena = arenaVariants ? arenaVariants->Named(row->prefab) : nullptr;
    // Here the row exists but its prefab leads to no arena. The message differs from the one above
    // only by the missing quotes around the id.
    if (!arena) Log::Error("can't find arena {0}", arenaId);
    return arena;
}

const ArenaBackgrounds::BackgroundSettings* Config::GetArenaBackgroundById(std::string_view id) const {
    const auto* row = FindBackground(id);
    return row && arenaBackgrounds ? arenaBackgrounds->GetBackgroundSettings(row->prefab) : nullptr;
}

Color Config::GetBackgroundColor(std::string_view id) const {
    const auto* row = FindBackground(id);
    if (!row) return Color();
    std::optional<Color> color = Color::Parse(row->backgroundColor);
    if (!color) Log::Error("can't parse color {0}", row->backgroundColor);
    return color.value_or(Color());
}

std::string Config::LoadResourceFile(const std::string& path) {
    Ref<TextAsset> text = Load<TextAsset>(path);
    // A missing asset gives an empty text, which ReadConfig in turn reports as an empty config.
    return text ? text->text : "";
}

// Loading

void Config::Init() {
    Log::In("configs").Info("Config Init!");
    // A second component removes its own object and leaves the first one, with its document,
    // untouched.
    if (_instance && _instance != this) return Destroy(&object());
    _instance = this;
    Scenes::MakePersistent(object());
    // Must be set before UpdateConfig, as LoadRoutine calls through it at once.
    if (!m_dataLoader) m_dataLoader = &Loader();
    LoadNonConfigSettings();
    UpdateConfig();
}

ConfigLoader::VornConfigServerDataLoader& Config::Loader() {
    return *Load<ConfigLoader::VornConfigServerDataLoader>("GameConfig/VornServerDataLoader");
}

void Config::OnEnable() {
    Listen(this, &Config::OnConfig);
}

void Config::LoadNonConfigSettings() {
    carBodies = Load<CarBodies>("Car Bodies");
    arenaVariants = Load<CustomArenaVariants>("Custom Arena Variants");
    arenaBackgrounds = Load<::ArenaBackgrounds>("Arena Backgrounds");
}

Routine Config::LoadRoutine() {
    // The routine may pause here, so callers go on without the new document. If the load fails
    // after an earlier success, the old document stays in use; the game stops only when there has
    // never been one.
    Document document = co_await m_dataLoader->LoadAsync();
    if (document)
        Keep(document);
    else if (!loaded)
        Application::Abort(
            Format("{0}/texts/Configs/GameConfig.json is damaged. Please install the game again.",
                   Content::folder()));
    loaded = true;
}

void Config::Keep(Document document) {
    // Leagues, offers and boxes hold on to rows across a reload, which only developers ask for.
    static std::vector<Document> all;
    // This reference is never released, so row pointers handed out earlier stay valid. The price
    // is that each reload adds a whole document to memory.
    all.push_back(document);
    m_configData = document;
}

Config::Document Config::ReadConfig(std::string_view json, bool suppressExceptions) {
    if (json.empty()) {
        Log::In("configs").Error("Config is empty");
        return nullptr;
    }
    Log::In("configs").Info("config json: {0}", json.substr(0, 100));
    try {
        Document document = ConfigData::Parse(json);
        // A text that parses but has no settings row is turned down, without an exception or a log
        // line.
        return document->Settings() ? document : nullptr;
    } catch (const std::exception& problem) {
        // The bare throw passes on the original exception with its type.
        if (!suppressExceptions) throw;
        Log::In("configs").Error("Update config exception {0}", problem.what());
        return nullptr;
    }
}

bool Config::UpdateConfig() {
    ReadConfig();
    // Loading has only begun, so an empty document is passed and the result is false.
    return UpdateConfig(Document());
}

bool Config::UpdateConfig(Document document) {
    Log::In("configs").Info("Update Config! {0}", document != nullptr);
    if (!document) return false;
    Keep(document);
    const ConfigLoader::Version* version = document->Version();
    // A missing row or an unknown version name leaves the previous version in force.
    if (auto named = EnumNamed<Versions>(version ? version->version : ""))
        ApplicationSettings::version = *named;
    // Runs after Keep and returns nothing, so what it finds doesn't keep the document from being
    // applied.
    if (DeviceFacts::Own().isDebugBuild) ConfigValidator::Validate(*document);
    return true;
}

void Config::LoadDefaultValues() {
    Log::In("configs").Error("this code shouldn't be called");
    Log::In("configs").Info("Load default values ");
    if (DataFolder::Exists(cachedConfig)) {
        Log::In("configs").Info("Cached config exists");
        const std::string builtIn = LoadResourceFile("Configs/GameConfig");
        // Exceptions are suppressed for both texts, so a damaged file counts as no document and
        // can be replaced below.
        Document cached = ReadConfig(GetCachedConfig(), true);
        Document own = ReadConfig(builtIn, true);
        // The cached document gives way when it can't be read or is older than the built-in one.
        // With equal versions it stays.
        if (!cached || (own && ConfigLoader::Version::IsLess(cached->Version(), own->Version())))
            CacheConfig(builtIn);
    }
    UpdateConfig();
    LoadNonConfigSettings();
}

std::string Config::CachedConfigPath() {
    return DataFolder::path() + "/" + cachedConfig;
}

std::string Config::GetCachedConfig() {
    return DataFolder::Read(cachedConfig).value_or("");
}

void Config::CacheConfig(std::string_view json) {
    DataFolder::Write(cachedConfig, json);
}

void Config::ClearCachedConfig() {
    DataFolder::Delete(cachedConfig);
}

void Config::OnConfig(const Server::OnConfig&) {
    Log::In("network").Info("OnConfig");
    if (DeviceFacts::Own().isDebugBuild && Data()) ConfigValidator::Validate(*Data());
    // The player is validated before the event is raised, so listeners to ConfigChanged run after
    // that.
    if (Player::Instance()) Player::Instance()->Validate();
    EventManager::Raise(ConfigChanged());
}
