#include "tests/engine/physics/Yard.h"

namespace {

constexpr float topSpeed = 1200 * toRadians;

TEST_F(Yard, ACarDrivesBothWaysFacingEitherWay) {
    MakeGround({{-400, 0}, {400, 0}});
    for (float facing : {1.0f, -1.0f})
        for (float direction : {1.0f, -1.0f}) {
            Car car = MakeCar({0, 2});
            car.object().localScale({facing, 1});
            car.Drive(direction);
            Run(4);
            EXPECT_NEAR(car.body.velocity().x, direction * topSpeed, 0.05f * topSpeed)
                << "facing " << facing << ", driving " << direction;
            Destroy(&car.object());
        }
}

}  // namespace
