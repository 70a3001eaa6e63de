/*
 * Compares where bodies are in the world with where their objects are shown when frames and fixed
 * steps run at different rates. The fixture creates a component that steps the world in each fixed
 * step, and the tests advance it by running frames. Its static pace stretches the steps or, at 0,
 * pauses the world, and its static list records a watched body. Both outlive a single test, so the
 * fixture resets the pace and the crash run clears the list.
 */
#include "engine/objects/Asset.h"
#include "engine/objects/Known.h"
#include "tests/engine/physics/Yard.h"

namespace {

/// Steps the world last in each fixed step, as a game does.
class WorldStep : public Component {
public:
    static constexpr int order = 1000;
    // Factor on the step's length. At 0 the world is still stepped, but no time passes in it.
    static inline float pace = 1;
    static inline std::vector<Vector2> places;  // of the watched body after each step
    Ref<Body> watched;
    void OnFixedStep() override {
        Physics::Step(Clock::fixedStep * pace);
        // Just the crash runs set a watched body, and it goes away with their arena.
        if (watched) places.push_back(watched->position());
    }
};
const Known<WorldStep> known("WorldStep");

class PlacesTest : public Yard {
protected:
    PlacesTest() {
        Physics::gravity({});
        WorldStep::pace = 1;
        Create<WorldStep>("WorldStep");
    }

