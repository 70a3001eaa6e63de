/*
 * Tests jumps, dashes and stomps, first as pure movement and then as blows against a second car.
 * MovesTest runs bare physics with Pass. BlowTest adds a Config, the arena's controllers and an
 * opponent, records the shakes that moves send out, and uses Play, which also drives the spawn
 * controller. Heights, speeds and masses are read from the main rigidbody or the car's position.
 */
#include <cmath>

#include "engine/physics/Body.h"
#include "game/arena/ArenaController.h"
#include "game/cars/body/CarPartWheel.h"
#include "game/cars/moves/Dash.h"
#include "game/cars/moves/Jump.h"
#include "game/cars/moves/Stomp.h"
#include "game/cars/shots/SpawnController.h"
#include "game/cars/weapons/UltimateController.h"
#include "game/configuration/Config.h"
#include "tests/game/cars/ProvingGround.h"

class MovesTest : public WorldTest, protected ProvingGround {
protected:
    /// How high the car's body gets above its present place within two seconds.
    static float Rise(Car& car) {
        float start = car.position().y;
        float top = start;
        // 120 frames of a sixtieth make the two seconds. They also give the car time to land,
        // which the callers rely on before the next jump.
        for (int i = 0; i < 120; ++i) {
            Pass(1 / 60.0f);
            top = std::max(top, car.position().y);
        }
        return top - start;
    }
};

TEST_F(MovesTest, JumpsHigherWhileTheButtonIsHeld) {
    MakePit(60);
    for (const std::string& machine : Machines()) {
        Car& car = Spawn(machine);
        Pass(1);
        EXPECT_TRUE(car.jump()->Use());
        // The car is already in its jump, so a second use is refused.
        EXPECT_FALSE(car.jump()->Use());
        float tap = Rise(car);
        EXPECT_TRUE(Stands(car)) << machine;
        // Begins a press that is not ended, whereas Use above was a mere tap.
        car.jump()->StartUsing();
        float held = Rise(car);
        EXPECT_GT(tap, 2.3f) << machine;
        EXPECT_LT(tap, 4.5f) << machine;
        EXPECT_GT(held, tap * 1.5f) << machine;
        EXPECT_LT(held, 8.5f) << machine;
        Destroy(&car.object());
    }
}

TEST_F(MovesTest, LeavesASlopeAtARightAngle) {
    MakeGround({{-60, 30}, {60, -30}});
    Car& car = Spawn("Damage_I");
    Pass(0.8f);
    Vector2 before = car.mainRigidbody()->velocity();
    EXPECT_TRUE(car.jump()->Use());
    // Subtracting the speed from rolling downhill leaves the push of the jump alone. No frame runs
    // in between, so gravity has no part in it.
    Vector2 change = car.mainRigidbody()->velocity() - before;
    // The ground falls 60 over a width of 120, one down for two along, so (1, 2) stands at a right
    // angle to it.
    EXPECT_NEAR(change.Angle(), Vector2(1, 2).Angle(), 0.5f);
    EXPECT_NEAR(change.Length(), 22, 0.1f);
}

TEST_F(MovesTest, DashesAsOnePieceAndKeepsPartOfItsSpeed) {
    MakePit(200);
    for (int playerNumber : {1, 2})
        for (int direction : {1, -1}) {
            Car& car = Spawn("Damage_I", {}, playerNumber);
            Pass(1);
            // A locked dash ignores its use, and unlocking takes effect at once.
            car.dash()->SetUnlocked(false);
            car.dash()->Use(direction);
            EXPECT_FALSE(car.dash()->isMovementUsing());
            car.dash()->SetUnlocked(true);
            car.dash()->Use(direction);
            Pass(0.15f);
            EXPECT_NEAR(car.mainRigidbody()->velocity().x, static_cast<float>(direction) * 60, 1);
            // Player 2 is mirrored and faces left, so forward is 1 for the first player and -1 for
            // the second.
            EXPECT_EQ(car.dash()->isForwardDashing(), (playerNumber == 1) == (direction == 1));
            EXPECT_TRUE(car.isFixedJointWheels());
            Pass(0.12f);
            EXPECT_FALSE(car.dash()->isMovementUsing());
            // 0.27 s after the start the dash is over and 24 of the 60 are left, two fifths.
            EXPECT_NEAR(car.mainRigidbody()->velocity().x, static_cast<float>(direction) * 24, 3);
            EXPECT_FLOAT_EQ(car.mainRigidbody()->mass(), 75);
            for (CarPartWheel* wheel : car.wheels()) EXPECT_FLOAT_EQ(wheel->_rigidbody->mass(), 12);
            Pass(2);
            EXPECT_TRUE(Stands(car));
            Destroy(&car.object());
        }
}

