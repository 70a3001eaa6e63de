/*
 * Keeps the first manager alive across scenes and points it at the first set of the loaded
 * settings.
 */
#include "game/configuration/GameSettingsManager.h"

#include "engine/objects/Known.h"
#include "engine/scenes/Scenes.h"

static const Known<GameSettingsManager> known("GameSettingsManager");
static const KnownAsset<GameSettings> knownSettings("GameSettings");

Ref<GameSettingsManager> GameSettingsManager::_instance;

void GameSettingsManager::OnCreate() {
    // A later manager destroys its own object before loading anything, so the first one's settings
    // stay in use.
    if (_instance && _instance != this) return Destroy(&object());
    _instance = this;
    Scenes::MakePersistent(object());
    m_gloablSettings = Load<GameSettings>("Game Settings");
    // at() throws std::out_of_range when the list is empty.
    m_settings = &m_gloablSettings->_settingsList.at(0);
}
