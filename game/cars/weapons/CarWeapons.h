#pragma once

#include <string>
#include <vector>

#include "engine/objects/Asset.h"
#include "game/cars/weapons/CarPartWeapon.h"

/// All weapons that cars can carry.
class CarWeapons : public Asset {
public:
    /// By the name of the template's object; none when there is no such weapon.
    CarPartWeapon* getById(const std::string& id) const;

    static void Describe(auto& weapons) { weapons("_weaponsList", &CarWeapons::_weaponsList); }

private:
    std::vector<Ref<CarPartWeapon>> _weaponsList;
};