/// With what moves release in a fight.
class BlowTest : public MovesTest {
protected:
    // The members are ready by now, in their order of declaration: the config, then both cars. The
    // listener is added before the cars drop to the ground, so a shake from that landing would
    // show up in the tests' exact lists.
    BlowTest() {
        while (!config.loaded) Frame::RunDriven();
        MakePit(60);
        ArenaController& arena = *ArenaController::m_instance;
        arena.m_pool = &Create<Pool>("Pool");
        arena.m_spawnController = &Create<SpawnController>("SpawnController");
        arena.ultimateController = &Create<UltimateController>("UltimateController");
        arena._player1Car = &car;
        arena._player2Car = &other;
        EventManager::AddListener(this, &BlowTest::OnShake);
        Play(0.5f);
    }
    // The event manager holds this object's address, which must not outlast the test.
    ~BlowTest() override { EventManager::RemoveListener(this, &BlowTest::OnShake); }

    void OnShake(const AddShake& shake) { shakes.push_back(shake.shakeAmount); }

    // Pass with the spawn controller's update before each frame, which the disabled arena does not
    // provide. Even the shortest time above 0 runs one frame.
    static void Play(float seconds) {
        for (float time = 0; time < seconds; time += 1 / 60.0f) {
            ArenaController::m_instance->m_spawnController->CustomFixedUpdate();
            Frame::RunDriven();
        }
    }

    Config& config = Create<Config>("Config");
    Car& car = Spawn("Scout_IV");
    Car& other = Spawn("Tank_I", {12, 0}, 2);
    std::vector<AddShake::ShakeAmount> shakes;
};

TEST_F(BlowTest, ADashIntoACarStopsWithOneBlow) {
    car.dash()->Use(1);
    Play(1);
    EXPECT_FALSE(car.dash()->isMovementUsing());
    EXPECT_LT(std::abs(car.mainRigidbody()->velocity().x), 8);
    EXPECT_EQ(shakes, std::vector{AddShake::ShakeAmount::Medium});
    // Exactly one blow: a second contact in the same dash would take the damage twice and add
    // another shake.
    EXPECT_FLOAT_EQ(other._health(), 1000 - car.dash()->damage());
    EXPECT_GT(car.dash()->damage(), 100);
    EXPECT_FLOAT_EQ(car._health(), 1000);
    EXPECT_EQ(car.dash()->usageCount(), 1);
}

TEST_F(BlowTest, AStompComesOutOfAJumpAndBlocksTheNext) {
    // On the ground the stomp button starts a jump; pressed again in the air, it starts the stomp
    // itself.
    car.stomp()->StartUsing();
    EXPECT_TRUE(car.jump()->isMovementUsing());
    Play(0.3f);
    car.stomp()->StartUsing();
    EXPECT_TRUE(car.stomp()->isMovementUsing());
    Play(0.3f);
    EXPECT_FALSE(car.stomp()->isMovementUsing());
    EXPECT_EQ(shakes, std::vector{AddShake::ShakeAmount::Strong});
    EXPECT_LT(other._health(), 1000);
    // The opponent stands 12 away, so it feels the stomp but not with full force.
    EXPECT_GT(other._health(), 1000 - car.stomp()->damage());
    // The jump stays blocked just after the landing and is free again a second later.
    EXPECT_FALSE(car.jump()->Use());
    Play(1);
    EXPECT_TRUE(car.jump()->Use());
}

TEST_F(BlowTest, AStompOnTheRoofEndsTheJumpHoweverOftenTheButtonIsPressed) {
    car.jump()->Use();
    Play(0.3f);
    car.body()->angle(180);
    // Each round is one frame, so the button is pressed anew 24 times within 0.4 s. None of these
    // presses may start a second stomp or keep the first from ending.
    for (int i = 0; i < 24; ++i) {
        car.stomp()->Use();
        Play(0.01f);
    }
    EXPECT_FALSE(car.stomp()->isMovementUsing());
    EXPECT_EQ(shakes, std::vector{AddShake::ShakeAmount::Strong});
    Play(3);
    EXPECT_TRUE(Stands(car)) << "leans by " << Tilt(car);
}

TEST_F(BlowTest, DyingInADashLeavesAWreckWithWeight) {
    car.dash()->Use(-1);
    Play(0.1f);
    car.SetCurrentHealth(0);
    // Health of 0 takes effect in the frames that follow, in the middle of the dash. The wreck
    // must then be subject to full gravity, with its wheels simulated.
    Play(0.1f);
    EXPECT_FLOAT_EQ(car.mainRigidbody()->mass(), 62);
    for (Body* body : car.bodies()) EXPECT_FLOAT_EQ(body->gravityScale(), 1);
    for (CarPartWheel* wheel : car.wheels()) EXPECT_TRUE(wheel->_rigidbody->simulated());
}
