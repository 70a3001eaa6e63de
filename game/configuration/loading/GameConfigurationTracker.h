#pragma once

#include <string>

#include "game/core/tracking/AScriptableTracker.h"

namespace VModules::GameConfiguration {

/// What analytics tell of the balance document.
class GameConfigurationUserData : public AUserData {
public:
    std::string config = "UNDEFINED";  // the document's variant

    bool IsValid() const override { return !config.empty(); }
    void Populate(ValueMap& properties) const override;

    static void Describe(auto& data) {
        AUserData::Describe(data);
        data("config", &GameConfigurationUserData::config);
    }

protected:
    const ValueType& ownType() const override;
};

/// Remembers on the device which variant of the balance document is played.
class GameConfigurationTracker : public AScriptableTracker<GameConfigurationUserData> {
public:
    std::string playerPrefsKey() const override { return "GameConfigurationModule_Analytics_UserData"; }
    void SetCurrentConfig(const std::string& name);
};

}  // namespace VModules::GameConfiguration
