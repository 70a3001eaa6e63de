/*
 * Puts a bot into one situation after another and checks which way it drives: 1 is right, towards
 * the opponent, -1 is left and 0 is standing still. Drive clears the last direction and thinks
 * once, so its result comes from that thought alone. The plan itself is kept between these calls,
 * and several tests rely on that to see decisions that outlast their cause. Two tests run longer,
 * because being stuck and getting off a wall take time.
 */
#include "engine/physics/Body.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Layers.h"
#include "game/arena/ArenaController.h"
#include "game/arena/CustomArena.h"
#include "game/cars/moves/Jump.h"
#include "game/cars/shots/GrenadeExplosion.h"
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
    // The cars are 30 apart: too far for 10 to 20, right for 25 to 40 and too near for 40 to 50.
    want(10, 20);
    EXPECT_EQ(Drive(), 1);
    want(25, 40);
    EXPECT_EQ(Drive(), 0);
    want(40, 50);
    EXPECT_EQ(Drive(), -1);
    // The limit is a square, so this makes every wall within 100 count as near. Backing off is
    // then no choice, and the bot heads past its opponent instead.
    context->minWallDistanceSqr = 10000;
    EXPECT_EQ(Drive(), 1) << "out of the corner";
    // The wall is no longer near, but the decision to pass stands until the wanted distance fits;
    // only then does it back off again.
    context->minWallDistanceSqr = 100;
    EXPECT_EQ(Drive(), 1) << "until it is past its opponent";
    want(25, 40);
    EXPECT_EQ(Drive(), 0) << "or far enough away";
    want(40, 50);
    EXPECT_EQ(Drive(), -1);

    // From here on the two limits are places along the arena and no longer distances to the
    // opponent.
    context->absoluteLocation = true;
    want(own->position().x + 5, own->position().x + 8);
    EXPECT_EQ(Drive(), 1);
    opponent->Kill();
    EXPECT_EQ(Drive(), 0);
}

TEST_F(MovementTest, DrivesAtItsOpponentWhenThereIsNoRoomBehindIt) {
    Plant("\"ContinuousMoveToTargetAction\"");
    context->targetNearDistance = 40;
    context->targetFarDistance = 50;
    EXPECT_EQ(Drive(), -1);
    Object& lava = CreateObject("Lava");
    // Lava behind the bot, on the way it would back off.
    lava.position(own->position() - Vector3(10, 0, 0));
    arena->_dangerAreas = {{&lava, 4}};
    EXPECT_EQ(Drive(), 1);
    arena->_dangerAreas.clear();
    // The lava is gone, yet the bot would still drive at its opponent; a band from 20 to 50 holds
    // the present distance of 30 and ends that.
    context->targetNearDistance = 20;
    EXPECT_EQ(Drive(), 0) << "until it is far enough away";
    context->targetNearDistance = 40;
    EXPECT_EQ(Drive(), -1);
    arena->_deathwallLeft->position(own->position() - Vector3(11, 0, 0));
    // Only an active death wall blocks the way, so it is placed first and then switched on.
    arena->_deathwallLeft->active(true);
    EXPECT_EQ(Drive(), 1);
}

TEST_F(MovementTest, JumpsWhenSomethingHoldsIt) {
    Plant(R"({ "type": "Parallel", "result": "AlwaysRunning",
               "children": ["AttackJumpAction", "ContinuousMoveToTargetAction", "CommonJumpAction"] })");
    // The opponent is 30 away, so the bot keeps driving right, into the step.
    context->targetFarDistance = 10;
    auto& step = Create<BoxCollider>("Step");
    step.size({1, 4});
    step.object().position(own->position() + Vector3(4, 0, 0));
    step.object().layer(Layers::Named("ArenaSurface"));
    // The ice lasts 1.5 of the first 2 seconds. Standing still in it must not be taken for being
    // stuck, while 2 more seconds against the step must be.
    own->Freeze(1.5f);
    Think(120);
    EXPECT_EQ(own->jump()->usageCount(), 0) << "ice alone lets go of it";
    Think(120);
    EXPECT_GT(own->jump()->usageCount(), 0);
}

