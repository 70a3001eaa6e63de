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

    CustomArena* arena;
};
INSTANTIATE_TEST_SUITE_P(, ArenaDrivingTest, testing::Values("pit", "hills", "platforms"),
                         [](auto& info) { return info.param; });

TEST_P(ArenaDrivingTest, NobodyHangsAtAnEnd) {
    for (const std::string& machine : Machines())
        for (float end : {-1.0f, 1.0f}) {
            // It falls anyhow and then drives at the wall.
            Car& car = Spawn(machine, {end * Random::Game().Range(17.0f, 27.0f), 8});
            car.body()->angle(Random::Game().Range(0.0f, 360.0f));
            car.movementDirection(end);
            Pass(3);
            car.movementDirection(0);
            for (int i = 0; i < 30 && !Stands(car) && !car.IsDead(); ++i) Pass(0.1f);
            EXPECT_TRUE(Stands(car) || car.IsDead())
                << machine << " at " << car.position().x << " leans by " << Tilt(car);
            Destroy(&car.object());
        }
}

TEST_P(ArenaDrivingTest, IsCrossedWithoutAFlip) {
    for (const std::string& machine : Machines()) {
        Car& car = Start(machine);
        car.movementDirection(1);
        float seconds = 0, steepest = 0;
        for (; seconds < 5 && car.position().x < 16; seconds += 0.1f) {
            Pass(0.1f);
            steepest = std::max(steepest, Tilt(car));
        }
        EXPECT_LT(seconds, 3.5f) << machine;
        EXPECT_LT(steepest, 40) << machine;
        Destroy(&car.object());
    }
}

TEST_P(ArenaDrivingTest, NobodyStaysInACrater) {
    int tries = 0, stuck = 0;
    for (const std::string& machine : Machines())
        for (float direction : {-1.0f, 1.0f}) {
            Destroy(&arena->object());
            Pass(0.02f);
            arena = Copy(*Load<Object>(std::string("arenas/") + GetParam())).Get<CustomArena>();
            float place = Random::Game().Range(-6.0f, 6.0f);
            Car& car = Spawn(machine, {place, 4});
            Pass(1);
            for (int blast = 0; blast < 12; ++blast) {
                Vector2 middle = {place + Random::Game().Range(-4.0f, 4.0f), car.position().y - 2};
                for (auto* ground : arena->object().GetAllBelow<DestroyableGround>())
                    ground->RemoveGround(middle, 3.6f, 0.2f);
                Pass(0.2f);
            }
            car.movementDirection(direction);
            Pass(5);
            ++tries;
            stuck += (car.position().x - place) * direction < 9;
            Destroy(&car.object());
        }
    EXPECT_LE(stuck, tries / 13);
}
