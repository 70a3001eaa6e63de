#include "game/arena/ArenaController.h"
#include "game/arena/CustomArena.h"
#include "game/arena/ground/DestroyableGround.h"
#include "tests/game/cars/ProvingGround.h"

/// Every machine in the game's own arenas.
class ArenaDrivingTest : public WorldTest,
                         protected ProvingGround,
                         public testing::WithParamInterface<const char*> {
protected:
    ArenaDrivingTest() {
        arena = Copy(*Load<Object>(std::string("arenas/") + GetParam())).Get<CustomArena>();
        arena->Setup();
        arena->SetSize(42);
    }
    /// In the place of player 1, on its wheels.
    Car& Start(const std::string& machine) {
        Vector3 place = arena->_spawnCoordinatePlayer1;
        Car& car = Spawn(machine, place.flat() - Vector2{0, 1.9f});
        Pass(0.5f);
        return car;
    }
    /// Until it stands on its wheels, at most so long.
    static bool ComesToStand(Car& car, float seconds) {
        car.movementDirection(0);
        for (; seconds > 0 && !Stands(car); seconds -= 0.1f) Pass(0.1f);
        return Stands(car) || car.IsDead();
    }

    CustomArena* arena;
};
INSTANTIATE_TEST_SUITE_P(, ArenaDrivingTest, testing::Values("pit", "hills", "platforms"),
                         [](auto& info) { return info.param; });

TEST_P(ArenaDrivingTest, NobodyHangsAtAnEnd) {
    for (const std::string& machine : Machines()) {
        Car& car = Start(machine);
        for (float direction : {-1.0f, 1.0f}) {
            car.movementDirection(direction);
            Pass(3.5f);
            EXPECT_TRUE(ComesToStand(car, 2.5f)) << machine << " at " << car.position().x;
        }
        Destroy(&car.object());
    }
}
