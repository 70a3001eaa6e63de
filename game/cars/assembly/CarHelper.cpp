#include "game/cars/assembly/CarHelper.h"

#include "game/cars/assembly/CarsStatsHelper.h"
#include "game/configuration/Config.h"

using WeaponStat = CarsStatsHelper::WeaponStat;

static float WeaponStatAt(std::string_view weaponId, int carLevel, WeaponStat stat,
                          CarHelper::StatType type) {
    Config* config = Config::Instance();
    const ConfigLoader::Weapons* weapon = config ? config->GetWeaponConfig(weaponId) : nullptr;
    if (!weapon) return 0;
    return CarsStatsHelper::GetWeaponStatAtLevel(*weapon, stat,
                                                 ProgressionHelper::GetStatAtLevel(carLevel, type));
}

float CarHelper::GetCarHealth(std::string_view carId, int carLevel) {
    Config* config = Config::Instance();
    const ConfigLoader::MachinePresets* preset = config ? config->GetPresetSettings(carId) : nullptr;
    return preset ? CarsStatsHelper::GetHealthAtLevel(*preset, carLevel) : 0;
}

float CarHelper::GetWeaponDamage(std::string_view weaponId, int carLevel, StatType weaponType) {
    return WeaponStatAt(weaponId, carLevel, WeaponStat::Damage, weaponType);
}
float CarHelper::GetWeaponDurability(std::string_view weaponId, int carLevel, StatType weaponType) {
    return WeaponStatAt(weaponId, carLevel, WeaponStat::Durability, weaponType);
}
float CarHelper::GetWeaponHealing(std::string_view weaponId, int carLevel, StatType weaponType) {
    return WeaponStatAt(weaponId, carLevel, WeaponStat::Heal, weaponType);
}
float CarHelper::GetWeaponDuration(std::string_view weaponId, int carLevel, StatType weaponType) {
    return WeaponStatAt(weaponId, carLevel, WeaponStat::Duration, weaponType);
}

bool CarHelper::HasUnlocked(int level, StatType stat) {
    return level >= ProgressionHelper::GetUnlockLevelForStat(stat) - 1;
}
