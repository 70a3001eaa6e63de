/*
 * Gives a record the values of a new player; the machines come from the balance data.
 */
#include "game/player/PlayerData.h"

#include "engine/base/Log.h"
#include "game/configuration/Config.h"

void PlayerData::Reset() {
    *this = PlayerData();
    InitProgress();
    InitPreferences();
}

void PlayerData::InitPreferences() {
    preferences.musicIsOn(true);
    preferences.soundIsOn(true);
}

void PlayerData::InitProgress() {
    progress.botSelected = 0;
    progress.playerNewUnlockedCars.clear();
    const auto* settings = Config::Settings();
    // Without balance data the player has no machine yet; `PlayerProgress::Validate` adds the
    // starting ones once there is some.
    if (!settings) return;
    progress.playerUnlockedCars = settings->startingCars;
    if (settings->presetCarIds.empty())
        Log::Error("the balance data offers no machine: the player starts without one");
    else
        progress.campaignSelectedCar = settings->presetCarIds.front();
}
