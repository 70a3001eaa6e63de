#pragma once

#include <string>
#include <vector>

#include "engine/graphics/Material.h"
#include "engine/physics/Body.h"
#include "engine/physics/PolygonCollider.h"
#include "game/cars/body/Car.h"
#include "game/configuration/document/ConfigData.h"
#include "tests/WorldTest.h"

/// Ground, walls and cars as a fight has them, without its rules: `class JumpTest : public WorldTest,
/// protected ProvingGround {};`
class ProvingGround {
public:
    ProvingGround();
    ~ProvingGround();

    static void Pass(float seconds);

    /// Earth whose upper side follows these points from left to right.
    static Object& MakeGround(const std::vector<Vector2>& surface);
    /// A flat place between two ends of an arena.
    static Object& MakePit(float halfWidth);

    static const Car::MachinePresets& Preset(const std::string& machine);
    /// A machine by its id, ready to fight at the height at which it stands.
    static Car& Spawn(const std::string& machine, Vector2 place = {}, int playerNumber = 1,
                      bool alternativeGravity = false);
    static void SetOpponents(Car& one, Car& other);

    /// Ids of all machines that have a body.
    static std::vector<std::string> Machines();
    /// On its wheels and nothing else.
    static bool Stands(Car& car);
    /// 0 for a car that stands upright, at most 180.
    static float Tilt(const Car& car);
};
