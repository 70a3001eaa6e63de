#include <gmock/gmock.h>

#include "tests/engine/physics/Witness.h"
#include "tests/engine/physics/Yard.h"

namespace {

using testing::ElementsAre;
using Lines = std::vector<std::string>;

class TouchingTest : public Yard {
protected:
    TouchingTest() { Witness::lines.clear(); }
    ~TouchingTest() override { Witness::react = nullptr; }

    static Lines Step(int times = 1) {
        Witness::lines.clear();
        for (int i = 0; i < times; ++i) Physics::Step(0.02f);
        return std::exchange(Witness::lines, {});
    }

    static Object& MakeBall(std::string_view name, Vector2 position) {
        auto& ball = Make<CircleCollider>(name, position);
        ball.object().Add<Body>();
        ball.object().Add<Witness>();
        return ball.object();
    }
};

TEST_F(TouchingTest, ALandingIsToldToBothSidesOnce) {
    Object& floor = MakeGround({{-5, 0}, {0, 0}, {0.1f, 0}, {5, 0}}).object();
    floor.Add<Witness>();
    Object& ball = MakeBall("Ball", {0.05f, 0.55f});
    Lines lines;
    while (lines.empty()) lines = Step();
    EXPECT_THAT(lines, ElementsAre("Ground begin Ball", "Ball begin Ground"));
    const Contact& landing = ball.Get<Witness>()->last;
    EXPECT_EQ(landing.normal, (Vector2{0, 1}));
    EXPECT_NEAR(landing.relativeVelocity.y, -std::sqrt(2 * 30 * 0.05f), 0.7f);
    EXPECT_NEAR(landing.point().y, 0, 0.02f);

    EXPECT_THAT(Step(), ElementsAre("Ground stay Ball", "Ball stay Ground"));
    ball.position(Vector2{0, 10});
    EXPECT_THAT(Step(), ElementsAre("Ground end Ball", "Ball end Ground"));
}

}  // namespace
