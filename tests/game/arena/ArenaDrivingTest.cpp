/*
 * Drops machines into real arenas, drives them for a few seconds of simulated time and checks
 * where they end up and how far they lean. ArenaTest keeps one arena at a time: Enter replaces it,
 * and Drop and Start put cars into it with the gravity it asks for. ArenaDrivingTest repeats its
 * tests in each listed arena, while the others enter the loop or the court themselves. Cars don't
 * belong to the arena, so the tests destroy them on their own.
 */
#include "engine/physics/Layers.h"
#include "game/arena/ArenaController.h"
#include "game/arena/CustomArena.h"
#include "game/arena/ground/DestroyableGround.h"
#include "game/arena/props/Ball.h"
#include "game/cars/moves/Dash.h"
#include "game/cars/moves/Jump.h"
#include "game/cars/shots/SpawnController.h"
#include "tests/HeardLog.h"
#include "tests/game/cars/ProvingGround.h"

/// Every machine in the game's own arenas.
class ArenaTest : public WorldTest, protected ProvingGround {
protected:
    void Enter(const std::string& id) {
        if (arena) Destroy(&arena->object());
        // Time passes between the old arena and the new one, so that the destroyed one is gone
        // before its successor is set up in the same place.
        Pass(0.02f);
        arena = Copy(*Load<Object>("arenas/" + id)).Get<CustomArena>();
        arena->Setup();
        arena->SetSize(42);
    }
    Car& Drop(const std::string& machine, Vector2 place) {
        return Spawn(machine, place, 1, arena->_alternativeGravity);
    }
    /// In the place of player 1, on its wheels.
    Car& Start(const std::string& machine) {
        Vector3 place = arena->_spawnCoordinatePlayer1;
        // AuthoredArenasTest holds the start markers 1.9 above the ground, so taking that off puts
        // the machine at ground height. The half second afterwards lets it settle.
        Car& car = Drop(machine, place.flat() - Vector2{0, 1.9f});
        Pass(0.5f);
        return car;
    }

    CustomArena* arena = nullptr;
};

class ArenaDrivingTest : public ArenaTest, public testing::WithParamInterface<const char*> {
protected:
    ArenaDrivingTest() { Enter(GetParam()); }
};
// The arena's name becomes the end of the test's name, so it may hold only letters, digits and
// underscores. An arena that isn't listed here is not driven through by these tests.
INSTANTIATE_TEST_SUITE_P(, ArenaDrivingTest, testing::Values("pit", "hills", "platforms", "court", "loop"),
                         [](auto& info) { return info.param; });

TEST_P(ArenaDrivingTest, NobodyHangsAtAnEnd) {
    // A loop has a roof, and who stops in it clings there until he has backed all the way out.
    const bool isLoop = arena->_alternativeGravity;
    for (const std::string& machine : Machines())
        for (float end : {-1.0f, 1.0f}) {
            // It falls anyhow and then drives at the wall.
            float height = isLoop ? 2 : 8;
            Car& car = Drop(machine, {end * Random::Game().Range(17.0f, 27.0f), height});
            car.body()->angle(Random::Game().Range(0.0f, 360.0f));
            car.movementDirection(end);
            Pass(3);
            // After three seconds against the wall the car is let go, or backs out if it is a
            // loop. It then has 3 seconds to stand, or 6 in a loop, and a car that died doesn't
            // count as hanging.
            car.movementDirection(isLoop ? -end : 0);
            for (int i = 0; i < (isLoop ? 60 : 30) && !Stands(car) && !car.IsDead(); ++i) Pass(0.1f);
            EXPECT_TRUE(Stands(car) || car.IsDead()) << machine << " at " << car.position().x << ", "
                                                     << car.position().y << " leans by " << Tilt(car);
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
        // A machine that never reaches 16 leaves the loop at about 5 seconds and so fails here
        // too.
        EXPECT_LT(seconds, 3.5f) << machine;
        EXPECT_LT(steepest, 40) << machine;
        Destroy(&car.object());
    }
}

