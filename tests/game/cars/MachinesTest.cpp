/*
 * Walks through all machines that have a body and checks that their data can carry the game's
 * rules: the parts are complete, the wheels are mirror images, the hull reaches beyond them, and a
 * turn arrives at the car. The checks look at a copy of the listed body, which is destroyed before
 * the next machine's turn.
 */
#include "engine/physics/CircleCollider.h"
#include "engine/physics/PolygonCollider.h"
#include "game/cars/assembly/CarBodies.h"
#include "game/cars/body/AnimatedCar.h"
#include "game/cars/body/CarPartWheel.h"
#include "tests/game/cars/ProvingGround.h"

/// What a new machine's page of data must hold.
class MachinesTest : public WorldTest, protected ProvingGround {};

TEST_F(MachinesTest, AreCompleteAndEvenlyBuilt) {
    for (const std::string& machine : Machines()) {
        SCOPED_TRACE(machine);
        Car* listed = Load<CarBodies>("Car Bodies")->GetBody(machine);
        ASSERT_TRUE(listed) << "not in \"Car Bodies\"";
        Car& car = Copy(*listed);

        EXPECT_EQ(car.Slots().size(), 3u);
        int bodies = 0;
        for (auto& part : car.Parts()) {
            // Adds 1 for a body and 0 for another part, so that two bodies are noticed as well as
            // none.
            bodies += part->_partType == CarPart::PartType::Body;
            EXPECT_TRUE(part->_rigidbody && part->partCollider());
        }
        EXPECT_EQ(bodies, 1);

        // Turning round swaps the wheels, so they must be alike.
        auto wheels = car.wheels();
        // Stops the test here, since the lines below index both wheels.
        ASSERT_EQ(wheels.size(), 2u);
        Vector3 rear = wheels[0]->object().localPosition(), front = wheels[1]->object().localPosition();
        EXPECT_EQ(rear, Vector3(-front.x, front.y, front.z));
        EXPECT_EQ(wheels[0]->radius(), wheels[1]->radius());

        // The foremost points are bumpers at the height of the hubs.
        auto* hull = car.body()->Get<PolygonCollider>();
        Box box;
        for (Vector2 point : hull->points()) box.Add(point);
        for (Vector2 point : hull->points())
            if (point.x == box.min.x || point.x == box.max.x) {
                EXPECT_LE(point.y, 0);
            }
        // The hull must touch an obstacle before the front wheel does.
        EXPECT_LT(wheels[1]->object().localPosition().x + wheels[1]->radius(), box.max.x);

        car.isFlipped(true);
        car.animatedCar()->OnFlipUpdated();
        EXPECT_EQ(car.direction(), -1) << "the turn doesn't reach the car";
        car.mode(GameplayElementMode::UI);
        Destroy(&car.object());
    }
}
