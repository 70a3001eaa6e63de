/*
 * Gives static access to the tuning through one component, which registers itself in OnCreate.
 */
#pragma once

#include "engine/objects/Component.h"
#include "game/configuration/GameSettings.h"

/// Hands out the local tuning for the whole run.
class GameSettingsManager : public Component {
public:
    static GameSettingsManager* Instance() { return _instance; }
    // This and the next accessor dereference the instance, so OnCreate must have run before;
    // Instance() can be tested for null instead.
    static DebugMenuSetting& Settings() { return *_instance->m_settings; }
    static GameSettings& GloabalSettings() { return *_instance->m_gloablSettings; }

    void OnCreate() override;

private:
    static Ref<GameSettingsManager> _instance;
    Ref<GameSettings> m_gloablSettings;
    // Points into the list of m_gloablSettings and doesn't own it.
    DebugMenuSetting* m_settings = nullptr;
};
