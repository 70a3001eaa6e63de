#pragma once

#include "engine/objects/Component.h"
#include "game/core/player/PlayerData.h"

/// Owns the player's saved data for the whole run. Change what you need and call `Save`.
class Player : public Component {
public:
    PlayerData playerData;

    static Player* Instance() { return _instance; }

    // Valid from the moment in which start-up has made the player
    static PlayerPassport& passport() { return _instance->playerData.passport; }
    static Profile& profile() { return _instance->playerData.profile; }
    static PlayerProgress& progress() { return _instance->playerData.progress; }
    static AnalyticsData& analytics() { return _instance->playerData.analytics; }
    static Preferences& preferences() { return _instance->playerData.preferences; }
    static CarsData& cars() { return _instance->playerData.cars; }
    static GachasData& gachas() { return _instance->playerData.gachas; }
    static Ads& ads() { return _instance->playerData.ads; }

    /// Writes the file now, or once at the end of the frame, however often it is asked for.
    static void Save(bool forced = false);
    /// Begins anew, except in a game for everybody.
    static void ResetProfile();

    /// Reads the file, or begins anew without one.
    void Load();
    /// Completes the data by the balance data.
    void Validate();
    void SaveImmediately();
    /// Writes what waits for the end of the frame.
    void SavePending();

    void OnCreate() override;
    void OnDestroy() override;

private:
    bool m_hasChanges = false;

    static Ref<Player> _instance;
};
