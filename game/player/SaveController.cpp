#include "game/player/SaveController.h"

#include <nlohmann/json.hpp>

#include "engine/base/Log.h"
#include "engine/files/DataFolder.h"
#include "engine/files/DeviceKey.h"
#include "engine/objects/ValueType.h"
#include "game/configuration/ApplicationSettings.h"
#include "game/configuration/Config.h"
#include "game/player/PlayerData.h"

namespace {

constexpr const char* s_progressFileName = "progress";

std::string FileName() {
    return s_progressFileName + ApplicationSettings::balancerInfo.shortname + ".dat";
}

/// The token's place in the file, where it stands protected.
Json::json_pointer token("/passport/secretToken");

Json JsonOf(const PlayerData& data) {
    Json json;
    Writer writer(Writer::Manner::Save);
    TypeOf<PlayerData>().Write(&data, json, writer);
    return json;
}

std::string Written(const PlayerData& data) {
    Json json = JsonOf(data);
    const PlayerPassport& passport = data.passport;
    json[token] =
        passport.secretToken.empty() ? passport.lockedToken : DeviceKey::Protect(passport.secretToken);
    return json.dump(-1, ' ', false, Json::error_handler_t::replace);
}

/// Tells what is wrong with each value that was passed over: "progress.dat: cars.m_cars[2].m_level: …".
std::vector<std::string> Read(const Json& json, PlayerData& data) {
    Reader reader(Reader::Manner::Forgiving, FileName());
    TypeOf<PlayerData>().Read(&data, json, reader);
    return reader.forgiven();
}

Json::json_pointer PlaceOf(std::string_view problem) {
    problem.remove_prefix(problem.find(": ") + 2);
    Json::json_pointer place;
    for (problem = problem.substr(0, problem.find(": ")); !problem.empty();) {
        size_t end = std::min(problem.find_first_of(".[]"), problem.size());
        if (end > 0) place.push_back(std::string(problem.substr(0, end)));
        problem.remove_prefix(std::min(end + 1, problem.size()));
    }
    return place;
}

/// A new player's file. It differs from an empty record, which looks like that of an old version.
Json NewSave() {
    PlayerData data;
    data.Reset();
    data.progress.migrated17 = true;
    data.progress.level.m_oldExperienceMigrated = true;
    if (const auto* settings = Config::Settings())
        data.progress.currencies = {{Currency::Gems, settings->initialGems},
                                    {Currency::Gold, settings->initialGold}};
    return JsonOf(data);
}

/// Gives each value of the wrong kind that of a new save, or takes it out where a new save has none.
std::vector<std::string> Mend(Json& json) {
    const Json fresh = NewSave();
    // Lists and texts may be null; numbers and switches may not.
    const Json leaves = fresh.flatten();
    for (auto& [path, value] : leaves.items()) {
        Json::json_pointer place(path);
        if ((value.is_number() || value.is_boolean()) && json.contains(place) && json[place].is_null())
            json[place] = "null";
    }
    PlayerData trial;
    std::vector<std::string> problems = Read(json, trial);
    // From the end, so that the places in a list stay true.
    for (auto problem = problems.rbegin(); problem != problems.rend(); ++problem) {
        Json::json_pointer place = PlaceOf(*problem);
        if (place.empty() || !json.contains(place)) continue;
        Json& holder = json[place.parent_pointer()];
        if (holder.is_array())
            holder.erase(std::stoul(place.back()));
        else if (fresh.contains(place))
            json[place] = fresh[place];
        else
            holder.erase(place.back());
    }
    return problems;
}

/// A player whose token can't be read registers anew and keeps everything else.
void RevealToken(PlayerPassport& passport) {
    if (passport.secretToken.empty()) return;
    std::string locked = std::exchange(passport.secretToken, {});
    if (auto revealed = DeviceKey::Reveal(locked)) {
        passport.secretToken = *revealed;
        return;
    }
    Log::Warning("this device's key doesn't open the saved token; it is kept until there is a new one");
    passport.lockedToken = locked;
}

}  // namespace

std::string SaveController::GetProgressPath() {
    return DataFolder::path() + "/" + FileName();
}

std::unique_ptr<PlayerData> SaveController::LoadPlayerData() {
    auto text = DataFolder::Read(FileName());
    if (!text) return nullptr;
    Json json = ParseJson(*text);
    if (!json.is_object()) {
        DataFolder::SetAside(FileName());
        return nullptr;
    }
    std::vector<std::string> problems = Mend(json);
    for (auto& problem : problems) Log::Error("{0}; it is taken as in a new save", problem);
    auto data = std::make_unique<PlayerData>();
    Read(json, *data);
    RevealToken(data->passport);
    if (!problems.empty() && DataFolder::SetCopyAside(FileName(), *text)) SavePlayerData(*data);
    return data;
}

bool SaveController::SavePlayerData(const PlayerData& data) {
    return DataFolder::Write(FileName(), Written(data));
}

Task<bool> SaveController::SavePlayerDataAsync(const PlayerData& data) {
    return Workers::Run(
        [name = FileName(), bytes = Written(data)] { return DataFolder::Write(name, bytes); });
}
