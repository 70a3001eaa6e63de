/*
 * Checks requests that pass through the bot's context: one side sets a wish there, and the planted
 * action carries it out in a later thought. The tests read both the wish and the usage count of
 * the move or weapon.
 */
#include "game/arena/CustomArena.h"
#include "game/bots/AICommons.h"
#include "game/cars/moves/Dash.h"
#include "game/cars/weapons/CarPartWeapon.h"
#include "tests/game/bots/SparringTest.h"

/// One action asks, another one acts.
class RequestsTest : public SparringTest {};

TEST_F(RequestsTest, ADashFollowsAMomentLaterAndNotTooOften) {
    Plant(R"({ "type": "DashAction", "m_maxCooldown": 0.5 })");
    own->dash()->SetUnlocked(true);
    auto& request = context->dashParameters;
    request.dashUrgentCooldown = 0;
    AICommons::Dash(*context, false, 1);
    EXPECT_FALSE(request.shallUseDash) << "only what is urgent may come so soon";
    AICommons::Dash(*context, true, 1);
    EXPECT_TRUE(request.shallUseDash);
    // The dash waits for up to 0.5 seconds, which is 30 frames: after 28 it hasn't come, after 34
    // it has.
    Think(28);
    EXPECT_EQ(own->dash()->usageCount(), 0);
    Think(6);
    EXPECT_EQ(own->dash()->usageCount(), 1);
    // Right after a dash even an urgent request is turned down.
    AICommons::Dash(*context, true, 1);
    EXPECT_FALSE(request.shallUseDash);
}

TEST_F(RequestsTest, ABubbleIsRaisedForAReasonOrByMistake) {
    CarPartWeapon& bubble = Arm(*own, "bubblewand");
    context->shieldParameters.bubbleShieldGadget = &bubble;
    // No draw is below -1, so a mistake is ruled out and only a real need can raise the bubble.
    context->shieldErrorData.activateByMistakeChance = -1;
    Plant("\"BubbleShieldAction\"");
    Think(300);
    EXPECT_EQ(bubble.UsedInFightCount(), 0);
    context->shieldParameters.needShieldsAgainstGrenades = true;
    Think();
    EXPECT_EQ(bubble.UsedInFightCount(), 1);
    context->shieldParameters.needShieldsAgainstGrenades = false;
    context->shieldErrorData.activateByMistakeChance = 1;
    // Without any need, the certain mistake raises it once more within 16 seconds, and not over
    // and over.
    Think(60 * 16);
    EXPECT_EQ(bubble.UsedInFightCount(), 2);
}
