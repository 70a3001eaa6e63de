#include "game/configuration/loading/GameConfigurationTracker.h"

#include <nlohmann/json.hpp>

#include "engine/files/PreferenceStore.h"

namespace VModules::GameConfiguration {

static const KnownAsset<GameConfigurationTracker> known("GameConfigurationTracker");

void GameConfigurationUserData::Populate(ValueMap& properties) const {
    properties["config"] = config;
    properties["game_configuration_module_version"] = "1.6.6";
}

void GameConfigurationUserData::Save() const {
    Json json;
    Writer writer(Writer::Manner::Save);
    TypeOf<GameConfigurationUserData>().Write(this, json, writer);
    PreferenceStore::SetText(playerPrefsKey, json.dump());
}

const GameConfigurationUserData& GameConfigurationTracker::userData() {
    if (m_isRead) return m_userData;
    m_isRead = true;
    Json json = ParseJson(PreferenceStore::GetText(m_userData.playerPrefsKey));
    if (json.is_object() && json["config"].is_string() && !json["config"].empty())
        m_userData.config = json["config"];
    return m_userData;
}

void GameConfigurationTracker::SetCurrentConfig(const std::string& name) {
    m_isRead = true;
    m_userData.config = name;
    m_userData.Save();
}

}  // namespace VModules::GameConfiguration
