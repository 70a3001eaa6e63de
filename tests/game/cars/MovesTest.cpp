#include <cmath>

#include "engine/physics/Body.h"
#include "game/cars/body/CarPartWheel.h"
#include "game/cars/moves/Dash.h"
#include "game/cars/moves/Jump.h"
#include "game/cars/moves/Stomp.h"
#include "tests/game/cars/ProvingGround.h"

class MovesTest : public WorldTest, protected ProvingGround {
protected:
    /// How high the car's body gets above its present place within two seconds.
    static float Rise(Car& car) {
        float start = car.position().y;
        float top = start;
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
        EXPECT_FALSE(car.jump()->Use());
        float tap = Rise(car);
        EXPECT_TRUE(Stands(car)) << machine;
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
    Vector2 change = car.mainRigidbody()->velocity() - before;
    EXPECT_NEAR(change.Angle(), Vector2(1, 2).Angle(), 0.5f);
    EXPECT_NEAR(change.Length(), 22, 0.1f);
}
