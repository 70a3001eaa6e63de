/*
 * Checks who is told of a touch, in which order and how often, for solid colliders and for
 * triggers. Things carry a witness that writes a line for each message into one static list. The
 * fixture's Step clears that list, runs the world and hands back the new lines, so a test can
 * compare them with the exact lines it expects. Solid pairs hear begin, stay and end, while pairs
 * with a trigger hear enter, inside and exit. Some tests also set a static callback that changes
 * the world in the middle of a step.
 */
#include <gmock/gmock.h>

#include "engine/physics/FixedJoint.h"
#include "tests/engine/physics/Witness.h"
#include "tests/engine/physics/Yard.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using Lines = std::vector<std::string>;

class TouchingTest : public Yard {
protected:
    TouchingTest() {
        Witness::lines.clear();
        Physics::gravity({});
    }
    // The callback is static and mostly refers to a test's local variables, so it must not live on
    // into the next test.
    ~TouchingTest() override { Witness::react = nullptr; }

    static Lines Step(int times = 1) {
        Witness::lines.clear();
        for (int i = 0; i < times; ++i) Physics::Step(0.02f);
        // Hands the lines over and leaves an empty list behind. After several steps they stand in
        // the order in which they were told.
        return std::exchange(Witness::lines, {});
    }

    template <class T = CircleCollider>
    static Object& MakeThing(std::string_view name, Vector2 position, bool isTrigger = false,
                             bool hasBody = true) {
        // The collider comes first and the witness last. Without a body the thing stands still as
        // part of the scenery.
        auto& collider = Make<T>(name, position);
        collider.isTrigger(isTrigger);
        if (hasBody) collider.object().template Add<Body>();
        collider.object().template Add<Witness>();
        return collider.object();
    }
};

TEST_F(TouchingTest, ALandingIsToldToBothSidesOnce) {
    Physics::gravity({0, -30});
    // The ball comes down on the short middle edge and reaches over both neighbours, but the
    // ground is one collider and may be told of one touch.
    Object& floor = MakeGround({{-5, 0}, {0, 0}, {0.1f, 0}, {5, 0}}).object();
    floor.Add<Witness>();
    Object& ball = MakeThing("Ball", {0.05f, 0.55f});
    Lines lines;
    while (lines.empty()) lines = Step();
    EXPECT_THAT(lines, ElementsAre("Ground begin Ball", "Ball begin Ground"));
    // A reference into the witness, so it is read before the next step can change it.
    const Contact& landing = ball.Get<Witness>()->last;
    EXPECT_EQ(landing.normal, (Vector2{0, 1}));
    // A fall of 0.05 under a gravity of 30 ends at 1.7 units a second. One step adds 0.6, hence
    // the wide tolerance.
    EXPECT_NEAR(landing.relativeVelocity.y, -std::sqrt(2 * 30 * 0.05f), 0.7f);
    EXPECT_NEAR(landing.point().y, 0, 0.02f);

    EXPECT_THAT(Step(), ElementsAre("Ground stay Ball", "Ball stay Ground"));
    // The jump itself tells nothing; the next step finds the two apart and tells the end.
    ball.position(Vector2{0, 10});
    EXPECT_THAT(Step(), ElementsAre("Ground end Ball", "Ball end Ground"));
}

