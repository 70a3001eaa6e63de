#pragma once

#include <string>
#include <vector>

#include "game/configuration/document/ABaseConfigClass.h"

namespace VModules::GameConfiguration::ConfigLoader {

/// A machine that the game knows.
struct MachinePresets : ConfigRow<MachinePresets> {
    std::string uniqId;  // the same text as the id; saves, rewards and shards name the machine by it
    std::string analyticsId;
    std::string prefab;                    // body template in "Car Bodies"
    std::string name;                      // text key
    std::string rarity;                    // "Common", "Rare", "Epic" or "Legendary"
    std::string carClass;                  // "Fighter", "Sharpshooter" or "Heavy"
    std::vector<float> healthProgression;  // by health level, the first is level 1
    int jump = 0;                          // jump force
    int turnoverAngle = 0;                 // degrees of tilt below which the machine counts as righted
    int turnoverForce = 0;                 // torque that rights it
    int speed = 0;                         // top speed of the wheels' motors, degrees a second
    float power = 0;                       // motor torque
    std::string mainWeapon;                // "" or "none" for none
    std::string secondaryWeapon;           // the gadget
    int secondaryWeaponSlot = 0;           // 1 to 3
    std::string ultimate;
    int initialLevelIncrease = 0;

    static void Describe(auto& row) {
        ABaseConfigClass::Describe(row);
        row("uniqId", &MachinePresets::uniqId);
        row("analyticsId", &MachinePresets::analyticsId);
        row("prefab", &MachinePresets::prefab);
        row("name", &MachinePresets::name);
        row("rarity", &MachinePresets::rarity);
        row("carClass", &MachinePresets::carClass);
        row("healthProgression", &MachinePresets::healthProgression);
        row("jump", &MachinePresets::jump);
        row("turnoverAngle", &MachinePresets::turnoverAngle);
        row("turnoverForce", &MachinePresets::turnoverForce);
        row("speed", &MachinePresets::speed);
        row("power", &MachinePresets::power);
        row("mainWeapon", &MachinePresets::mainWeapon);
        row("secondaryWeapon", &MachinePresets::secondaryWeapon);
        row("secondaryWeaponSlot", &MachinePresets::secondaryWeaponSlot);
        row("ultimate", &MachinePresets::ultimate);
        row("initialLevelIncrease", &MachinePresets::initialLevelIncrease);
    }
};

/// A weapon, gadget or ultimate. Its lists go by weapon level, the first is level 1.
struct Weapons : ConfigRow<Weapons> {
    std::string uniqId;                    // the same text as the id; machines name their weapons by it
    std::string prefab;                    // template in "Car Weapons"
    std::string name;                      // text key
    int type = 0;                          // 0 disabled, 1 weapon, 2 gadget
    std::vector<float> damageProgression;  // of one projectile
    std::vector<float> durabilityProgression;
    std::vector<float> durationProgression;
    std::vector<float> healProgression;
    float reloadTime = 0;   // seconds
    bool autoAim = false;   // aims at its target by itself
    float hitDistance = 0;  // the farthest at which it is of use
    int unlockLevel = 0;    // machine level, from 1, at which the garage offers it

    static void Describe(auto& row) {
        ABaseConfigClass::Describe(row);
        row("uniqId", &Weapons::uniqId);
        row("prefab", &Weapons::prefab);
        row("name", &Weapons::name);
        row("type", &Weapons::type);
        row("damageProgression", &Weapons::damageProgression);
        row("durabilityProgression", &Weapons::durabilityProgression);
        row("durationProgression", &Weapons::durationProgression);
        row("healProgression", &Weapons::healProgression);
        row("reloadTime", &Weapons::reloadTime);
        row("autoAim", &Weapons::autoAim);
        row("hitDistance", &Weapons::hitDistance);
        row("unlockLevel", &Weapons::unlockLevel);
    }
};

/// Damage of stomp and dash by machine level, the first is level 0.
struct SpecialMovements : ConfigRow<SpecialMovements> {
    std::vector<float> stompDamageProgression;
    std::vector<float> dashDamageProgression;

    static void Describe(auto& row) {
        ABaseConfigClass::Describe(row);
        row("stompDamageProgression", &SpecialMovements::stompDamageProgression);
        row("dashDamageProgression", &SpecialMovements::dashDamageProgression);
    }
};

/// An arena to fight in.
struct Arenas : ConfigRow<Arenas> {
    std::string uniqId;  // the same text as the id
    std::string prefab;  // template in "Custom Arena Variants"

    static void Describe(auto& row) {
        ABaseConfigClass::Describe(row);
        row("uniqId", &Arenas::uniqId);
        row("prefab", &Arenas::prefab);
    }
};

/// What is seen behind an arena.
struct ArenaBackgrounds : ConfigRow<ArenaBackgrounds> {
    std::string uniqId;           // the same text as the id
    std::string prefab;           // template in "Arena Backgrounds"
    std::string backgroundColor;  // "#rrggbb" or a colour name

