/*
 * Finds the icon and the name to show for a stat, either in a given list or from the weapon that a
 * machine's preset names for it.
 */
#include "game/garage/screens/upgrade/CarStatVisual.h"

#include <algorithm>

#include "game/cars/assembly/CarHelper.h"
#include "game/cars/weapons/CarPartWeapon.h"
#include "game/configuration/Config.h"

CarStatVisual CarStatVisual::In(const List& list, ProgressionHelper::StatType stat) {
    auto found = std::ranges::find(list, stat, &CarStatVisual::stat);
    return found == list.end() ? CarStatVisual{.stat = stat} : *found;
}

std::optional<CarStatVisual> CarStatVisual::OfWeapon(ProgressionHelper::StatType stat,
                                                     const std::string& weaponId) {
    // An id without a weapon gives none, which callers can tell apart from a weapon that merely
    // has no sprite.
    const CarPartWeapon* weapon = CarHelper::GetWeapon(weaponId);
    if (!weapon) return {};
    return CarStatVisual{
        .stat = stat, .sprite = weapon->_bottomSprite, .text = CarHelper::GetWeaponName(weaponId)};
}

std::optional<CarStatVisual> CarStatVisual::OfUnlock(ProgressionHelper::StatType stat,
                                                     const CarsStatsHelper::MachinePresets& preset) {
    using enum ProgressionHelper::StatType;
    // Both gadget stats lead to the secondary weapon, whether it is new or gains a level.
    if (stat == GadgetLevel || stat == GadgetUnlock) return OfWeapon(stat, preset.secondaryWeapon);
    return stat == Ultimate ? OfWeapon(stat, preset.ultimate) : std::nullopt;
}
