#pragma once

#include <string>
#include <string_view>

#include "engine/base/Color.h"
#include "engine/ui/Alignment.h"
#include "engine/ui/AspectFitter.h"
#include "game/cars/assembly/CarClassSettings.h"
#include "game/cars/assembly/CarSettingsInfo.h"
#include "game/cars/assembly/ProgressionHelper.h"
#include "game/terms/Rarity.h"

class Canvas;
class Car;
class CarPartWeapon;
class Rectangle;
namespace VModules::GameConfiguration::ConfigLoader {
struct Weapons;
}

/// Builds cars from their presets and knows what they have at a level, counted from 0. A car's id may end in
/// ":" and a level.
class CarHelper {
public:
    using StatType = ProgressionHelper::StatType;

    /// A car with everything that it has at this level, in the colours of player 1 or of the opponent. An
    /// opponent with the player's own machine looks different. For an unknown id another machine stands in,
    /// with an error line.
    static Car* SpawnPresetCar(std::string_view carId, bool player, int carLevel, bool isMirrorOpponent);
    static void AddWeaponToCar(Car& car, const std::string& weaponId, int slot, bool isGadget);
    static void AddUltimateToCar(Car& car, const std::string& weaponId);
    static void SetCustomColors(Car& car, bool isMirrorOpponent);

    static float GetCarHealth(std::string_view carId, int carLevel);
    /// One number for how strong a car is, at a level or at the one that the player has.
    static int GetCarPower(std::string_view carId, int carLevel);
    static int GetCarPower(std::string_view carId);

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

    // For menus
    /// A still picture of a car on a canvas, as large as `aspectMode` makes it in `parent`, and lying at
    /// `anchor` there.
    static Rectangle& SpawnUiCar(Rectangle& parent, std::string_view carId, bool player, int carLevel,
                                 AspectFitter::Mode aspectMode, Alignment anchor, bool flipped, bool shadows);
    /// Stops all but what moves its looks.
    static void DisablePhysicsComponents(Object& car);
    /// For cars that only pose: joints, colliders and bodies go for good.
    static void RemovePhysicsComponents(Object& car);
    /// Moves it before or behind others, and onto a canvas's layer when there is one.
    static void ChangeDrawingOrder(Object& car, int change, const Canvas* canvas = nullptr);

    static CarSettingsInfo GetCarSettingsInfo(std::string_view carId);
    /// The first that the player owns; "", with an error line, when there is none.
    static std::string GetFirstAvailableCar();
    static std::string GetCarName(std::string_view carId);
    static std::string GetWeaponName(std::string_view weaponId);
    /// The template, or none.
    static CarPartWeapon* GetWeapon(std::string_view weaponId);
    /// "" for none.
    static std::string GetMainWeaponId(std::string_view carId);
    static const VModules::GameConfiguration::ConfigLoader::Weapons* GetUltimate(std::string_view carId);

    static Color GetRarityColor(Cars::Rarity rarity);
    /// What colours a text that follows it, until "</color>".
    static std::string GetRarityColorTag(Cars::Rarity rarity);
    /// In its colour, unless only the text is wanted.
    static std::string GetRarityLocalization(Cars::Rarity rarity, bool textOnly);
    /// None for a class that menus don't know.
    static const CarClassSettings::CarClassSetting* GetClassSettings(std::string_view carClass);

private:
    static bool HasUnlocked(int level, StatType stat);
};
