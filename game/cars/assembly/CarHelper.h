#pragma once

#include <string>
#include <string_view>

#include "game/cars/assembly/ProgressionHelper.h"

class CarPartWeapon;

/// Builds cars from their presets and knows what they have at a level, counted from 0. A car's id may end in
/// ":" and a level.
class CarHelper {
public:
    using StatType = ProgressionHelper::StatType;

    static float GetCarHealth(std::string_view carId, int carLevel);

    // By the stat that raises the weapon in its place: Weapon, GadgetLevel or Ultimate
    static float GetWeaponDamage(std::string_view weaponId, int carLevel, StatType weaponType);
    static float GetWeaponDurability(std::string_view weaponId, int carLevel, StatType weaponType);
    static float GetWeaponHealing(std::string_view weaponId, int carLevel, StatType weaponType);
    static float GetWeaponDuration(std::string_view weaponId, int carLevel, StatType weaponType);

    static bool HasGadgetUnlocked(int level) { return HasUnlocked(level, StatType::GadgetUnlock); }
    static bool HasUltimateUnlocked(int level) { return HasUnlocked(level, StatType::Ultimate); }
    static bool HasDashUnlocked(int level) { return HasUnlocked(level, StatType::Dash); }
    static bool HasStompUnlocked(int level) { return HasUnlocked(level, StatType::Stomp); }

    /// Such ids mean that there is no weapon.
    static bool isInvalidWeaponId(std::string_view weaponId) {
        return weaponId.empty() || weaponId == "none";
    }

    static std::string GetCarName(std::string_view carId);
    static std::string GetWeaponName(std::string_view weaponId);
    /// The template, or none.
    static CarPartWeapon* GetWeapon(std::string_view weaponId);

private:
    static bool HasUnlocked(int level, StatType stat);
};
