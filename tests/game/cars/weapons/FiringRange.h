#pragma once

#include "game/arena/ArenaController.h"
#include "game/cars/shots/SpawnController.h"
#include "game/cars/shots/WeaponProjectile.h"
#include "game/cars/weapons/CarPartWeapon.h"
#include "game/cars/weapons/UltimateController.h"
#include "game/configuration/Config.h"
#include "tests/game/cars/ProvingGround.h"

/// A proving ground on which weapons fire: shots are spawned step by step and come from a pool.
class FiringRange : public ProvingGround {
public:
    FiringRange();

    /// Two machines that face each other, each on a side of its own.
    void PlaceCars(const std::string& left, const std::string& right, float distance);
    /// By the name of its template below weapons/, mounted in a slot or, for ultimates, on the body, and
    /// ready. It hurts and reloads as its row says for the first level.
    static CarPartWeapon& Mount(Car& car, const std::string& weapon, int slot = 0);
    static CarPartWeapon& Mount(Car& car, CarPartWeapon& weapon, int slot = 0);

    /// So many physics steps, each in a frame of its own.
    static void Step(int count = 1);
    /// Everything in flight.
    static std::vector<WeaponProjectile*> Shots();

    static const Config::Document& Balance();
    static ArenaController& arena() { return *ArenaController::m_instance; }
    static UltimateController& ultimates() { return *arena().ultimateController; }
    static Pool& pool() { return *arena().m_pool; }

    Ref<Car> left;
    Ref<Car> right;
};
