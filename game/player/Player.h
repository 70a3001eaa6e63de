#pragma once

#include "game/core/Service.h"
#include "game/player/PlayerData.h"

/// Owns the player's saved data for the whole run. Change what you need and call `Save`.
class Player : public Service<Player> {
public:
    PlayerData playerData;
    /// Saving fails, and nobody has told the one who plays.
    bool isFailureUntold = false;

    // Valid from the moment in which start-up has made the player
    static PlayerPassport& passport() { return Instance()->playerData.passport; }
    static Profile& profile() { return Instance()->playerData.profile; }
    static PlayerProgress& progress() { return Instance()->playerData.progress; }
    static AnalyticsData& analytics() { return Instance()->playerData.analytics; }
    static Preferences& preferences() { return Instance()->playerData.preferences; }
    static CarsData& cars() { return Instance()->playerData.cars; }
    static GachasData& gachas() { return Instance()->playerData.gachas; }
    static Ads& ads() { return Instance()->playerData.ads; }

    /// Writes the file once at the end of the frame, however often it is asked for; when forced, now. True
    /// when it has been written within the call. What can't be written is tried again until it can.
    static bool Save(bool forced = false);
    /// Begins anew, except in a game for everybody.
    static void ResetProfile();

    /// Reads the file, or begins anew without one.
    void Load();
    /// Completes the data by the balance data.
    void Validate();
    bool SaveImmediately();
    /// At the end of each frame. A worker waits for the disk.
    void SaveChanges();
    /// Leaves nothing unwritten.
    void Finish();

    void OnDestroy() override;

protected:
    void OnStart() override;

private:
    void AwaitWriting();
    void Wrote(bool isWritten);

    bool m_hasChanges = false;
    double m_nextTry = 0;  // in real time, after a write that failed
    Task<bool> m_writing;  // an earlier state; whether it reached the disk
};
