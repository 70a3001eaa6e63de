/*
 * Turns levels into values by indexing progression lists. The getters for health and weapons pick
 * a list and end in GetValueAtLevel or GetIncreaseForLevel, which check the bounds. Only
 * GetHealthAtLevel takes a machine's level and has ProgressionHelper translate it into a level of
 * the stat; the others expect the stat's level itself.
 */
#include "game/cars/assembly/CarsStatsHelper.h"

#include "game/cars/assembly/ProgressionHelper.h"
#include "game/configuration/document/GameplaySections.h"

float CarsStatsHelper::GetValueAtLevel(const Progression& list, int humanReadableLevel) {
    if (humanReadableLevel <= 0 || humanReadableLevel > static_cast<int>(list.size())) return 0;
    return list[static_cast<size_t>(humanReadableLevel) - 1];
}

// For the list 100, 120, 150, level 3 gives 30 and level 1 gives the full 100, since level 0 reads
// 0. Without the check, level 4 would give 0 - 150 = -150.
float CarsStatsHelper::GetIncreaseForLevel(const Progression& list, int humanReadableLevel) {
    if (humanReadableLevel > static_cast<int>(list.size())) return 0;
    return GetValueAtLevel(list, humanReadableLevel) - GetValueAtLevel(list, humanReadableLevel - 1);
}

float CarsStatsHelper::GetHealthAtLevel(const MachinePresets& preset, int carLevel) {
    // A machine level outside the rows gives stat level 0, and so a health of 0.
    int level = ProgressionHelper::GetStatAtLevel(carLevel, ProgressionHelper::StatType::HP);
    return GetValueAtLevel(preset.healthProgression, level);
}

float CarsStatsHelper::GetHealthIncreaseAtLevel(const MachinePresets& preset, int humanReadableHpLevel) {
    return GetIncreaseForLevel(preset.healthProgression, humanReadableHpLevel);
}

const CarsStatsHelper::Progression& CarsStatsHelper::GetStatProgressionForWeapon(const Weapons& weapon,
                                                                                 WeaponStat stat) {
    switch (stat) {
        case WeaponStat::Durability:
            return weapon.durabilityProgression;
        case WeaponStat::Duration:
            return weapon.durationProgression;
        case WeaponStat::Heal:
            return weapon.healProgression;
        case WeaponStat::Damage:
            break;
    }
    // Damage leaves the switch to end here, which also gives every path a return value.
    return weapon.damageProgression;
}

float CarsStatsHelper::GetWeaponStatAtLevel(const Weapons& weapon, WeaponStat stat, int humanReadableLevel) {
    return GetValueAtLevel(GetStatProgressionForWeapon(weapon, stat), humanReadableLevel);
}

float CarsStatsHelper::GetWeaponStatAtLevel(const Weapons& weapon, int humanReadableLevel) {
    return GetWeaponStatAtLevel(weapon, GetNonzeroStat(weapon), humanReadableLevel);
}

float CarsStatsHelper::GetWeaponStatIncreaseAtLevel(const Weapons& weapon, WeaponStat stat,
                                                    int humanReadableLevel) {
    return GetIncreaseForLevel(GetStatProgressionForWeapon(weapon, stat), humanReadableLevel);
}

CarsStatsHelper::WeaponStat CarsStatsHelper::GetNonzeroStat(const Weapons& weapon) {
    // The order decides for a weapon with several stats: durability wins over duration, and
    // duration over healing. Damage is the answer when none of them exists, without a look at its
    // own list.
    for (WeaponStat stat : {WeaponStat::Durability, WeaponStat::Duration, WeaponStat::Heal})
        if (ExistingProgression(GetStatProgressionForWeapon(weapon, stat))) return stat;
    return WeaponStat::Damage;
}
