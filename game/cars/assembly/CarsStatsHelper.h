#pragma once

#include <vector>

namespace VModules::GameConfiguration::ConfigLoader {
struct MachinePresets;
struct Weapons;
}  // namespace VModules::GameConfiguration::ConfigLoader

/// Reads what machines and weapons have at a level out of their lists. Levels count from 1; 0, and levels
/// past a list's end, read 0.
class CarsStatsHelper {
public:
    using MachinePresets = VModules::GameConfiguration::ConfigLoader::MachinePresets;
    using Weapons = VModules::GameConfiguration::ConfigLoader::Weapons;
    using Progression = std::vector<float>;

    enum class WeaponStat { Durability = 0, Duration = 1, Heal = 2, Damage = 3 };

    static float GetValueAtLevel(const Progression& list, int humanReadableLevel);
    static float GetIncreaseForLevel(const Progression& list, int humanReadableLevel);
    static bool ExistingProgression(const Progression& list) { return !list.empty() && list.front() > 0; }

    /// For a machine's own level, counted from 0.
    static float GetHealthAtLevel(const MachinePresets& preset, int carLevel);
    static float GetHealthIncreaseAtLevel(const MachinePresets& preset, int humanReadableHpLevel);

    static const Progression& GetStatProgressionForWeapon(const Weapons& weapon, WeaponStat stat);
    static float GetWeaponStatAtLevel(const Weapons& weapon, WeaponStat stat, int humanReadableLevel);
    static float GetWeaponStatAtLevel(const Weapons& weapon, int humanReadableLevel);
    static float GetWeaponStatIncreaseAtLevel(const Weapons& weapon, WeaponStat stat, int humanReadableLevel);
    /// What the weapon is about: the first stat that it has.
    static WeaponStat GetNonzeroStat(const Weapons& weapon);
};
