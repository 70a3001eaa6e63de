#pragma once

#include <string>
#include <string_view>

#include "engine/base/Color.h"
#include "game/cars/assembly/ProgressionHelper.h"
#include "game/garage/Rarity.h"

class Car;
class CarPartWeapon;

/// Builds cars from their presets and knows what they have at a level, counted from 0. A car's id may end in
/// ":" and a level.
class CarHelper {
public:
    using StatType = ProgressionHelper::StatType;

    /// A car with everything that it has at this level, in the colours of player 1 or of the opponent. An
    /// opponent with the player's own machine looks different. None, with an error line, for an unknown id.
    static Car* SpawnPresetCar(std::string_view carId, bool player, int carLevel, bool isMirrorOpponent);

    static float GetCarHealth(std::string_view carId, int carLevel);
    /// One number for how strong a car is.
    static int GetCarPower(std::string_view carId, int carLevel);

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

    /// For cars that only pose: joints, colliders and bodies go for good.
    static void RemovePhysicsComponents(Car& car);

    static std::string GetCarName(std::string_view carId);
    static std::string GetWeaponName(std::string_view weaponId);
    /// The template, or none.
    static CarPartWeapon* GetWeapon(std::string_view weaponId);

    static Color GetRarityColor(Cars::Rarity rarity);

private:
    static void AddWeaponToCar(Car& car, const std::string& weaponId, int slot, bool isGadget);
    static void AddUltimateToCar(Car& car, const std::string& weaponId);
    static void SetCustomColors(Car& car, bool isMirrorOpponent);
    static bool HasUnlocked(int level, StatType stat);
};
