/*
 * Gives each lesson a fixed number, with None at 0 for no lesson; the five PowershotTutorial
 * entries fill 6 to 10 without a gap.
 */
#pragma once

/// The lessons that a player may be shown.
enum class TutorialStage {
    None = 0,
    BasicMovementTutorial = 1,
    WeaponChargeTutorial = 2,
    StompTutorial = 3,
    DashTutorial = 4,
    ShieldTutorial = 5,
    PowershotTutorialNeon = 6,
    PowershotTutorialGunslinger = 7,
    PowershotTutorialBeat = 8,
    PowershotTutorialFirecracker = 9,
    PowershotTutorialShrapnel = 10,
    UpgradeTutorial = 11,
    TotalRank = 12,
    LowRank = 13,
    Keys = 14,
    AirMovement = 15,
    Leagues = 16,
    Evolution = 17,
};
