#include "game/garage/screens/upgrade/CarStatVisual.h"

#include <algorithm>

#include "game/cars/assembly/CarHelper.h"
#include "game/cars/weapons/CarPartWeapon.h"

CarStatVisual CarStatVisual::In(const List& list, ProgressionHelper::StatType stat) {
    auto found = std::ranges::find(list, stat, &CarStatVisual::stat);
    return found == list.end() ? CarStatVisual{.stat = stat} : *found;
}

std::optional<CarStatVisual> CarStatVisual::OfWeapon(ProgressionHelper::StatType stat,
                                                     const std::string& weaponId) {
    const CarPartWeapon* weapon = CarHelper::GetWeapon(weaponId);
    if (!weapon) return {};
    return CarStatVisual{
        .stat = stat, .sprite = weapon->_bottomSprite, .text = CarHelper::GetWeaponName(weaponId)};
}
