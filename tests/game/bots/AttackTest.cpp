/*
 * Plants ranged-attack plans into a sparring bot and counts how often its weapon goes off, to pin
 * down when it holds fire and when it shoots. The tests arm the car, plant the plan and then let
 * the bot think frame by frame.
 */
#include "game/cars/weapons/CarPartWeapon.h"
#include "tests/game/bots/SparringTest.h"

class AttackTest : public SparringTest {
protected:
    AttackTest() : SparringTest(20) {
        // The fight counts as ten seconds old, so a test that wants the hesitation of a start sets
        // this to 0 itself.
        context->timeSinceTheFightStarted = 10;
        context->shootDelay = 0.4f;
    }
};

TEST_F(AttackTest, HesitatesBeforeItShoots) {
    CarPartWeapon& gun = Arm(*own, "gun");
    Plant("\"RangedAttackAction\"");
    context->timeSinceTheFightStarted = 0;
    Think(60);
    EXPECT_EQ(gun.UsedInFightCount(), 0) << "no fight starts with a shot";
    context->timeSinceTheFightStarted = 10;
    // At 60 frames a second these are 0.2 seconds, short of the delay of 0.4; the next 15 frames
    // make it 0.45.
    Think(12);
    EXPECT_EQ(gun.UsedInFightCount(), 0);
    Think(15);
    EXPECT_EQ(gun.UsedInFightCount(), 1);
}

TEST_F(AttackTest, ThrowsAsFarAsTheOpponentIs) {
    CarPartWeapon& gumball = Arm(*own, "gumball");
    Plant("\"RangedAttackAction\"");
    while (gumball.UsedInFightCount() < 5) Think();
    // The last shot may still be flying when the count reaches five.
    Think(60);
    EXPECT_GE(gumball.BulletHitsInRound(), 4);
}

TEST_F(AttackTest, BlowsOnlyAtWhatAFanReaches) {
    CarPartWeapon& fan = Arm(*own, "fan");
    Plant("\"RangedAttackAction\"");
    Think(180);
    EXPECT_EQ(fan.UsedInFightCount(), 0);
    // The cars start 20 apart, which is too far; now it is 8.
    own->mainRigidbody()->position(opponent->position().flat() - Vector2(8, 0));
    Think(60);
    EXPECT_GT(fan.UsedInFightCount(), 0);
}

TEST_F(AttackTest, FiresFromTheTopOfAJump) {
    CarPartWeapon& gun = Arm(*own, "gun");
    Plant(R"({ "type": "Parallel", "result": "AlwaysRunning",
               "children": ["RangedAttackAction", "AttackJumpAction", "CommonJumpAction"] })");
    // Above 1, so that chance can't refuse the jump.
    context->jumpParameters.jumpToShootChance = 1.1f;
    for (int i = 0; i < 300 && !own->isInTheAir(); ++i) Think();
    EXPECT_TRUE(own->isInTheAir());
    EXPECT_EQ(gun.UsedInFightCount(), 0) << "it waits for the top";
    context->jumpParameters.isInHighJumpPoint = true;
    Think();
    EXPECT_EQ(gun.UsedInFightCount(), 1);
}