TEST_P(ArenaDrivingTest, NobodyStaysInACrater) {
    int tries = 0, stuck = 0;
    for (const std::string& machine : Machines())
        for (float direction : {-1.0f, 1.0f}) {
            // The blasts of the last round have ruined the ground, so each try needs a new arena.
            Enter(GetParam());
            float place = Random::Game().Range(-6.0f, 6.0f);
            Car& car = Drop(machine, {place, 4});
            Pass(1);
            for (int blast = 0; blast < 12; ++blast) {
                // Measured from the car's present height, so the blasts follow it down as it sinks
                // and the crater grows deeper.
                Vector2 middle = {place + Random::Game().Range(-4.0f, 4.0f), car.position().y - 2};
                for (auto* ground : arena->object().GetAllBelow<DestroyableGround>())
                    ground->RemoveGround(middle, 3.6f, 0.2f);
                Pass(0.2f);
            }
            car.movementDirection(direction);
            // Out means 9 further on in the driving direction: from place 3 to the left, that is
            // at -6 or beyond.
            auto isOut = [&] { return (car.position().x - place) * direction >= 9; };
            for (int i = 0; i < 50 && !isOut(); ++i) Pass(0.1f);
            ++tries;
            stuck += !isOut();
            Destroy(&car.object());
        }
    // Whole-number division lets a few random craters win: 26 tries allow 2 stuck cars, and fewer
    // than 13 allow none.
    EXPECT_LE(stuck, tries / 13);
}

TEST_F(ArenaTest, EveryMachineDrivesRoundBothLoopsAndGoesOn) {
    Enter("loop");
    for (const std::string& machine : Machines())
        for (float end : {-1.0f, 1.0f}) {
            SCOPED_TRACE(machine + (end < 0 ? " left" : " right"));
            Car& car = Drop(machine, {end * 12, 0.6f});
            car.movementDirection(end);
            // A car that tumbles through the air upside down doesn't count, it has to have its
            // wheels on the track. Steps of 0.02 seconds keep the short moment at the top from
            // being missed.
            auto isHeadOver = [&] { return Tilt(car) > 165 && !car.isInTheAirWithoutHysteresis(); };
            for (int i = 0; i < 200 && !isHeadOver(); ++i) Pass(0.02f);
            EXPECT_TRUE(isHeadOver());
            // Head over at this height means the roof of the loop and not a car flipped on the
            // floor.
            EXPECT_GT(car.position().y, 8);
            for (int i = 0; i < 17 && !Stands(car); ++i) Pass(0.1f);
            EXPECT_TRUE(Stands(car)) << "leans by " << Tilt(car);
            Destroy(&car.object());
        }
}

TEST_F(ArenaTest, NoJumpEndsOnTopOfALoop) {
    Enter("loop");
    Car& car = Start("Scout_I");
    car.jump()->StartUsing();
    float highest = 0;
    for (int i = 0; i < 30; ++i) {
        Pass(0.1f);
        highest = std::max(highest, car.position().y);
    }
    // The lower bound of 8 shows that the jump took place, the upper one of 12 that it ended below
    // the top.
    EXPECT_NEAR(highest, 10, 2);
    EXPECT_TRUE(Stands(car));
}

TEST_F(ArenaTest, TheBallSlipsAwayFromUnderACar) {
    for (const std::string& machine : Machines()) {
        Enter("court");
        Body& ball = *arena->object().GetBelow<Ball>()->Get<Body>();
        Pass(0.5f);
        Car& car = Drop(machine, ball.position() + Vector2{0, 1.8f});
        Pass(1.5f);
        EXPECT_TRUE(Stands(car)) << machine;
        EXPECT_EQ(ball.object().layer(), Layers::Named("Toys")) << "it can be played with again";
        Destroy(&car.object());
    }
}

TEST_F(ArenaTest, AWreckFallsOutOfALoop) {
    Enter("loop");
    Car& car = Drop("Tank_I", {0, 8});
    Pass(0.1f);
    car.Kill();
    Pass(0.5f);
    Body& wreck = *car.mainRigidbody();
    // Dying may have thrown the wreck about, so it starts again at rest under the roof, and what
    // follows is its fall alone.
    wreck.position({0, 8});
    wreck.velocity({});
    Pass(1.5f);
    EXPECT_LT(wreck.position().y, 3);
}

TEST_F(ArenaTest, TheBallStaysInTheCourtHoweverItIsKicked) {
    ArenaController::m_instance->m_spawnController = &Create<SpawnController>("Spawns");
    // Listens through all machines, so one line logged during any of the kicks fails the test at
    // its end.
    HeardLog log;
    for (const std::string& machine : Machines()) {
        SCOPED_TRACE(machine);
        Enter("court");
        Body& ball = *arena->object().GetBelow<Ball>()->Get<Body>();
        ball.object().position(Vector2{-8, 2.2f});
        Car& car = Start(machine);
        car.dash()->SetUnlocked(true);
        car.dash()->Use(1);
        Box way;
        for (int i = 0; i < 40; ++i) {
            Pass(0.1f);
            way.Add(ball.position());
        }
        EXPECT_GT(way.max.x, 15) << "it flies";
        EXPECT_LT(std::max(-way.min.x, way.max.x), 30);
        EXPECT_LT(way.max.y, 22);
        Destroy(&car.object());
    }
    EXPECT_EQ(log.lines, std::vector<std::string>());
}
