/*
 * Drives cars over flat and hilly ground and checks their speed, height, symmetry and what is
 * attached to them. Each test lays its ground first, drops a car onto it and drives it, by time or
 * by single steps of 0.02 s, before it compares places and speeds. The side a car faces is the
 * sign of its object's x scale and is separate from the direction given to Drive. Tests that need
 * several cars destroy one before making the next, so that they cannot meet.
 */
#include "engine/physics/FixedJoint.h"
#include "tests/engine/physics/Yard.h"

namespace {

// A turning rate that serves as a road speed: 1200 degrees are 20.9 radians, and a wheel of radius
// 1 that rolls without slipping covers 20.9 units a second.
constexpr float topSpeed = 1200 * toRadians;

/// Gentle hills with a point every unit, the same to both sides.
std::vector<Vector2> Hills() {
    std::vector<Vector2> surface;
    // The cosine gives -x and x the same height, between 0 and 4, which the mirrored run depends
    // on.
    for (float x = -200; x <= 200; ++x) surface.push_back({x, 2 - 2 * std::cos(x * 0.2f)});
    return surface;
}

TEST_F(Yard, ACarDrivesBothWaysFacingEitherWay) {
    MakeGround({{-400, 0}, {400, 0}});
    for (float facing : {1.0f, -1.0f})
        for (float direction : {1.0f, -1.0f}) {
            Car car = MakeCar({0, 2});
            car.object().localScale({facing, 1});
            car.Drive(direction);
            Run(4);
            // The sign comes from the direction alone: a car that faces left and drives right must
            // reach the same speed in reverse.
            EXPECT_NEAR(car.body.velocity().x, direction * topSpeed, 0.05f * topSpeed)
                << "facing " << facing << ", driving " << direction;
            Destroy(&car.object());
        }
}

TEST_F(Yard, WheelsRollOverFlatGroundWithoutAJolt) {
    std::vector<Vector2> surface;
    // Half a unit between points makes the wheels cross an inner corner about 40 times a second at
    // full speed, and none of these may lift them.
    for (float x = -10; x <= 200; x += 0.5f) surface.push_back({x, 0});
    MakeGround(surface);
    Car car = MakeCar({0, 1.9f});
    car.Drive(1);
    Run(2);
    for (int i = 0; i < 200; ++i) {
        Physics::Step(0.02f);
        for (WheelJoint* wheel : car.wheels) EXPECT_NEAR(wheel->object().position().y, 1, 0.01f);
    }
}

TEST_F(Yard, TheMirroredRunIsTheMirrorImage) {
    struct {
        std::vector<Vector2> surface;
        // The largest distance allowed between a place of one run and the mirrored place of the
        // other.
        float tolerance;
    } grounds[] = {{{{-200, 0}, {200, 0}}, 0.02f},
                   // Where a wheel touches two edges, the world solves the left one first.
                   {Hills(), 1}};
    for (auto& [surface, tolerance] : grounds) {
        Object& ground = MakeGround(surface).object();
        std::vector<Vector2> places[2];
        for (int side : {0, 1}) {
            // The second run flips the facing, the crate's side and the drive. Multiplying x by
            // the sign again when a place is stored lays both runs over each other.
            float sign = side ? -1 : 1;
            Car car = MakeCar({0, 3});
            car.object().localScale({sign, 1});
            // More than two points means the hills, which are 2 - 2 * cos(4) = 3.3 high at x = 20,
            // so the crate has to start higher there than on the flat.
            auto& crate = Make<BoxCollider>("Crate", {sign * 20, surface.size() > 2 ? 5 : 0.5f});
            crate.object().Add<Body>().mass(10);
            car.Drive(sign);
            for (int i = 0; i < 150; ++i) {
                Physics::Step(0.02f);
                Vector2 place = car.body.position();
                places[side].push_back({sign * place.x, place.y});
            }
            Destroy(&car.object());
            Destroy(&crate.object());
        }
        Destroy(&ground);
        for (size_t i = 0; i < places[0].size(); ++i)
            ASSERT_LT(Distance(places[0][i], places[1][i]), tolerance) << "after " << i << " steps";
    }
}

TEST_F(Yard, ACarTurnsRoundAtFullSpeedWithoutAJolt) {
    MakeGround({{-400, 0}, {400, 0}});
    Car car = MakeCar({0, 2});
    car.Drive(1);
    Run(3);
    Vector2 velocity = car.body.velocity();
    Vector2 place = car.body.position();
    float rear = car.wheels[0]->object().position().x - place.x;
    car.object().localScale({-1, 1});
    // Compared before any step runs: mirroring itself must leave the hull's place and velocity
    // exactly alone and just swap the wheels' sides.
    EXPECT_EQ(car.body.velocity(), velocity);
    EXPECT_EQ(car.body.position(), place);
    EXPECT_FLOAT_EQ(car.wheels[0]->object().position().x - place.x, -rear);
    for (int i = 0; i < 50; ++i) {
        Physics::Step(0.02f);
        // Drive still holds 1, so the car goes on to the right, now backwards, without losing
        // speed.
        EXPECT_NEAR(car.body.velocity().x, velocity.x, 0.5f);
        EXPECT_NEAR(car.body.position().y, place.y, 0.05f);
    }
    // Mirrored hulls hit with their mirrored nose.
    car.Drive(-1);
    Run(4);
    EXPECT_NEAR(car.body.velocity().x, -topSpeed, 0.05f * topSpeed);
}

TEST_F(Yard, ACarStillDrivesAfterItsGroundWasRebuiltManyTimes) {
    auto& ground = MakeGround(Hills());
    Car car = MakeCar({0, 3});
    for (int i = 0; i < 200; ++i) {
        auto points = Hills();
        points.push_back({200, -30});
        points.push_back({-200, -30});
        // Each pass starts from fresh hills and dents one point, at x = i - 100. The dent wanders
        // from -100 to 99 and lies under the car's starting place at i = 100.
        points[static_cast<size_t>(i + 100)].y -= 0.5f;
        ground.points(points);
        Physics::Step(0.02f);
    }
    car.Drive(1);
    float start = car.body.position().x;
    Run(3);
    EXPECT_GT(car.body.position().x, start + 30);
}

TEST_F(Yard, ACarStandsStillWhateverTheStepsLastAndItsWeaponDoes) {
    MakeGround({{-400, 0}, {400, 0}});
    Car car = MakeCar({0, 2});
    auto& gun = Make<BoxCollider>("Gun", {1, 2}, &car.object());
    gun.isTrigger(true);
    Run(2);
    Vector2 place = car.body.position();
    for (int i = 0; i < 200; ++i) {
        gun.object().localAngle(static_cast<float>(i));
        // Every third step is nearly without length, and the gun turns by a degree before each
        // one. Neither may set the standing car in motion.
        Physics::Step(i % 3 ? 0.02f : 1e-8f);
        ASSERT_LT(car.body.velocity().Length(), 0.05f) << i;
    }
    EXPECT_NEAR(Distance(car.body.position(), place), 0, 0.02f);
}

TEST_F(Yard, WhatIsFixedToACarRidesAndTurnsWithIt) {
    MakeGround({{-400, 0}, {400, 0}});
    Car car = MakeCar({0, 2});
    car.Drive(1);
    Run(2);
    auto& mine = Make<CircleCollider>("Mine", car.body.position() + Vector2{2, 1.5f});
    auto& body = mine.object().Add<Body>();
    auto& joint = mine.object().Add<FixedJoint>();
    joint.connected(&car.body);
    // Gives the mine's place in the car's own coordinates. These include the mirroring, so the
    // result stays the same when the car turns and the mine changes sides in the world.
    auto place = [&] { return car.object().toWorld().Inverse().Point(body.position()); };
    Vector2 start = place();
    Run(1);
    EXPECT_NEAR(Distance(place(), start), 0, 0.02f);
    car.object().localScale({-1, 1});
    Physics::Step(0.02f);
    EXPECT_NEAR(Distance(place(), start), 0, 0.02f);
    EXPECT_GT(car.body.velocity().x, 0.9f * topSpeed);
    Destroy(&joint);
    // Without the joint the mine has no speed to the right, so in 0.2 s the car gets about 4 units
    // ahead of it.
    body.velocity({0, 30});
    Run(0.2f);
    EXPECT_GT(Distance(place(), start), 1);
}

TEST_F(Yard, AWheelWithoutItsJointRollsAway) {
    MakeGround({{-400, 0}, {400, 0}});
    Car car = MakeCar({0, 2});
    Run(1);
    car.wheels[1]->enabled(false);
    // The freed wheel gets its own speed while the car stands: 20 units a second for 0.5 s take it
    // about 10 units away.
    car.wheels[1]->body()->velocity({20, 0});
    Run(0.5f);
    EXPECT_GT(car.wheels[1]->object().position().x, car.body.position().x + 5);
    EXPECT_LT(car.body.position().y, 1.8f) << "the nose drops";
}

}  // namespace
