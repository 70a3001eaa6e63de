/*
 * Checks arena props in a bare world, without a fight: lifts that travel between two points and
 * carry cars, and balls that are pushed by shots. The props are built from JSON text, so each test
 * states just the fields it needs.
 */
#include "engine/base/Format.h"
#include "engine/physics/Physics.h"
#include "game/arena/props/Ball.h"
#include "game/cars/shots/WeaponProjectile.h"
#include "game/core/TimeController.h"
#include "tests/Written.h"
#include "tests/game/cars/ProvingGround.h"

class PropsTest : public WorldTest, protected ProvingGround {
protected:
    /// A lift from height 0 to 8 that waits a second, moves for four, waits for two.
    static Object& MakeLift(const char* more = "") {
        // Braces are doubled because Format reads single ones as placeholders. The extra text
        // lands right after a value, so it has to begin with a comma. The box reaches from 2 below
        // the platform to its own height, so the platform's position is also the height of its
        // surface.
        return *Written(Format(R"({{ "children": [
            {{ "name": "Down", "position": [50, 0] }}, {{ "name": "Up", "position": [50, 8] }},
            {{ "name": "Platform", "tag": "Floor", "layer": "ArenaSurface",
              "MovingPlatform": {{ "_point1": "../Down", "_point2": "../Up", "_platform": "." {0} }},
              "Body": {{ "kind": "Kinematic" }},
              "BoxCollider": {{ "size": [12, 2], "offset": [0, -1], "friction": 1 }} }} ] }})",
                               more))
                    .Child("Platform");
    }
};

TEST_F(PropsTest, PlatformsGoAndReturnAndWaitAtBothEnds) {
    Object& lift = MakeLift();
    Object& once = MakeLift(R"(, "m_oneTime": true)");
    Object& still = MakeLift(R"(, "_moveTime": 0)");
    struct {
        // The lift rises from second 1 to 5, waits until 7, sinks until 11 and waits until 13. At
        // 3 and 9 it is halfway, at height 4. The one-time lift stays at 8, and the one without a
        // move time never leaves 0.
        float time, height, heightOnce;
    } moments[] = {{0.9f, 0, 0}, {3, 4, 4},     {5.1f, 8, 8}, {6.8f, 8, 8},
                   {9, 4, 8},    {11.1f, 0, 8}, {12.8f, 0, 8}};
    float passed = 0;
    for (auto [time, height, heightOnce] : moments) {
        Pass(time - passed);
        passed = time;
        EXPECT_NEAR(lift.position().y, height, 0.3f) << time;
        EXPECT_NEAR(once.position().y, heightOnce, 0.3f) << time;
        EXPECT_EQ(still.position().y, 0);
    }
}

TEST_F(PropsTest, PlatformsCarryCarsAndStandStillInAPause) {
    Object& lift = MakeLift();
    Car& car = Spawn("Damage_I", {50, 0});
    Pass(4);
    float height = lift.position().y;
    EXPECT_GT(height, 4);
    EXPECT_NEAR(car.position().y - height, 1.9f, 0.4f);

    Find<TimeController>()->Pause();
    // Without the pause this second would carry the lift up to its end.
    Pass(1);
    EXPECT_NEAR(lift.position().y, height, 0.2f);
}

TEST_F(PropsTest, ShotsPushBalls) {
    Physics::gravity({});
    Object& toy = Written(R"({ "position": [0, 5], "tag": "Ball", "layer": "Toys",
        "Body": { "mass": 4 }, "CircleCollider": { "radius": 1.5 },
        "Ball": { "m_body": ".", "m_projectilesForceRatio": 2 } })");
    auto& shot = *Copy(*Load<Object>("shots/pellet")).Get<WeaponProjectile>();
    shot.object().position({-1, 5});
    shot.body()->velocity({20, 0});
    // The collision is reported directly and no time passes, so only the push counts: the shot's
    // momentum times the ratio of 2, divided by the ball's mass of 4.
    toy.Get<Ball>()->OnCollision(shot);
    EXPECT_NEAR(toy.Get<Body>()->velocity().x, 20 * shot.body()->mass() * 2 / 4, 0.001f);
}
