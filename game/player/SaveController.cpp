#include "game/player/SaveController.h"

#include <nlohmann/json.hpp>

#include "engine/base/Log.h"
#include "engine/files/DataFolder.h"
#include "engine/files/DeviceKey.h"
#include "engine/objects/ValueType.h"
#include "game/configuration/ApplicationSettings.h"
#include "game/player/PlayerData.h"

namespace {

std::string FileName() {
    return "progress" + ApplicationSettings::balancerInfo.shortname + ".dat";
}

/// The token's place in the file, where it stands protected.
Json::json_pointer token("/passport/secretToken");

std::string Written(const PlayerData& data) {
    Json json;
    Writer writer(Writer::Manner::Save);
    TypeOf<PlayerData>().Write(&data, json, writer);
    if (!data.passport.secretToken.empty()) json[token] = DeviceKey::Protect(data.passport.secretToken);
    return json.dump(-1, ' ', false, Json::error_handler_t::replace);
}

}  // namespace

std::string SaveController::GetProgressPath() {
    return DataFolder::path() + "/" + FileName();
}

std::unique_ptr<PlayerData> SaveController::LoadPlayerData() {
    auto text = DataFolder::Read(FileName());
    if (!text && !DataFolder::Exists(FileName())) return nullptr;
    try {
        if (!text) throw std::runtime_error("its file can't be opened");
        Json json = ParseJson(*text);
        auto data = std::make_unique<PlayerData>();
        Reader reader(Reader::Manner::Lenient, FileName());
        TypeOf<PlayerData>().Read(data.get(), json, reader);
        // A player whose token can't be read any more registers anew and keeps everything else.
        data->passport.secretToken = DeviceKey::Reveal(data->passport.secretToken).value_or("");
        return data;
    } catch (const std::exception& problem) {
        Log::Error("the saved progress can't be read: {0}", problem.what());
        DataFolder::SetAside(FileName());
        return nullptr;
    }
}

bool SaveController::SavePlayerData(const PlayerData& data) {
    return DataFolder::Write(FileName(), Written(data));
}

Task<bool> SaveController::SavePlayerDataAsync(const PlayerData& data) {
    return Workers::Run(
        [name = FileName(), bytes = Written(data)] { return DataFolder::Write(name, bytes); });
}