    static void Describe(auto& row) {
        ABaseConfigClass::Describe(row);
        row("uniqId", &ArenaBackgrounds::uniqId);
        row("prefab", &ArenaBackgrounds::prefab);
        row("backgroundColor", &ArenaBackgrounds::backgroundColor);
    }
};

/// How bots play. Values in threes go from the first towards the second with a bot's level: first × third to
/// the power of the level, held at the second.
struct AI : ConfigRow<AI> {
    float minWallDistance = 0;
    float distanceFromDeathWallMin = 0;
    float distanceFromDeathWallMax = 0;
    float distanceFromDeathWallMult = 0;
    float grenadeEscapeRadius = 0;
    int maxGrenadesInAttention = 0;
    float grenadeEstimationMin = 0;
    float grenadeEstimationMax = 0;
    float grenadeEstimationMult = 0;
    float grenadeSpread = 0;
    float projectileDangerRadius = 0;
    float projectileEscapeRadius = 0;
    float noticeTimeMin = 0;
    float noticeTimeMax = 0;
    float noticeTimeCoefficient = 0;
    float noticeTimeSpread = 0;
    float opponentPositionPrediction = 0;  // seconds of looking ahead
    float selfPositionPrediction = 0;
    float aimlessMovementMaxSpeed = 0;
    float shootDelayOnMatchStart = 0;
    float shootDelayStart = 0;
    float shootDelayEnd = 0;
    float shootDelayMult = 0;
    float chargeWeaponErrorStart = 0;
    float chargeWeaponErrorEnd = 0;
    float chargeWeaponErrorMult = 0;
    float jumpToShootChanceMin = 0;
    float jumpToShootChanceMax = 0;
    float jumpToShootChanceMult = 0;
    float ultimateUseChanceMin = 0;
    float ultimateUseChanceMax = 0;
    float ultimateUseChanceMult = 0;
    float shieldActivationErrorStart = 0;
    float shieldActivationErrorEnd = 0;
    float shieldActivationErrorMult = 0;
    float chanceToHealMinDamageMin = 0;
    float chanceToHealMinDamageMax = 0;
    float chanceToHealMinDamageMult = 0;
    float estimationCommonSpread = 0;
    bool ignoreLava = false;
    float stompCooldownStart = 0;
    float stompCooldownEnd = 0;
    float stompCooldownMult = 0;
    float dashInurgentCooldownStart = 0;
    float dashInurgentCooldownEnd = 0;
    float dashInurgentCooldownMult = 0;
    float dashUrgentCooldownStart = 0;
    float dashUrgentCooldownEnd = 0;
    float dashUrgentCooldownMult = 0;

    static void Describe(auto& row) {
        ABaseConfigClass::Describe(row);
        row("minWallDistance", &AI::minWallDistance);
        row("distanceFromDeathWallMin", &AI::distanceFromDeathWallMin);
        row("distanceFromDeathWallMax", &AI::distanceFromDeathWallMax);
        row("distanceFromDeathWallMult", &AI::distanceFromDeathWallMult);
        row("grenadeEscapeRadius", &AI::grenadeEscapeRadius);
        row("maxGrenadesInAttention", &AI::maxGrenadesInAttention);
        row("grenadeEstimationMin", &AI::grenadeEstimationMin);
        row("grenadeEstimationMax", &AI::grenadeEstimationMax);
        row("grenadeEstimationMult", &AI::grenadeEstimationMult);
        row("grenadeSpread", &AI::grenadeSpread);
        row("projectileDangerRadius", &AI::projectileDangerRadius);
        row("projectileEscapeRadius", &AI::projectileEscapeRadius);
        row("noticeTimeMin", &AI::noticeTimeMin);
        row("noticeTimeMax", &AI::noticeTimeMax);
        row("noticeTimeCoefficient", &AI::noticeTimeCoefficient);
        row("noticeTimeSpread", &AI::noticeTimeSpread);
        row("opponentPositionPrediction", &AI::opponentPositionPrediction);
        row("selfPositionPrediction", &AI::selfPositionPrediction);
        row("aimlessMovementMaxSpeed", &AI::aimlessMovementMaxSpeed);
        row("shootDelayOnMatchStart", &AI::shootDelayOnMatchStart);
        row("shootDelayStart", &AI::shootDelayStart);
        row("shootDelayEnd", &AI::shootDelayEnd);
        row("shootDelayMult", &AI::shootDelayMult);
        row("chargeWeaponErrorStart", &AI::chargeWeaponErrorStart);
        row("chargeWeaponErrorEnd", &AI::chargeWeaponErrorEnd);
        row("chargeWeaponErrorMult", &AI::chargeWeaponErrorMult);
        row("jumpToShootChanceMin", &AI::jumpToShootChanceMin);
        row("jumpToShootChanceMax", &AI::jumpToShootChanceMax);
        row("jumpToShootChanceMult", &AI::jumpToShootChanceMult);
        row("ultimateUseChanceMin", &AI::ultimateUseChanceMin);
        row("ultimateUseChanceMax", &AI::ultimateUseChanceMax);
        row("ultimateUseChanceMult", &AI::ultimateUseChanceMult);
        row("shieldActivationErrorStart", &AI::shieldActivationErrorStart);
        row("shieldActivationErrorEnd", &AI::shieldActivationErrorEnd);
        row("shieldActivationErrorMult", &AI::shieldActivationErrorMult);
        row("chanceToHealMinDamageMin", &AI::chanceToHealMinDamageMin);
        row("chanceToHealMinDamageMax", &AI::chanceToHealMinDamageMax);
        row("chanceToHealMinDamageMult", &AI::chanceToHealMinDamageMult);
        row("estimationCommonSpread", &AI::estimationCommonSpread);
        row("ignoreLava", &AI::ignoreLava);
        row("stompCooldownStart", &AI::stompCooldownStart);
        row("stompCooldownEnd", &AI::stompCooldownEnd);
        row("stompCooldownMult", &AI::stompCooldownMult);
        row("dashInurgentCooldownStart", &AI::dashInurgentCooldownStart);
        row("dashInurgentCooldownEnd", &AI::dashInurgentCooldownEnd);
        row("dashInurgentCooldownMult", &AI::dashInurgentCooldownMult);
        row("dashUrgentCooldownStart", &AI::dashUrgentCooldownStart);
        row("dashUrgentCooldownEnd", &AI::dashUrgentCooldownEnd);
        row("dashUrgentCooldownMult", &AI::dashUrgentCooldownMult);
    }
};

}  // namespace VModules::GameConfiguration::ConfigLoader
