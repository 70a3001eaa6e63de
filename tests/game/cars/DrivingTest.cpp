/*
 * Puts cars on made ground, lets simulated time pass and checks how they drive, land, turn to
 * their opponent and hold together. Most tests go through the machines of the proving ground and
 * destroy their cars after each round, so that the next one starts on an empty course. Facing is
 * tested apart from driving: it needs SetOpponents and depends on where the other car is, on how
 * the car itself is turned and on how long ago it last turned. The last test does random things to
 * two cars and watches where their bodies are.
 */
#include <cmath>

#include "engine/physics/BoxCollider.h"
#include "engine/physics/Layers.h"
#include "engine/physics/Physics.h"
#include "game/cars/moves/Jump.h"
#include "tests/game/cars/ProvingGround.h"

class DrivingTest : public WorldTest, protected ProvingGround {};

TEST_F(DrivingTest, ReachesItsTopSpeedBothWaysFacingEitherWay) {
    MakeGround({{-900, 0}, {900, 0}});
    for (const std::string& machine : Machines())
        for (int playerNumber : {1, 2})
            for (float direction : {1.0f, -1.0f}) {
                Car& car = Spawn(machine, {}, playerNumber);
                Pass(0.5f);
                car.movementDirection(direction);
                Pass(4);
                // The preset's speed is in degrees per second, and its value in radians is the
                // road speed to reach: 1000 would give about 17.5, with 0.87 either way allowed.
                float topSpeed = static_cast<float>(Preset(machine).speed) * toRadians;
                EXPECT_NEAR(car.mainRigidbody()->velocity().x, direction * topSpeed, 0.05f * topSpeed)
                    << machine << " of player " << playerNumber;
                car.movementDirection(0);
                Pass(3);
                EXPECT_LT(std::abs(car.mainRigidbody()->velocity().x), 1) << machine;
                Destroy(&car.object());
            }
}

TEST_F(DrivingTest, LandsOnItsWheelsHoweverItFalls) {
    MakePit(24);
    int drops = 0;
    int failures = 0;
    for (const std::string& machine : Machines())
        for (int drop = 0; drop < 12; ++drop, ++drops) {
            // Half of them beside the end, with the button held for a while
            float x = drop % 2 ? Random::Game().Range(18.0f, 24.0f) : 0;
            // Odd drops belong to player 2. Together with the three directions below, the twelve
            // drops go through the six combinations twice.
            Car& car = Spawn(machine, {x, 5}, 1 + drop % 2);
            car.body()->angle(Random::Game().Range(0.0f, 360.0f));
            car.movementDirection(static_cast<float>(drop % 3 - 1));
            Pass(2);
            car.movementDirection(0);
            // A car that is still getting up has up to two more seconds; one that stands ends the
            // wait at once.
            for (int i = 0; i < 20 && !Stands(car); ++i) Pass(0.1f);
            if (!Stands(car)) ++failures;
            Destroy(&car.object());
        }
    // One drop in twenty may fail, rounded down: five machines make 60 drops and may fail 3 times.
    EXPECT_LE(failures, drops / 20);
}

TEST_F(DrivingTest, FindsGroundFromTheRoofOfAnotherCar) {
    MakePit(60);
    for (const std::string& machine : Machines()) {
        Car& below = Spawn("Tank_IV");
        Car& car = Spawn(machine, {0.5f, 4}, 2);
        // It falls almost upside down onto the other car, half a unit off its middle, and has to
        // get off that roof within five seconds.
        car.body()->angle(170);
        Pass(5);
        EXPECT_FALSE(car.isInTheAirWithoutHysteresis()) << machine << " leans by " << Tilt(car);
        Destroy(&car.object());
        Destroy(&below.object());
    }
}

TEST_F(DrivingTest, FollowsHillsAndDitches) {
    std::vector<Vector2> surface;
    // Waves 28 long and 5 high, five of them between 0 and 140, so they meet the flat ends at
    // height 0. The steepest slope is 2.5 * pi / 14 = 0.56, about 29 degrees, which lies between
    // the limits of 15 and 60 below.
    for (float x = -20; x <= 160; x += 0.5f)
        surface.push_back({x, x < 0 || x > 140 ? 0 : 2.5f * (1 - std::cos(x * pi / 14))});
    MakeGround(surface);
    for (const std::string& machine : Machines()) {
        Car& car = Spawn(machine, {-10, 0});
        car.movementDirection(0.5f);
        float steepest = 0;
        // The car has at most 30 seconds. The loop ends a little past 140, so a car that gets
        // there has crossed the last hill.
        for (int i = 0; i < 300 && car.position().x < 145; ++i) {
            Pass(0.1f);
            steepest = std::max(steepest, Tilt(car));
        }
        EXPECT_GT(car.position().x, 140) << machine;
        EXPECT_GT(steepest, 15) << machine;
        EXPECT_LT(steepest, 60) << machine;
        Destroy(&car.object());
    }
}

