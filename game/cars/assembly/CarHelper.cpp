#include "game/cars/assembly/CarHelper.h"

#include "game/cars/assembly/CarsStatsHelper.h"
#include "game/cars/weapons/CarWeapons.h"
#include "game/configuration/Config.h"
#include "game/core/localization/Localization.h"

using WeaponStat = CarsStatsHelper::WeaponStat;

static const ConfigLoader::MachinePresets* PresetOf(std::string_view carId) {
    return Config::Instance() ? Config::Instance()->GetPresetSettings(carId) : nullptr;
}

static const ConfigLoader::Weapons* WeaponOf(std::string_view weaponId) {
    return Config::Instance() ? Config::Instance()->GetWeaponConfig(weaponId) : nullptr;
}

static float WeaponStatAt(std::string_view weaponId, int carLevel, WeaponStat stat,
                          CarHelper::StatType type) {
    const ConfigLoader::Weapons* weapon = WeaponOf(weaponId);
    if (!weapon) return 0;
    return CarsStatsHelper::GetWeaponStatAtLevel(*weapon, stat,
                                                 ProgressionHelper::GetStatAtLevel(carLevel, type));
}

float CarHelper::GetCarHealth(std::string_view carId, int carLevel) {
    const ConfigLoader::MachinePresets* preset = PresetOf(carId);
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

std::string CarHelper::GetCarName(std::string_view carId) {
    const ConfigLoader::MachinePresets* preset = PresetOf(carId);
    return preset ? Localization::GetText(LocalizationKey(preset->name)) : "";
}

std::string CarHelper::GetWeaponName(std::string_view weaponId) {
    const ConfigLoader::Weapons* weapon = WeaponOf(weaponId);
    return weapon ? Localization::GetText(LocalizationKey(weapon->name)) : "";
}

CarPartWeapon* CarHelper::GetWeapon(std::string_view weaponId) {
    const ConfigLoader::Weapons* weapon = isInvalidWeaponId(weaponId) ? nullptr : WeaponOf(weaponId);
    Ref<CarWeapons> weapons = Load<CarWeapons>("Car Weapons");
    return weapon && weapons ? weapons->getById(weapon->prefab) : nullptr;
}

bool CarHelper::HasUnlocked(int level, StatType stat) {
    return level >= ProgressionHelper::GetUnlockLevelForStat(stat) - 1;
}
