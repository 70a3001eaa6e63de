/*
 * Checks that a body keeps its mass, inertia and velocity while its shape, scale, kind or switches
 * change, and that broken numbers and outlines do no harm. Gravity is off in the fixture, so a
 * velocity comes just from what a test sets or pushes. Most tests change something, run one step
 * or a query so that the world takes it in, and then compare with a value worked out by hand.
 */
#include "tests/HeardLog.h"
#include "tests/engine/physics/Yard.h"

namespace {

class MassTest : public Yard {
protected:
    MassTest() { Physics::gravity({}); }

    // Gives a box of side 2 at the origin. Tests that need two boxes have to move one away before
    // the first step.
    static Body& MakeBox(float mass) {
        auto& box = Make<BoxCollider>("Box", {0, 0});
        box.size({2, 2});
        auto& body = box.object().Add<Body>();
        body.mass(mass);
        return body;
    }
};

TEST_F(MassTest, TheGivenMassStaysWhateverChanges) {
    Body& body = MakeBox(4);
    auto& box = *body.Get<BoxCollider>();
    // The changes add up: each one meets the body as the earlier ones left it. The empty first one
    // checks the untouched box.
    std::function<void()> changes[] = {[] {},
                                       [&] { box.size({5, 1}); },
                                       [&] { body.object().localScale({-2, 3}); },
                                       [&] { body.fixedRotation(true); },
                                       [&] { box.enabled(false); },
                                       [&] {
                                           body.kind(Body::Kind::Kinematic);
                                           Physics::Step(0.02f);
                                           body.kind(Body::Kind::Dynamic);
                                       },
                                       [&] {
                                           body.simulated(false);
                                           body.simulated(true);
                                       }};
    for (auto& change : changes) {
        change();
        Physics::Step(0.02f);
        // Clearing the velocity makes each check start from rest, so an impulse of 8 on a mass of
        // 4 gives exactly 2.
        body.velocity({});
        body.AddImpulse({8, 0});
        EXPECT_FLOAT_EQ(body.velocity().x, 2);
        EXPECT_EQ(body.mass(), 4);
    }
}

TEST_F(MassTest, AMovedCenterOfMassKeepsTheInertia) {
    // A square of side 2 and mass 6 has an inertia of 4 about its centre.
    for (float center : {0.0f, -1.2f, -2.0f}) {
        Body& body = MakeBox(6);
        body.centerOfMass({0, center});
        body.AddTorque(200);
        Physics::Step(0.02f);
        // A torque of 200 on an inertia of 4 for 0.02 s gives 1 radian, or 57.3 degrees, a second.
        // If the box's distance from the moved centre counted, a centre of -2 would make the
        // inertia 4 + 6 * 2 * 2 = 28 and the spin a seventh of that.
        EXPECT_NEAR(body.angularVelocity(), 200 / 4.0f * 0.02f * toDegrees, 0.01f);
        EXPECT_NEAR(Distance(body.worldCenterOfMass(), {0, center}), 0, 1e-5f);
        Destroy(&body.object());
    }
}

TEST_F(MassTest, ASpinningBodyKeepsItsVelocityWhenItsCollidersChange) {
    Body& body = MakeBox(6);
    body.centerOfMass({0, -1});
    auto& other = Make<BoxCollider>("Other", {3, 0}, &body.object());
    Physics::Step(0.02f);
    body.velocity({5, 0});
    body.angularVelocity(360);
    other.size({4, 1});
    // The result is not needed. A query has to see the new size, so it brings the change into the
    // world without a step that would move the body.
    Physics::Line({0, 0}, {1, 0});
    other.enabled(false);
    Physics::Line({0, 0}, {1, 0});
    // At 360 degrees a second, a point one unit from the centre of mass moves at 6.3 units a
    // second about it, so a centre that shifted with the colliders would show up here.
    EXPECT_EQ(body.velocity(), (Vector2{5, 0}));
    EXPECT_FLOAT_EQ(body.angularVelocity(), 360);
}

// A mass of 0 must neither be replaced in what the body reports nor stop it: 10 units a second for
// 0.02 s are 0.2.
TEST_F(MassTest, NoMassIsKeptButStillMoves) {
    Body& body = MakeBox(0);
    body.velocity({10, 0});
    Physics::Step(0.02f);
    EXPECT_EQ(body.mass(), 0);
    EXPECT_FLOAT_EQ(body.position().x, 0.2f);
}

TEST_F(MassTest, BrokenNumbersStayOutside) {
    HeardLog log;
    Body& body = MakeBox(1);
    body.velocity({NAN, 0});
    body.AddForce({0, INFINITY});
    body.object().position(Vector2{NAN, 0});
    Physics::Step(0.02f);
    EXPECT_EQ(body.position(), Vector2());
    EXPECT_EQ(body.object().position().flat(), Vector2());
    // One line for each of the three refused values; the step afterwards adds none.
    EXPECT_EQ(log.lines.size(), 3u);
}

TEST_F(MassTest, AnyOutlineWillDo) {
    std::vector<std::vector<Vector2>> outlines = {
        {},
        {{0, 0}},
        {{0, 0}, {1, 0}, {2, 0}},
        {{0, 0}, {0, 0}, {1e-4f, 0}, {1, 1e-6f}},
        {{0, 0}, {2, 2}, {2, 0}, {0, 2}},                                  // crosses itself
        {{0, 0}, {4, 0}, {4, 3}, {3, 3}, {3, 1}, {1, 1}, {1, 3}, {0, 3}},  // a cup
        {{NAN, 0}, {1, 0}, {1, 1}},
    };
    std::vector<Vector2> round;
    // Forty points 9 degrees apart go once round the circle, clockwise.
    for (int i = 0; i < 40; ++i) round.push_back(Vector2::FromAngle(static_cast<float>(i * -9)));
    outlines.push_back(round);
    for (auto& outline : outlines)
        for (auto kind : {Body::Kind::Dynamic, Body::Kind::Static})
            for (Vector2 scale : {Vector2{1, 1}, Vector2{-1, 1}, Vector2{0, 0}}) {
                auto& polygon = Make<PolygonCollider>("Polygon", {0, 0});
                polygon.points(outline);
                polygon.object().localScale(scale);
                polygon.object().Add<Body>().kind(kind);
                Physics::Step(0.02f);
                Destroy(&polygon.object());
            }
    // A ball lies in the cup.
    auto& cup = Make<PolygonCollider>("Cup", {0, 0});
    cup.points(outlines[5]);
    cup.object().Add<Body>().kind(Body::Kind::Kinematic);
    // The hollow between x = 1 and x = 3 must stay open down to the cup's floor at y = 1. The
    // first line ends just above the floor, the second just below.
    EXPECT_FALSE(Physics::Line({2, 2.9f}, {2, 1.1f}));
    EXPECT_TRUE(Physics::Line({2, 2.9f}, {2, 0.9f}));
}

TEST_F(MassTest, NoBlowMakesABodyFasterThanPhysicsCarries) {
    Body& light = MakeBox(0.5f);
    Body& heavy = MakeBox(14);
    // The boxes are 1.2 apart and the heavy one covers 1.6 in a step, so they touch after three
    // quarters of it.
    heavy.position({-3.2f, 0});  // so that they meet late in a step
    heavy.velocity({80, 0});
    heavy.detection(Body::Detection::Continuous);
    heavy.Get<BoxCollider>()->bounce(0.6f);
    Physics::Step(0.02f);
    // With a bounce of 0.6 the blow alone would give 1.6 * 80 * 14 / 14.5 = 124, so the result
    // shows the limit of 100.
    EXPECT_NEAR(light.velocity().x, 100, 0.1f);
}

}  // namespace
