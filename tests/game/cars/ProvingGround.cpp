/*
 * Builds the small world in which cars are tested: a clock, physics with strong gravity, an arena
 * that stores values, ground made of polygons, and cars taken through the steps of a spawn. The
 * constructor must run before a car is spawned, and ground is made separately by the test. The
 * remaining methods run time in frames or judge how a car stands.
 */
#include "tests/game/cars/ProvingGround.h"

#include <cmath>

#include "engine/physics/Layers.h"
#include "engine/physics/Physics.h"
#include "game/arena/ArenaController.h"
#include "game/arena/PhysicsController.h"
#include "game/cars/assembly/CarBodies.h"
#include "game/cars/body/CarPart.h"
#include "game/configuration/Config.h"
#include "game/core/GameComponentsLocator.h"
#include "game/core/TimeController.h"

ProvingGround::ProvingGround() {
    GameComponentsLocator::CreateInstance();
    Create<TimeController>("Clock").Play(1);
    Create<PhysicsController>("Physics");
    Physics::gravity({0, -30});
    auto& arena = Create<ArenaController>("Arena");
    arena._centerOfMass = -1.2f;
    arena.enabled(false);  // it only holds what cars ask of a fight
    ArenaController::m_instance = &arena;
}

// The pointer is static and would go on naming this test's arena. In the fixtures WorldTest is the
// first base, so this runs before its destructor.
ProvingGround::~ProvingGround() {
    ArenaController::m_instance = nullptr;
}

void ProvingGround::Pass(float seconds) {
    // 60 frames make a second, rounded to the nearest whole frame: 0.12 s is 7.2 and runs 7.
    Frame::RunDriven(static_cast<int>(std::lround(seconds * 60)));
}

Object& ProvingGround::MakeGround(const std::vector<Vector2>& surface) {
    auto& ground = Create<PolygonCollider>("Ground");
    // Closes the surface into a solid by going down at its right end and back along y = -40 to the
    // left. The other order would make the outline cross itself. The surface must have at least
    // one point.
    std::vector<Vector2> outline = surface;
    outline.push_back({surface.back().x, -40});
    outline.push_back({surface.front().x, -40});
    ground.points(outline);
    ground.friction(1);
    ground.object().layer(Layers::Named("ArenaSurface"));
    ground.object().tag("Floor");
    return ground.object();
}

/// Its ends are ramps, since a car that leans on an upright wall counts as standing and gets no help.
Object& ProvingGround::MakePit(float halfWidth) {
    // A half width of 60 puts the walls at 66: the ramps rise 4 over those last 6, then the sides
    // go straight up to 40.
    float wall = halfWidth + 6;
    return MakeGround({{-wall - 20, 40},
                       {-wall, 40},
                       {-wall, 4},
                       {-halfWidth, 0},
                       {halfWidth, 0},
                       {wall, 4},
                       {wall, 40},
                       {wall + 20, 40}});
}

const Car::MachinePresets& ProvingGround::Preset(const std::string& machine) {
    // Read once and kept until the program ends, so the references returned here stay valid from
    // test to test.
    static const Config::Document document =
        Config::ReadConfig(Config::LoadResourceFile("Configs/GameConfig"), false);
    for (auto& preset : document->machinePresets)
        if (preset.id == machine) return preset;
    throw std::invalid_argument("no machine " + machine);
}

Car& ProvingGround::Spawn(const std::string& machine, Vector2 place, int playerNumber,
                          bool alternativeGravity) {
    const Car::MachinePresets& preset = Preset(machine);
    Car& car = Copy(*Load<CarBodies>("Car Bodies")->GetBody(preset.prefab));
    car.object().position(place + Vector2{0, 1.9f});
    car.SetCarId(machine);
    car.level(9);  // the first at which a machine can do everything
    car.playerNumber(playerNumber);
    car.InitRotationElements();
    // Mirrors the second player's body, so that it faces left.
    if (playerNumber == 2) car.body()->localScale({-1, 1});
    // The car has to carry its id, level and player number by now. 1000 is the health from which
    // the tests count.
    car.Init(preset, 1000, 1, playerNumber == 2, alternativeGravity, true);
    car.OnSpawn();
    car.SetIsInGame();
    car.onRoundStarted();
    return car;
}

void ProvingGround::SetOpponents(Car& one, Car& other) {
    // Both lists are filled before either car picks its target.
    one.opponents = {&other};
    other.opponents = {&one};
    one.SelectTargetOpponent();
    other.SelectTargetOpponent();
}

std::vector<std::string> ProvingGround::Machines() {
    std::vector<std::string> machines;
    for (const std::string& file : Content::Names("templates/cars")) {
        Car* car = Load<Object>("cars/" + file)->Get<Car>();
        // Templates without a car or without a body id are left out, as they could not be spawned
        // by one.
        if (car && !car->bodyId().empty()) machines.push_back(car->bodyId());
    }
    return machines;
}

bool ProvingGround::Stands(Car& car) {
    // A car on its side leans too far, one in mid-air has no footing, and one whose body touches
    // the floor is not resting on its wheels alone.
    return Tilt(car) < 45 && !car.isInTheAir() && !car._bodyPart()->HasFloorCollision();
}

float ProvingGround::Tilt(const Car& car) {
    // Takes the shorter way round from upright, so 350 degrees is a tilt of 10.
    return std::abs(AngleBetween(0, car.mainRigidbody()->angle()));
}