    static Body& MakeFlyer(Vector2 velocity) {
        auto& body = Make<Body>("Flyer", {0, 0});
        body.object().Add<CircleCollider>();
        body.velocity(velocity);
        return body;
    }
};

TEST_F(PlacesTest, ObjectsAreShownBetweenTheLastTwoSteps) {
    Body& flyer = MakeFlyer({50, 0});
    Frame::RunDriven(10);
    // After 10/60 s, 8 steps of 0.02 s have run: the picture lags one step behind.
    EXPECT_NEAR(flyer.position().x, 8, 1e-4f);
    EXPECT_NEAR(flyer.object().position().x, 50 * (10 / 60.0f - 0.02f), 1e-3f);
    WorldStep::pace = 0;
    // Three frames are 0.05 s and hold two steps without length. The picture then lies between two
    // equal places and has caught up.
    Frame::RunDriven(3);
    EXPECT_EQ(flyer.object().position().x, flyer.position().x);
}

TEST_F(PlacesTest, OnlyWhatCodeWritesIsTakenOver) {
    Body& flyer = MakeFlyer({50, 20});
    Body& twin = MakeFlyer({50, 20});
    for (int i = 0; i < 30; ++i) {
        Frame::RunDriven();
        // The shown position lags behind the body. Writing the angle must not carry that old
        // position into the body, or the flyer would fall behind its untouched twin.
        flyer.object().angle(static_cast<float>(i));
        ASSERT_EQ(flyer.position(), twin.position());
    }
    EXPECT_EQ(flyer.angle(), 29);
    EXPECT_EQ(flyer.velocity(), twin.velocity());
    flyer.object().position(Vector2{100, 0});
    EXPECT_EQ(flyer.position(), (Vector2{100, 0}));
    EXPECT_EQ(flyer.velocity(), twin.velocity());
    Frame::RunDriven();
    // After a jump the object must not be shown on its way from the old place to the new one.
    EXPECT_GE(flyer.object().position().x, 100);
}

TEST_F(PlacesTest, BodiesBelowAMovedObjectGoWithItAndOtherwiseKeepTheirOwnPlace) {
    Body& parent = MakeFlyer({10, 0});
    Body& child = Make<Body>("Child", {0, 5}, &parent.object());
    Frame::RunDriven(60);
    EXPECT_EQ(child.position(), (Vector2{0, 5}));
    EXPECT_EQ(child.object().position().flat(), (Vector2{0, 5}));
    Vector2 apart = child.position() - parent.position();
    // The parent has flown to about {10, 0} while the child stayed at {0, 5}. Writing the parent's
    // place shifts both alike, so the child lands near {-10, 105}.
    parent.object().position(Vector2{0, 100});
    EXPECT_EQ(parent.position(), (Vector2{0, 100}));
    EXPECT_NEAR(Distance(child.position() - parent.position(), apart), 0, 1e-4f);
}

TEST_F(PlacesTest, ACarThatIsMirroredBetweenStepsKeepsItsExactPlaces) {
    Car car = MakeCar({0, 0});
    // Hull and wheels get the same speed, so without ground or gravity the car flies on as a
    // whole.
    for (Body* body : {&car.body, car.wheels[0]->body(), car.wheels[1]->body()}) body->velocity({20, 0});
    Frame::RunDriven(10);
    Vector2 place = car.body.position();
    Vector2 rear = car.wheels[0]->body()->position() - place;
    // Makes sure that the object really is shown away from its body; otherwise the checks below
    // would prove nothing.
    ASSERT_NE(car.object().position().flat(), place);
    car.object().localScale({-1, 1});
    EXPECT_EQ(car.body.position(), place);
    EXPECT_NEAR(car.wheels[0]->body()->position().x - place.x, -rear.x, 1e-4f);
    EXPECT_NEAR(car.wheels[0]->body()->position().y - place.y, rear.y, 1e-4f);
}

TEST_F(PlacesTest, TheSameStepsLeadToTheSamePlacesHoweverManyFramesShowThem) {
    Physics::gravity({0, -30});
    // Plays one run with frames of the given length in seconds and returns the watched cart's
    // first 300 places.
    auto crash = [](double frame) {
        WorldStep::places.clear();
        Object& arena = CreateObject("Arena");
        MakeGround({{-50, 3}, {-10, 0}, {10, 0}, {50, 3}}).object().SetParent(&arena);
        Body* last = nullptr;
        for (float x : {-12.0f, 0.0f, 12.0f}) {
            Object& cart = Copy(*Load<Object>("physics/cart"), &arena);
            cart.position(Vector2{x, 4});
            cart.localScale({x > 0 ? -1.0f : 1.0f, 1});
            // After the loop this is the body of the cart at x = 12, which is mirrored to face
            // left.
            last = cart.Get<Body>();
        }
        Find<WorldStep>()->watched = last;
        while (WorldStep::places.size() < 300) {
            Frame::Run(frame);
            // The answer is ignored: asking between steps must not change what the steps do.
            Physics::Ray({0, 10}, {0, -1});
        }
        // A frame of 7/60 s holds five or six steps, so the list can run past 300.
        WorldStep::places.resize(300);
        Destroy(&arena);
        // One more frame lets the destroyed arena go before the next run builds its own.
        Frame::RunDriven();
        return WorldStep::places;
    };
    auto places = crash(1 / 60.0);
    EXPECT_GT(places.back().x, 15) << "the cart has driven";
    // The places must be equal to the last bit, with no tolerance.
    EXPECT_EQ(crash(1 / 60.0), places);
    EXPECT_EQ(crash(7 / 60.0), places);
    EXPECT_EQ(crash(1 / 144.0), places);
}

TEST_F(PlacesTest, PushesOfAPauseAreForgotten) {
    Body& flyer = MakeFlyer({});
    WorldStep::pace = 0;
    for (int i = 0; i < 20; ++i) {
        flyer.AddForce({1000, 0});
        Frame::RunDriven(2);
    }
    WorldStep::pace = 1;
    Frame::RunDriven(2);
    // Had the twenty pushes been kept, the flyer would now shoot off at 400 units a second.
    EXPECT_EQ(flyer.velocity(), Vector2());
    flyer.AddForce({1000, 0});
    Frame::RunDriven(6);
    // Several steps run in these frames, but the push acts in one: 1000 * 0.02 = 20 for a mass of
    // 1.
    EXPECT_FLOAT_EQ(flyer.velocity().x, 20);
}

TEST_F(PlacesTest, AKinematicBodyArrivesWithTheNextStepWhateverItsLength) {
    Body& platform = MakeFlyer({});
    platform.kind(Body::Kind::Kinematic);
    for (float length : {0.02f, 0.007f}) {
        platform.MoveTo(platform.position() + Vector2{0.5f, 0.25f});
        // MoveTo leaves the body where it is until the step, so the same sum still gives the
        // target.
        Vector2 target = platform.position() + Vector2{0.5f, 0.25f};
        Physics::Step(length);
        EXPECT_NEAR(Distance(platform.position(), target), 0, 1e-5f);
        // A second step must not carry the platform on with the speed that brought it here.
        Physics::Step(length);
        EXPECT_NEAR(Distance(platform.position(), target), 0, 1e-5f);
    }
}

}  // namespace
