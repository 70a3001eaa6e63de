/*
 * Defines the tuning sets for driving and arena, and the asset that lists them together with
 * switches for each player. GameSettingsManager loads the asset and hands out the first set by
 * reference, so a change made through it lands in the list held here. Both types present their
 * fields to a visitor through Describe, as pairs of a name and a member pointer.
 */
#pragma once

#include <vector>

#include "engine/objects/Asset.h"
#include "game/terms/AimControlType.h"
#include "game/terms/WheelControlType.h"

/// Values of driving and arena that belong together.
struct DebugMenuSetting {
    // The defaults hold for a set that nothing has filled in: numbers are 0, switches are off, the
    // wheel control is Auto and the aim control is None.
    float _carMass = 0;
    WheelControlType _wheelControlType = WheelControlType::Auto;
    bool _pitchActive = false;
    float _pitchForce = 0;
    float _pitchSpeed = 0;
    bool _turnActive = false;
    float _centerOfMass = 0;
    AimControlType _aimControlType = AimControlType::None;
    float _wallTime = 0;   // seconds until the death walls move
    float _ArenaSize = 0;  // world units
    bool _turnWallActive = false;

    void SetAimControlType(AimControlType type) { _aimControlType = type; }

    // The visitor learns of a field only through its line here, so a new field needs one as well.
    static void Describe(auto& setting) {
        setting("_carMass", &DebugMenuSetting::_carMass);
        setting("_wheelControlType", &DebugMenuSetting::_wheelControlType);
        setting("_pitchActive", &DebugMenuSetting::_pitchActive);
        setting("_pitchForce", &DebugMenuSetting::_pitchForce);
        setting("_pitchSpeed", &DebugMenuSetting::_pitchSpeed);
        setting("_turnActive", &DebugMenuSetting::_turnActive);
        setting("_centerOfMass", &DebugMenuSetting::_centerOfMass);
        setting("_aimControlType", &DebugMenuSetting::_aimControlType);
        setting("_wallTime", &DebugMenuSetting::_wallTime);
        setting("_ArenaSize", &DebugMenuSetting::_ArenaSize);
        setting("_turnWallActive", &DebugMenuSetting::_turnWallActive);
    }
};

/// The settings "Game Settings": tuning that doesn't come with the balance document.
class GameSettings : public Asset {
public:
    // Whether a side's car rights itself
    bool _player1Turnover = false;
    bool _player2Turnover = false;

    bool _player1Autoturn = false;
    bool _player2Autoturn = false;
    // GameSettingsManager keeps a pointer to the first element. Adding or removing entries after
    // it has started can move the elements and leave that pointer dangling.
    std::vector<DebugMenuSetting> _settingsList;  // the first one counts

    static void Describe(auto& settings) {
        settings("_player1Turnover", &GameSettings::_player1Turnover);
        settings("_player2Turnover", &GameSettings::_player2Turnover);
        settings("_player1Autoturn", &GameSettings::_player1Autoturn);
        settings("_player2Autoturn", &GameSettings::_player2Autoturn);
        settings("_settingsList", &GameSettings::_settingsList);
    }
};
