#pragma once

#include <string>

#include "engine/base/Value.h"
#include "engine/objects/Asset.h"

namespace VModules::GameConfiguration {

/// What analytics tell of the balance document.
struct GameConfigurationUserData {
    std::string playerPrefsKey = "GameConfigurationModule_Analytics_UserData";
    std::string config = "UNDEFINED";  // the document's variant

    bool IsValid() const { return !config.empty(); }
    void Populate(ValueMap& properties) const;
    void Save() const;

    static void Describe(auto& data) {
        data("playerPrefsKey", &GameConfigurationUserData::playerPrefsKey);
        data("config", &GameConfigurationUserData::config);
    }
};

/// Remembers on the device which variant of the balance document is played.
class GameConfigurationTracker : public Asset {
public:
    /// Kept from the last run until a document is loaded.
    const GameConfigurationUserData& userData();
    void SetCurrentConfig(const std::string& name);

    static void Describe(auto&) {}

private:
    GameConfigurationUserData m_userData;
    bool m_isRead = false;
};

}  // namespace VModules::GameConfiguration
