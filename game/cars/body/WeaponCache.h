#pragma once

#include <vector>

#include "engine/objects/Ref.h"

class CarPartWeapon;

/// The weapons mounted on a car, sorted by how they are used.
class WeaponCache {
public:
    using Weapons = std::vector<Ref<CarPartWeapon>>;

    void Add(CarPartWeapon* weapon, bool ultimate);
    /// Also destroys the weapon's object.
    void Remove(CarPartWeapon* weapon);

    /// The first weapon that is no gadget, found when somebody asks.
    CarPartWeapon* main() const;
    CarPartWeapon* ultimate() const;
    const Weapons& allWithUltimate() const { return m_allWithUltimate; }
    const Weapons& all() const { return m_all; }
    /// Those with a button of their own.
    const Weapons& buttons() const { return m_buttons; }
    const Weapons& ranged() const { return m_ranged; }
    const Weapons& gadgets() const { return m_gadgets; }
    const Weapons& rangedVisible() const { return m_rangedVisible; }
    const Weapons& close() const { return m_close; }

private:
    mutable Ref<CarPartWeapon> m_main;
    Ref<CarPartWeapon> m_ultimate;
    Weapons m_allWithUltimate;
    Weapons m_all;
    Weapons m_buttons;
    Weapons m_ranged;
    Weapons m_gadgets;
    Weapons m_rangedVisible;
    Weapons m_close;
};