TEST_F(DrivingTest, TurnsToAnOpponentThatPassedBehindIt) {
    MakePit(60);
    Car& car = Spawn("Damage_I");
    Car& other = Spawn("Scout_IV", {15, 0}, 2);
    SetOpponents(car, other);
    Pass(1);
    EXPECT_FALSE(car.isFlipped());
    EXPECT_EQ(car.direction(), 1);

    // The opponent is put on the other side at once, without driving past. Both cars then have to
    // turn, as each now has the other behind it.
    other.mainRigidbody()->position({-15, 2});
    Pass(0.7f);
    for (auto [one, direction] : {std::pair(&car, -1), std::pair(&other, 1)}) {
        EXPECT_EQ(one->isFlipped(), direction < 0);
        EXPECT_EQ(one->direction(), direction);
        EXPECT_TRUE(Stands(*one));
    }
    // Not again so soon
    other.mainRigidbody()->position({15, 2});
    // The two checks enclose the pause between turns: 0.2 seconds after the opponent is back the
    // car still faces the wrong way, and 0.3 seconds later it has turned.
    Pass(0.2f);
    EXPECT_TRUE(car.isFlipped());
    Pass(0.3f);
    EXPECT_FALSE(car.isFlipped()) << "its shots would fly off for long";
}

TEST_F(DrivingTest, TurnsToItsOpponentOnACeilingToo) {
    MakeGround({{-60, 80}, {60, 80}});  // from 80 down to -40
    Physics::gravity({0, 30});
    Car& car = Spawn("Damage_I", {0, -40 - 3.8f});
    // Gravity points up, so the car hangs with its wheels against the underside at -40. Turned by
    // 180 degrees, an unflipped car looks left, so it must be flipped to face the opponent at x =
    // 15.
    car.object().angle(180);
    Car& other = Spawn("Scout_IV", {15, -46}, 2);
    SetOpponents(car, other);
    Pass(1);
    EXPECT_FALSE(car.isInTheAir());
    EXPECT_TRUE(car.isFlipped()) << "its front is on the side of its opponent";
}

TEST_F(DrivingTest, StandingOnItsEndItDoesNotTurnItsBackToItsOpponent) {
    Physics::gravity({30, 0});  // holds it against a wall
    auto& wall = Create<BoxCollider>("Wall");
    wall.size({2, 80});
    // The wall is 2 wide, so its near face is at x = 5. Gravity pulls to the right and the car is
    // turned by 90 degrees, which sets its wheels against that face.
    wall.object().position({6, 0});
    wall.object().layer(Layers::Named("ArenaSurface"));
    Car& car = Spawn("Damage_I", {2.5f, 10});
    car.object().angle(90);
    Car& other = Spawn("Scout_IV", {15, 0}, 2);
    SetOpponents(car, other);
    Pass(0.5f);
    EXPECT_FALSE(car.isInTheAir());
    EXPECT_FALSE(car.isFlipped()) << "back on its wheels it could not fire for seconds";
}

TEST_F(DrivingTest, PushesHeadOnWithoutRearingUp) {
    MakePit(60);
    for (const std::string& machine : Machines())
        for (const char* other : {"Scout_I", "Tank_I"}) {
            Car& left = Spawn(machine, {-8, 0});
            Car& right = Spawn(other, {8, 0}, 2);
            left.movementDirection(1);
            right.movementDirection(-1);
            Pass(3);
            EXPECT_TRUE(Stands(left) && Stands(right)) << machine << " against " << other;
            // Still in their old order, so neither has climbed over the other or gone through it.
            EXPECT_LT(left.position().x, right.position().x);
            Destroy(&left.object());
            Destroy(&right.object());
        }
}

TEST_F(DrivingTest, StaysWholeWhateverIsDoneToIt) {
    MakePit(30);
    Car& one = Spawn("Scout_IV", {-10, 0});
    Car& other = Spawn("Tank_I", {10, 0}, 2);
    SetOpponents(one, other);
    // 10000 steps of 0.02 seconds make 200 seconds of play, with a new direction for each car
    // every 0.4 seconds.
    for (int step = 0; step < 10000; ++step) {
        for (Car* car : {&one, &other}) {
            Random& random = Random::Game();
            if (step % 20 == 0) car->movementDirection(static_cast<float>(random.Range(-1, 2)));
            // Start and stop are drawn independently, so a stop may come without a start and a
            // start may follow another.
            if (random.Range(0, 40) == 0) car->jump()->StartUsing();
            if (random.Range(0, 60) == 0) car->jump()->StopUsing();
            if (random.Range(0, 200) == 0)
                car->PushByForce({random.Range(0.0f, 20.0f), random.Range(0.0f, 10.0f)},
                                 random.Range(0, 2) * 2 - 1);
            if (random.Range(0, 400) == 0) car->Stun(0.3f);
            if (random.Range(0, 400) == 0) car->Freeze(0.3f);
        }
        Frame::Run(0.02);
        for (Car* car : {&one, &other})
            for (Body* body : car->bodies()) {
                Vector2 place = body->position();
                // The bodies are checked one by one, so a part that comes loose and flies off is
                // found even if the rest stays in place. A position that is not a number fails
                // too, because comparisons with it are false.
                ASSERT_TRUE(std::abs(place.x) < 40 && place.y > -2 && place.y < 100)
                    << "step " << step << ": " << place.x << ", " << place.y;
            }
    }
}