TEST_F(MovementTest, StaysOutOfWhatHurts) {
    Plant("\"ContinuousMoveToTargetAction\"");
    context->targetFarDistance = 20;
    Object& lava = CreateObject("Lava");
    arena->_dangerAreas = {{&lava, 4}};
    lava.position(Vector3(own->position().x + 8, 0, 0));
    EXPECT_EQ(Drive(), 0) << "it waits before it";
    // The middle of the lava is 2 to the right, so the left edge is nearer; two lines on it is the
    // other way round.
    lava.position(Vector3(own->position().x + 2, 0, 0));
    EXPECT_EQ(Drive(), -1) << "out by the shorter way";
    lava.position(Vector3(own->position().x - 2, 0, 0));
    EXPECT_EQ(Drive(), 1);
    // The wall stands 5 to the left of the bot and closes the nearer exit on that side, so even a
    // car rolling there at 20 has to turn.
    arena->_wallLeft->position(lava.position() - Vector3(3, 0, 0));
    own->mainRigidbody()->velocity({-20, 0});
    EXPECT_EQ(Drive(), 1) << "there is no way out on the wall's side, even where it would roll by itself";
    own->mainRigidbody()->velocity({});
    // The context points at the fixture's settings, so the change reaches the bot at once. It then
    // drives through the lava towards its opponent.
    settings.ignoreLava = true;
    lava.position(Vector3(own->position().x + 2, 0, 0));
    EXPECT_EQ(Drive(), 1);
}

TEST_F(MovementTest, FleesFromDeathWallsOnceTheyMove) {
    Plant("\"MoveFromWallAction\"");
    // The wished distance is 10, so 8 is too near and 12 is enough, but only for a wall that is
    // active.
    arena->_deathwallLeft->position(Vector3(own->position().x - 8, 0, 0));
    EXPECT_EQ(Drive(), 0);
    arena->_deathwallLeft->active(true);
    EXPECT_EQ(Drive(), 1);
    arena->_deathwallLeft->position(Vector3(own->position().x + 8, 0, 0));
    EXPECT_EQ(Drive(), -1);
    arena->_deathwallLeft->position(Vector3(own->position().x + 12, 0, 0));
    EXPECT_EQ(Drive(), 0);
    arena->_deathwallRight->active(true);
    // Both walls are too near now, the left one at 9 and the right one at 4.
    arena->_deathwallLeft->position(Vector3(own->position().x - 9, 0, 0));
    arena->_deathwallRight->position(Vector3(own->position().x + 4, 0, 0));
    EXPECT_EQ(Drive(), -1) << "from the nearer one";
}

TEST_F(MovementTest, HealsAtADeathWallAndIsAwayOnItsWheelsBeforeItHurtsAgain) {
    Plant(R"({ "type": "Parallel", "result": "AlwaysRunning",
               "children": [{ "type": "Sequence", "children": ["MoveFromWallAction"] }, "CommonJumpAction"] })");
    ArenaController& fight = *ArenaController::m_instance;
    fight.m_sparklesController = &Create<SparklesController>("Sparkles");
    auto syphon = ExplosionDescription::GetPrepared(Load<GrenadeExplosion>("shots/syphon"), 1);
    syphon.effectDuration = 5;
    fight.m_spawnController->Spawn(syphon);
    // The spawn is only a request until a thought handles it, so the effect isn't there before
    // this.
    Think();
    own->SetCurrentHealth(100);
    arena->_deathwallLeft->active(true);
    arena->_deathwallLeft->position(Vector3(own->position().x - 8, 0, 0));
    // While the effect lasts and its health is low, it seeks the wall that it would otherwise flee
    // from.
    EXPECT_EQ(Drive(), -1);

    // It has tipped over and leans on the wall with its wheels.
    own->mainRigidbody()->position(arena->_deathwallLeft->position().flat() + Vector2{1.8f, 4});
    own->mainRigidbody()->angle(-90);
    while (own->SyphonTimeLeft() > 0.5f) Think();
    EXPECT_GT(own->_health(), 500);
    EXPECT_GT(own->position().x, arena->_deathwallLeft->position().x + 5);
    EXPECT_TRUE(Stands(*own));
}