TEST_F(TouchingTest, TouchesFollowEverySwitch) {
    Object& ball = MakeThing("Ball", {0, 0});
    // The crate begins at x = 0.4 and the ball ends at 0.5, so they overlap from the start.
    Object& crate = MakeThing<BoxCollider>("Crate", {0.9f, 0}, false, false);
    auto& collider = *crate.Get<BoxCollider>();
    ball.Get<Body>()->kind(Body::Kind::Dynamic);
    const Lines begin = {"Ball begin Crate", "Crate begin Ball"};
    const Lines stay = {"Ball stay Crate", "Crate stay Ball"};
    const Lines end = {"Ball end Crate", "Crate end Ball"};
    // The overlap pushes the ball away in each step. Putting it back at rest keeps the touch
    // going, so that only the switch under test can end it.
    auto hold = [&] {
        ball.position(Vector2{0, 0});
        ball.Get<Body>()->velocity({});
    };
    EXPECT_EQ(Step(), begin);
    hold();
    collider.size({1.1f, 1.1f});
    EXPECT_EQ(Step(), stay) << "new shapes are no new touch";
    hold();
    collider.enabled(false);
    EXPECT_EQ(Step(), end);
    collider.enabled(true);
    // Now the crate is the younger one.
    EXPECT_EQ(Step(), begin);
    hold();
    crate.active(false);
    // The crate's witness is switched off with its object, so just the ball hears of the end.
    EXPECT_THAT(Step(), ElementsAre("Ball end Crate")) << "who is off hears nothing";
    crate.active(true);
    EXPECT_EQ(Step(), begin);
    hold();
    ball.Get<Body>()->simulated(false);
    EXPECT_EQ(Step(), end);
    ball.Get<Body>()->simulated(true);
    // Counts the lines without fixing their order.
    EXPECT_EQ(Step().size(), 2u);
}

TEST_F(TouchingTest, TheEndIsToldWhileTheOtherCanStillBeRead) {
    Object& ball = MakeThing("Ball", {0, 0});
    Object& crate = MakeThing<BoxCollider>("Crate", {0.9f, 0}, false, false);
    Step();
    Destroy(&crate);
    Witness::lines.clear();
    // No step runs between Destroy and this frame, so the end has to be told as the crate is
    // removed, while its name can still be read.
    Frame::RunDriven();
    EXPECT_THAT(Witness::lines, ElementsAre("Ball end Crate"));
    EXPECT_THAT(Step(), IsEmpty());
    (void)ball;
}

TEST_F(TouchingTest, TriggersMeetEveryKindOfBody) {
    MakeThing("Cloud", {0, 0}, true, false);
    MakeThing<BoxCollider>("Shield", {0.5f, 0}, true, false);
    MakeThing<BoxCollider>("Wall", {-0.8f, 0}, false, false);
    MakeThing("Ball", {0, 0.5f}).Get<Body>()->kind(Body::Kind::Kinematic);
    // Two triggers without bodies meet as well. Wall and ball overlap too but are missing here:
    // both are solid, and neither is dynamic.
    EXPECT_THAT(Step(), ElementsAre("Cloud enter Shield", "Shield enter Cloud", "Cloud enter Wall",
                                    "Wall enter Cloud", "Cloud enter Ball", "Ball enter Cloud",
                                    "Shield enter Ball", "Ball enter Shield"));
    EXPECT_THAT(Step().front(), "Cloud inside Shield");
}

// In its second step the shot would go from x = 2 to x = 4, through the shield at 2.45 and the
// wall at 2.95. Switched off at the shield, it must not reach the wall.
TEST_F(TouchingTest, WhoeverIsStoppedReachesNothingBehind) {
    MakeThing<BoxCollider>("Wall", {3, 0}, false, false).localScale({0.1f, 10});
    MakeThing<BoxCollider>("Shield", {2.5f, 0}, true, false).localScale({0.1f, 10});
    Object& shot = MakeThing("Shot", {0, 0}, true);
    shot.localScale({0.2f, 0.2f});
    shot.Get<Body>()->velocity({100, 0});
    float place = 0;
    Witness::react = [&](Witness& witness, const std::string& line, const Contact& contact) {
        if (line != "Shot enter Shield") return;
        // The shot has a radius of 0.1, so it touches the shield's face at 2.45 with its centre at
        // 2.35.
        place = witness.object().position().x;
        EXPECT_NEAR(contact.point().x, 2.45f, 0.01f);
        EXPECT_NEAR(contact.normal.x, -1, 1e-4f);
        witness.object().active(false);
    };
    // The shot is off by the time the touch ends, so the shield alone hears the exit.
    EXPECT_THAT(Step(3), ElementsAre("Shield enter Shot", "Shot enter Shield", "Shield exit Shot"));
    EXPECT_NEAR(place, 2.35f, 0.01f) << "it stands where it touched";
}

