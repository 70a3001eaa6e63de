#include "engine/base/Random.h"
#include "game/bots/BotContext.h"
#include "game/bots/BotController.h"
#include "game/bots/DangerMetaManager.h"
#include "game/cars/weapons/CarPartWeapon.h"
#include "tests/HeardLog.h"
#include "tests/game/arena/MatchTest.h"

class BotFightTest : public MatchTest {
protected:
    static BotController& bot(int player) {
        return *FindObject(player == 1 ? "PlayerBot" : "GameBot")->Get<BotController>();
    }
    static BotContext& context(int player) { return *bot(player).Get<BotContext>(); }

    /// Lets two bots fight in equal cars. Gives the winner, or 0.
    int Fight(uint64_t seed, int level1, int level2) {
        Random::Game().Seed(seed);
        Open(GameMode::CompetitiveLeague);
        arena().SetControlType(1, ArenaController::ControlType::AI);
        for (int player : {1, 2}) *series().GetPlayerCar(player) = {"Scout_IV", -1, 5};
        arena().Restart(true, true, true, true);
        bot(1).SetupBot(level1);
        bot(2).SetupBot(level2);
        if (!Until([] { return arena().IsResultShown(); }, 60)) return 0;
        return car(2).IsDead() ? 1 : 2;
    }
};

TEST_F(BotFightTest, BeatsACarThatStandsStill) {
    HeardLog log;
    Start(GameMode::CompetitiveLeague);
    Pass(0.9f);
    EXPECT_FALSE(car(1).ReceivedDamage()) << "nobody is hit before he can move";
    EXPECT_TRUE(Until([] { return car(1).IsDead(); }, 45));
    EXPECT_FALSE(car(2).IsDead());
    EXPECT_EQ(log.lines, std::vector<std::string>());
}

TEST_F(BotFightTest, KnowsOnlyThePresentFight) {
    Start(GameMode::CompetitiveLeague);
    EXPECT_TRUE(Until(
        [] {
            return !context(2).dangerMetaManager->GetProjectiles().empty() ||
                   !context(2).dangerMetaManager->GetGrenades().empty();
        },
        20));
    arena().Restart(false, false, false, true);
    BotContext& own = context(2);
    EXPECT_EQ(own.botCar, &car(2));
    EXPECT_EQ(own.opponentCar, &car(1));
    EXPECT_EQ(own.arena, arena().Arena());
    EXPECT_EQ(own.dangerMetaManager, arena().m_dangerMetaManager);
    EXPECT_TRUE(own.dangerMetaManager->GetProjectiles().empty());
    EXPECT_TRUE(own.dangerMetaManager->GetGrenades().empty());
    for (CarPartWeapon* gadget :
         {own.shieldParameters.wallShieldGadget.get(), own.shieldParameters.bubbleShieldGadget.get()})
        if (gadget) EXPECT_EQ(gadget->Car(), &car(2));

    EXPECT_TRUE(Until([] { return arena().IsFightStarted(); }, 5));
    Pass(2);
    arena().RequestPause(true);
    Frame::RunDriven();
    float time = own.timeSinceTheFightStarted;
    EXPECT_GT(time, 1);
    Pass(1);
    EXPECT_EQ(own.timeSinceTheFightStarted, time);
}

TEST_F(BotFightTest, PlaysOnWithASaveThatNamesAnUnknownBot) {
    HeardLog log;
    Player::progress().botSelected = 7;
    Start(GameMode::CompetitiveLeague);
    EXPECT_EQ(log.lines, std::vector<std::string>{"there is no bot 7, the first one plays instead"});
    EXPECT_TRUE(Until([] { return car(1).ReceivedDamage(); }, 45));
}

TEST_F(BotFightTest, GetsBetterWithItsLevel) {
    int wins = 0;
    for (uint64_t seed : {1, 2, 3, 4, 5}) {
        wins += Fight(seed, 20, 0) == 1;
        wins += Fight(seed, 0, 20) == 2;
    }
    EXPECT_GE(wins, 7);
}
