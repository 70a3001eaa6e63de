#pragma once

#include "game/core/Service.h"
#include "game/player/PlayerData.h"

/// Owns the player's saved data for the whole run. Change what you need and call `Save`.
class Player : public Service<Player> {
public:
    PlayerData playerData;

    // Valid from the moment in which start-up has made the player
    static PlayerPassport& passport() { return Instance()->playerData.passport; }
    static Profile& profile() { return Instance()->playerData.profile; }
    static PlayerProgress& progress() { return Instance()->playerData.progress; }
    static AnalyticsData& analytics() { return Instance()->playerData.analytics; }
    static Preferences& preferences() { return Instance()->playerData.preferences; }
    static CarsData& cars() { return Instance()->playerData.cars; }
    static GachasData& gachas() { return Instance()->playerData.gachas; }
    static Ads& ads() { return Instance()->playerData.ads; }

    /// Writes the file now, or once at the end of the frame, however often it is asked for.
    static void Save(bool forced = false);
    /// Begins anew, except in a game for everybody.
    static void ResetProfile();

    /// Reads the file, or begins anew without one.
    void Load();
    /// Completes the data by the balance data.
    void Validate();
    void SaveImmediately();
    /// At the end of each frame. A worker waits for the disk.
    void SaveChanges();
    /// Leaves nothing unwritten.
    void Finish();

    void OnDestroy() override;

protected:
    void OnStart() override;

private:
    void AwaitWriting();

    bool m_hasChanges = false;
    Task<bool> m_writing;  // an earlier state; whether it reached the disk
};