TEST_F(TouchingTest, AShotThatIsThrownBackGoesBackFromTheWall) {
    MakeThing<BoxCollider>("Wall", {3, 0}, false, false).localScale({0.2f, 10});
    Object& shot = MakeThing("Shot", {0, 0}, true);
    auto& body = *shot.Get<Body>();
    body.velocity({100, 0});
    Witness::react = [&](Witness&, const std::string& line, const Contact&) {
        // Turned round during the step, the shot has to go on from the wall's near side and not
        // from where the step would have taken it.
        if (line == "Shot enter Wall") body.velocity(-body.velocity());
    };
    EXPECT_THAT(Step(5),
                ElementsAre("Shot enter Wall", "Wall enter Shot", "Shot exit Wall", "Wall exit Shot"))
        << "what passes through hears first";
    // It turns at x = 2.4 in the second step, and the three that follow take it back 6 units.
    EXPECT_LT(body.position().x, 0);
}

TEST_F(TouchingTest, LayersAndJointsDecideWhoMeets) {
    Object& ball = MakeThing("Ball", {0, 0}, true);
    Object& other = MakeThing("Other", {0.1f, 0});
    ball.layer(Layers::Named("Player1Projectile"));
    other.layer(Layers::Named("Player1Body"));
    // They overlap, but a player's shot does not meet that player's own body.
    EXPECT_THAT(Step(), IsEmpty());
    other.layer(Layers::Named("Player2Body"));
    EXPECT_THAT(Step(), ElementsAre("Ball enter Other", "Other enter Ball"));
    auto& joint = ball.Add<FixedJoint>();
    joint.connected(other.Get<Body>());
    // A joint between the two bodies ends a touch that is under way, and bodiesCollide lets it
    // begin anew.
    EXPECT_THAT(Step(), ElementsAre("Ball exit Other", "Other exit Ball"));
    joint.bodiesCollide(true);
    EXPECT_THAT(Step(), ElementsAre("Ball enter Other", "Other enter Ball"));
}

// Nothing is compared but the number of changes: the world has to survive whatever a handler does
// to the pair it is being told about.
TEST_F(TouchingTest, HandlersMayChangeAnything) {
    Random random;
    int changes = 0;
    Witness::react = [&](Witness& witness, const std::string&, const Contact& contact) {
        Object& own = witness.object();
        Object& other = contact.other->object();
        // The count goes up first, so the seven changes take turns, beginning with case 1.
        switch (++changes % 7) {
            case 0:
                Destroy(&other);
                break;
            case 1:
                Destroy(contact.own);
                break;
            case 2:
                own.active(false);
                break;
            case 3:
                // Without this check an object could become a child of something below itself and
                // close a circle.
                if (!other.IsBelow(own)) own.SetParent(&other);
                break;
            case 4:
                contact.other->enabled(!contact.other->enabled());
                break;
            case 5:
                // The other may have no body, so the joint can also be given null.
                own.Add<FixedJoint>().connected(other.Get<Body>());
                break;
            case 6:
                // The height can come close to 0, which nearly flattens the mirrored shape.
                other.localScale({-1, random.Range(0.0f, 2.0f)});
                break;
        }
    };
    for (int i = 0; i < 500; ++i) {
        // Half of the things are triggers and every fifth has no body, crowded into 4 units so
        // that they keep meeting.
        Object& thing = MakeThing("Thing", {random.Range(0.0f, 4.0f), 0}, i % 2 == 0, i % 5 != 0);
        if (Body* body = thing.Get<Body>()) body->velocity({random.Range(-50.0f, 50.0f), 0});
        Physics::Step(0.02f);
        // Frames run after every third step, so destroyed things can still be around while the
        // world steps.
        if (i % 3 == 0) Frame::RunDriven();
    }
    EXPECT_GT(changes, 500);
}

}  // namespace
