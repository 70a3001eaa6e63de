#include "game/arena/CustomArena.h"
#include "tests/game/bots/SparringTest.h"

class MovementTest : public SparringTest {
protected:
    /// Which way it drives after one thought.
    float Drive() {
        own->movementDirection(0);
        Think();
        return own->movementDirection();
    }
};

TEST_F(MovementTest, KeepsTheDistanceThatItPlanned) {
    Plant("\"ContinuousMoveToTargetAction\"");
    auto want = [&](float near, float far) {
        context->targetNearDistance = near;
        context->targetFarDistance = far;
    };
    want(10, 20);
    EXPECT_EQ(Drive(), 1);
    want(25, 40);
    EXPECT_EQ(Drive(), 0);
    want(40, 50);
    EXPECT_EQ(Drive(), -1);
    context->minWallDistanceSqr = 10000;
    EXPECT_EQ(Drive(), 1) << "out of the corner";
    context->minWallDistanceSqr = 100;
    EXPECT_EQ(Drive(), 1) << "until it is past its opponent";
    want(25, 40);
    EXPECT_EQ(Drive(), 0) << "or far enough away";
    want(40, 50);
    EXPECT_EQ(Drive(), -1);

    context->absoluteLocation = true;
    want(own->position().x + 5, own->position().x + 8);
    EXPECT_EQ(Drive(), 1);
    opponent->Kill();
    EXPECT_EQ(Drive(), 0);
}

TEST_F(MovementTest, StaysOutOfWhatHurts) {
    Plant("\"ContinuousMoveToTargetAction\"");
    context->targetFarDistance = 20;
    Object& lava = CreateObject("Lava");
    arena->_dangerAreas = {{&lava, 4}};
    lava.position(Vector3(own->position().x + 8, 0, 0));
    EXPECT_EQ(Drive(), 0) << "it waits before it";
    lava.position(Vector3(own->position().x + 2, 0, 0));
    EXPECT_EQ(Drive(), -1) << "out by the shorter way";
    lava.position(Vector3(own->position().x - 2, 0, 0));
    EXPECT_EQ(Drive(), 1);
    settings.ignoreLava = true;
    lava.position(Vector3(own->position().x + 2, 0, 0));
    EXPECT_EQ(Drive(), 1);
}

TEST_F(MovementTest, FleesFromDeathWallsOnceTheyMove) {
    Plant("\"MoveFromWallAction\"");
    arena->_deathwallLeft->position(Vector3(own->position().x - 8, 0, 0));
    EXPECT_EQ(Drive(), 0);
    arena->_deathwallLeft->active(true);
    EXPECT_EQ(Drive(), 1);
    arena->_deathwallLeft->position(Vector3(own->position().x + 8, 0, 0));
    EXPECT_EQ(Drive(), -1);
    arena->_deathwallLeft->position(Vector3(own->position().x + 12, 0, 0));
    EXPECT_EQ(Drive(), 0);
}
