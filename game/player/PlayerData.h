#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "game/player/Ads.h"
#include "game/player/AnalyticsData.h"
#include "game/player/CarData.h"
#include "game/player/GachasData.h"
#include "game/player/PlayerProgress.h"
#include "game/terms/Subscription.h"

/// Who the player is for the back end.
struct PlayerPassport {
    std::string uuid;         // "" before registration
    std::string secretToken;  // readable on this device only once it is written; never log it
    std::string lockedToken;  // the file's own text for it, while the device's key can't open that
    std::string name;
    std::string idfa;  // the device's advertising identifier
    int age = 0;
    std::string ageRange;  // "" until the player was asked

    static void Describe(auto& passport) {
        passport("uuid", &PlayerPassport::uuid);
        passport("secretToken", &PlayerPassport::secretToken);
        passport("name", &PlayerPassport::name);
        passport("idfa", &PlayerPassport::idfa);
        passport("age", &PlayerPassport::age);
        passport("ageRange", &PlayerPassport::ageRange);
    }
};

struct Profile {
    std::map<Subscription, int64_t> subscriptions;  // their ends in milliseconds of the device's clock, UTC

    static void Describe(auto& profile) { profile("subscriptions", &Profile::subscriptions); }
};

struct Preferences {
    bool _musicIsOn = true;
    bool _soundIsOn = true;
    std::string debugOverrideForLanguage;  // for developers, unless empty

    bool musicIsOn() const { return _musicIsOn; }
    void musicIsOn(bool value) { _musicIsOn = value; }
    bool soundIsOn() const { return _soundIsOn; }
    void soundIsOn(bool value) { _soundIsOn = value; }

    static void Describe(auto& preferences) {
        preferences("_musicIsOn", &Preferences::_musicIsOn);
        preferences("_soundIsOn", &Preferences::_soundIsOn);
        preferences("debugOverrideForLanguage", &Preferences::debugOverrideForLanguage);
    }
};

/// All that is saved of a player.
struct PlayerData {
    PlayerPassport passport;
    Profile profile;
    PlayerProgress progress;
    AnalyticsData analytics;
    Preferences preferences;
    CarsData cars;
    GachasData gachas;
    Ads ads;

    /// Begins anew with the machines that every player starts with.
    void Reset();
    void InitProgress();
    void InitPreferences();
    /// A new profile needs nothing.
    void InitProfile() {}

    static void Describe(auto& data) {
        data("passport", &PlayerData::passport);
        data("profile", &PlayerData::profile);
        data("progress", &PlayerData::progress);
        data("analytics", &PlayerData::analytics);
        data("preferences", &PlayerData::preferences);
        data("cars", &PlayerData::cars);
        data("gachas", &PlayerData::gachas);
        data("ads", &PlayerData::ads);
    }
};
