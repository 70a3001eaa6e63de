/*
 * Puts the name of the played variant into the tracker's user data, saves them, and gives
 * analytics that name beside a fixed module version.
 */
#include "game/configuration/loading/GameConfigurationTracker.h"

namespace VModules::GameConfiguration {

static const KnownAsset<GameConfigurationTracker> known("GameConfigurationTracker");

void GameConfigurationUserData::Populate(ValueMap& properties) const {
    properties["config"] = config;
    properties["game_configuration_module_version"] = "1.6.6";
}

const ValueType& GameConfigurationUserData::ownType() const {
    return TypeOf<GameConfigurationUserData>();
}

void GameConfigurationTracker::SetCurrentConfig(const std::string& name) {
    // Set before Save, so that the saved data carry the new name.
    GetUserData().config = name;
    GetUserData().Save();
}

}  // namespace VModules::GameConfiguration
