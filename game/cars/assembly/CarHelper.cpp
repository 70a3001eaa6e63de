/*
 * Builds cars from the presets in the balance data and answers questions about cars, weapons,
 * rarities and classes by id. PresetOf and WeaponOf are the common way into Config, and both give
 * null without a Config instance. Most lookups pass a gap on as 0, an empty string or null, so
 * callers have to expect these. Car levels count from 0 here, while unlock levels and the text
 * form of a level count from 1.
 */
#include "game/cars/assembly/CarHelper.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "game/cars/assembly/CarBodies.h"
#include "game/cars/assembly/CarsStatsHelper.h"
#include "game/cars/assembly/RarityColors.h"
#include "game/cars/body/Car.h"
#include "game/cars/body/CarPartCustomization.h"
#include "game/cars/weapons/AmmoSystem.h"
#include "game/cars/weapons/CarWeapons.h"
#include "game/cars/weapons/SecondaryWeaponCustomization.h"
#include "game/configuration/Config.h"
#include "game/core/Amounts.h"
#include "game/core/localization/Localization.h"
#include "game/garage/cars/CarsManager.h"
#include "game/garage/cars/UpgradeManager.h"
#include "game/player/Player.h"

using WeaponStat = CarsStatsHelper::WeaponStat;

static const ConfigLoader::MachinePresets* PresetOf(std::string_view carId) {
    return Config::Instance() ? Config::Instance()->GetPresetSettings(carId) : nullptr;
}

static const ConfigLoader::Weapons* WeaponOf(std::string_view weaponId) {
    return Config::Instance() ? Config::Instance()->GetWeaponConfig(weaponId) : nullptr;
}

// The car's level is first turned into a level for the given stat type, and the weapon's value is
// read at that one.
static float WeaponStatAt(std::string_view weaponId, int carLevel, WeaponStat stat,
                          CarHelper::StatType type) {
    const ConfigLoader::Weapons* weapon = WeaponOf(weaponId);
    if (!weapon) return 0;
    return CarsStatsHelper::GetWeaponStatAtLevel(*weapon, stat,
                                                 ProgressionHelper::GetStatAtLevel(carLevel, type));
}

/// The first machine that can be built.
static std::string_view AnyCar() {
    Ref<CarBodies> bodies = Load<CarBodies>("Car Bodies");
    // A preset counts only if Car Bodies has a template for its prefab.
    for (const auto& preset : Config::MachinePresets())
        if (bodies->GetBody(preset.prefab)) return preset.id;
    throw std::runtime_error("the balance data names no machine that can be built");
}

// Copies the car's template, then fits weapons, ultimate, colours and numbers. The colours come
// after the weapons because SetCustomColors paints only what is already mounted.
Car* CarHelper::SpawnPresetCar(std::string_view carId, bool player, int carLevel, bool isMirrorOpponent) {
    Car* original = Config::Instance()->GetCarTemplate(carId);
    if (!original) {
        // The id is replaced along with the template, so that preset, weapons and SetCarId all
        // belong to the machine that is really built.
        carId = AnyCar();
        original = Config::Instance()->GetCarTemplate(carId);
    }
    const ConfigLoader::MachinePresets* preset = PresetOf(carId);
    Car& car = Copy(*original);
    car.level(carLevel);
    car.InitMovementLocks();
    AddWeaponToCar(car, preset->mainWeapon, 0, false);
    if (!preset->secondaryWeapon.empty() && HasGadgetUnlocked(carLevel))
        AddWeaponToCar(car, preset->secondaryWeapon, preset->secondaryWeaponSlot - 1, true);
    if (HasUltimateUnlocked(carLevel)) AddUltimateToCar(car, preset->ultimate);
    SetCustomColors(car, isMirrorOpponent);
    car.SetCarId(std::string(carId));
    car.isMirrorOpponent(isMirrorOpponent);
    car.playerNumber(player ? 1 : 2);
    car.InitRotationElements();
    return &car;
}

void CarHelper::AddWeaponToCar(Car& car, const std::string& weaponId, int slot, bool isGadget) {
    // An invalid id is skipped silently, while a valid one that the balance data lacks is logged.
    if (isInvalidWeaponId(weaponId)) return;
    if (!WeaponOf(weaponId)) return Log::Error("weapon {0} not found", weaponId);
    car.AddWeaponElement(GetWeapon(weaponId), weaponId, slot, false, isGadget);
}

void CarHelper::AddUltimateToCar(Car& car, const std::string& weaponId) {
    constexpr int body = -1;
    // An ultimate that can't be found is left out without a log entry.
    if (CarPartWeapon* weapon = GetWeapon(weaponId))
        car.AddWeaponElement(weapon, weaponId, body, true, false);
}

void CarHelper::SetCustomColors(Car& car, bool isMirrorOpponent) {
    Color color = car.GetSecondaryColor(isMirrorOpponent);
    // Works on the car and on weapons alike, since both offer the same two lists. Weapon parts get
    // the car's secondary colour, not one of their own.
    auto paint = [&](auto& owner) {
        for (auto& part : owner.GetPartCustomization()) part->SetAlternativeColours(isMirrorOpponent);
        for (auto& part : owner.GetWeaponCustomization()) part->SetPartColor(color);
    };
    paint(car);
    for (auto& weapon : car.Weapons()) paint(*weapon);
    // The ultimate is reached through its own getter, so it is painted in a step of its own.
    if (CarPartWeapon* ultimate = car.ultimateWeapon()) paint(*ultimate);
}

