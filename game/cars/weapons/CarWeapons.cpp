/*
 * Finds a weapon by its object's name, passing over empty entries; the first match wins.
 */
#include "game/cars/weapons/CarWeapons.h"

static const KnownAsset<CarWeapons> known("CarWeapons");

CarPartWeapon* CarWeapons::getById(const std::string& id) const {
    for (auto& weapon : _weaponsList)
        if (weapon && weapon->object().name() == id) return weapon;
    return nullptr;
}
