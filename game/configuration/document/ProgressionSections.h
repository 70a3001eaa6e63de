#pragma once

#include <string>
#include <vector>

#include "game/configuration/document/ABaseConfigClass.h"

namespace VModules::GameConfiguration::ConfigLoader {

/// What reaching a machine level costs and gives, for all machines alike. The row's place is the level, from
/// 0; row 0 unlocks a machine. Levels of its parts stay as they were where a row says 0.
struct MachinesProgression : ConfigRow<MachinesProgression> {
    int level = 0;
    int gold = 0;
    int shards = 0;
    int tier = 0;  // stars of an evolution
    int hitpoints = 0;
    int weapon = 0;
    int gadget = 0;
    int gadgetUnlock = 0;
    int ultimate = 0;
    int stomp = 0;
    int dash = 0;
    int xpGain = 0;  // reputation for the upgrade
    int power = 0;   // shown in the garage

    static void Describe(auto& row) {
        ABaseConfigClass::Describe(row);
        row("level", &MachinesProgression::level);
        row("gold", &MachinesProgression::gold);
        row("shards", &MachinesProgression::shards);
        row("tier", &MachinesProgression::tier);
        row("hitpoints", &MachinesProgression::hitpoints);
        row("weapon", &MachinesProgression::weapon);
        row("gadget", &MachinesProgression::gadget);
        row("gadgetUnlock", &MachinesProgression::gadgetUnlock);
        row("ultimate", &MachinesProgression::ultimate);
        row("stomp", &MachinesProgression::stomp);
        row("dash", &MachinesProgression::dash);
        row("xpGain", &MachinesProgression::xpGain);
        row("power", &MachinesProgression::power);
    }
};

/// A machine's rank: the last row whose reputation it has. Rising.
struct MachinesReputationProgression : ConfigRow<MachinesReputationProgression> {
    int level = 0;  // from 1
    int reputation = 0;
    int reputationWin = 0;
    int reputationLose = 0;
    int machinePowerMin = 0;  // machine levels, from 1, of opponents in this rank
    int machinePowerMax = 0;
    float winstreakLevelIncrease = 0;  // opponent levels for each win in a row

    static void Describe(auto& row) {
        ABaseConfigClass::Describe(row);
        row("level", &MachinesReputationProgression::level);
        row("reputation", &MachinesReputationProgression::reputation);
        row("reputationWin", &MachinesReputationProgression::reputationWin);
        row("reputationLose", &MachinesReputationProgression::reputationLose);
        row("machinePowerMin", &MachinesReputationProgression::machinePowerMin);
        row("machinePowerMax", &MachinesReputationProgression::machinePowerMax);
        row("winstreakLevelIncrease", &MachinesReputationProgression::winstreakLevelIncrease);
    }
};

/// The player's level by the reputation of all machines together. Rising.
struct PlayerProgression : ConfigRow<PlayerProgression> {
    int level = 0;
    int experience = 0;
    std::string reward;  // given when the level is reached
    int enemyLevelMin = 0;
    int enemyLevelMax = 0;
    float winstreakLevelIncrease = 0;
    float damageReduction = 0;  // factor on what the player's machine suffers in league fights

    static void Describe(auto& row) {
        ABaseConfigClass::Describe(row);
        row("level", &PlayerProgression::level);
        row("experience", &PlayerProgression::experience);
        row("reward", &PlayerProgression::reward);
        row("enemyLevelMin", &PlayerProgression::enemyLevelMin);
        row("enemyLevelMax", &PlayerProgression::enemyLevelMax);
        row("winstreakLevelIncrease", &PlayerProgression::winstreakLevelIncrease);
        row("damageReduction", &PlayerProgression::damageReduction);
    }
};

/// A number of shards for one machine or, without one, for any of a rarity.
struct Shards : ConfigRow<Shards> {
    std::string rarity;
    std::string carId;
    int minCount = 0;
    int deltaCount = 0;  // up to, not including, minCount + deltaCount

    static void Describe(auto& row) {
        ABaseConfigClass::Describe(row);
        row("rarity", &Shards::rarity);
        row("carId", &Shards::carId);
        row("minCount", &Shards::minCount);
        row("deltaCount", &Shards::deltaCount);
    }
};

}  // namespace VModules::GameConfiguration::ConfigLoader