float CarHelper::GetCarHealth(std::string_view carId, int carLevel) {
    const ConfigLoader::MachinePresets* preset = PresetOf(carId);
    return preset ? CarsStatsHelper::GetHealthAtLevel(*preset, carLevel) : 0;
}

// Adds up health, the main weapon's damage and a share for the level. With 1000 health, 50 damage,
// 4 rounds and a ratio of 0.5 the first two make 1000 + 100 = 1100. Without a preset only the
// level's share is left.
int CarHelper::GetCarPower(std::string_view carId, int carLevel) {
    const ConfigLoader::MachinePresets* preset = PresetOf(carId);
    float power = GetCarHealth(carId, carLevel);
    if (CarPartWeapon* weapon = preset ? GetWeapon(preset->mainWeapon) : nullptr) {
        int bullets = weapon->bulletsCount();
        const auto* ammo = weapon->Get<AmmoSystem>();
        // A weapon that fires several bullets counts those; one with a single bullet counts its
        // full ammunition, if it has an AmmoSystem.
        if (bullets <= 1 && ammo) bullets = ammo->GetMaxAmmo();
        power += GetWeaponDamage(preset->mainWeapon, carLevel, StatType::Weapon) *
                 static_cast<float>(bullets) * Config::Settings()->carPowerDamageRatio;
    }
    return Amounts::Sum(Amounts::Round(std::floor(power)), UpgradeManager::GetPowerAtLevel(carLevel));
}

int CarHelper::GetCarPower(std::string_view carId) {
    return GetCarPower(carId, CarsManager::GetCarLevel(carId));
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

// Goes from the weapon's id to its prefab name in the balance data, and from there to the entry in
// Car Weapons. Null if any of these steps finds nothing.
CarPartWeapon* CarHelper::GetWeapon(std::string_view weaponId) {
    const ConfigLoader::Weapons* weapon = isInvalidWeaponId(weaponId) ? nullptr : WeaponOf(weaponId);
    Ref<CarWeapons> weapons = Load<CarWeapons>("Car Weapons");
    return weapon && weapons ? weapons->getById(weapon->prefab) : nullptr;
}

std::string CarHelper::GetMainWeaponId(std::string_view carId) {
    const ConfigLoader::MachinePresets* preset = PresetOf(carId);
    return preset && !isInvalidWeaponId(preset->mainWeapon) ? preset->mainWeapon : "";
}

const ConfigLoader::Weapons* CarHelper::GetUltimate(std::string_view carId) {
    const ConfigLoader::MachinePresets* preset = PresetOf(carId);
    return preset && !preset->ultimate.empty() ? WeaponOf(preset->ultimate) : nullptr;
}

CarSettingsInfo CarHelper::GetCarSettingsInfo(std::string_view carId) {
    // Without a colon find gives the largest size_t; cut to the size here, the end + 1 below can't
    // wrap around to 0.
    size_t end = std::min(carId.find(':'), carId.size());
    CarSettingsInfo info = {std::string(carId.substr(0, end)), 0};
    std::string_view level = carId.substr(std::min(end + 1, carId.size()));
    level = level.substr(0, level.find(':'));
    // The text counts levels from 1: "abc:5:x" gives the id "abc" and level 4. A level that
    // doesn't parse stays 0.
    if (auto number = ParseNumber<int>(level)) info.level = *number - 1;
    return info;
}

std::string CarHelper::GetFirstAvailableCar() {
    // The order of presetCarIds decides which unlocked car comes first.
    for (const std::string& id : Config::Settings()->presetCarIds)
        if (Player::progress().PlayerHasUnlockedCar(id)) return id;
    Log::Error("no available cars");
    return "";
}

// Rarities and classes

Color CarHelper::GetRarityColor(Cars::Rarity rarity) {
    return Load<RarityColors>("RarityColors")->GetRarityColor(rarity);
}

std::string CarHelper::GetRarityColorTag(Cars::Rarity rarity) {
    // Alpha is forced to 1, so a see-through rarity colour still gives opaque text.
    std::string color = GetRarityColor(rarity).WithAlpha(1).Text();
    for (char& digit : color) digit = static_cast<char>(std::toupper(digit));
    return "<color=" + color + ">";
}

std::string CarHelper::GetRarityLocalization(Cars::Rarity rarity, bool textOnly) {
    std::string text;
    switch (rarity) {
        case Cars::Rarity::Common:
            text = Localization::GetText(LocalizationAlias::COMMON);
            break;
        case Cars::Rarity::Rare:
            text = Localization::GetText(LocalizationAlias::RARE);
            break;
        case Cars::Rarity::Epic:
            text = Localization::GetText(LocalizationAlias::EPIC);
            break;
        case Cars::Rarity::Legendary:
            text = Localization::GetText(LocalizationAlias::LEGENDARY);
            break;
    }
    // The tag from GetRarityColorTag is only an opening one and has to be closed here.
    return textOnly ? text : GetRarityColorTag(rarity) + text + "</color>";
}

const CarClassSettings::CarClassSetting* CarHelper::GetClassSettings(std::string_view carClass) {
    Ref<CarClassSettings> settings = Load<CarClassSettings>("CarClassSettings");
    return settings ? settings->GetClassSettings(carClass) : nullptr;
}

bool CarHelper::HasUnlocked(int level, StatType stat) {
    // Something unlocked at level 5 is open from level 4 on, as the level given counts from 0.
    return level >= ProgressionHelper::GetUnlockLevelForStat(stat) - 1;
}
