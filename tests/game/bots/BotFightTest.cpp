/*
 * Runs whole matches between bots, or between a bot and a passive car, and judges them by damage,
 * distance, winner and log. Arrange seeds the game's randomness, opens a match and restarts it
 * with the wanted cars; after that SetupBot gives each bot its level and Forget may swap its plan
 * for a reduced one. Fight and DamageTaken bundle these steps into one number that the tests
 * compare between levels. The order matters, because Forget and SetupBot work on the bots of the
 * match that is open at that moment.
 */
#include <nlohmann/json.hpp>

#include "engine/base/Random.h"
#include "engine/behaviour/BehaviourAgent.h"
#include "engine/behaviour/BehaviourTree.h"
#include "game/bots/BotContext.h"
#include "game/bots/BotController.h"
#include "game/bots/DangerMetaManager.h"
#include "game/cars/weapons/CarPartWeapon.h"
#include "tests/HeardLog.h"
#include "tests/game/arena/MatchTest.h"

class BotFightTest : public MatchTest {
protected:
    /// Without the mercy that a newcomer's side is shown.
    explicit BotFightTest(const char* rows = R"({ "playerProgression": { "1": { "damageReduction": 1 } } })")
        : MatchTest(rows) {}

    static BotController& bot(int player) {
        return *FindObject(player == 1 ? "PlayerBot" : "GameBot")->Get<BotController>();
    }
    static BotContext& context(int player) { return *bot(player).Get<BotContext>(); }

    /// Sets up a fight of two bots.
    void Arrange(uint64_t seed, const CarInfo& left, const CarInfo& right) {
        // Seeded before the match opens, so that the draws made while opening it repeat as well.
        Random::Game().Seed(seed);
        Open(GameMode::CompetitiveLeague);
        arena().SetControlType(1, ArenaController::ControlType::AI);
        *series().GetPlayerCar(1) = left;
        *series().GetPlayerCar(2) = right;
        // The restart comes last, so that the fight begins with the cars and the control set
        // above.
        arena().Restart(true, true, true, true);
    }

    /// From now on the bot follows the game's own plan without the actions whose names hold one of these
    /// words.
    void Forget(int player, const std::vector<std::string>& words) {
        Json plan = Content::ReadJson("trees/duel.json");
        LeaveOut(plan, words);
        auto& agent = *bot(player).Get<BehaviourAgent>();
        // The agent gets a plain pointer, so m_plans has to own the tree for as long as the bot
        // may think. A growing vector moves the owners but not the trees.
        agent.setBehaviourTree(m_plans.emplace_back(BehaviourTree::From(plan, "test")).get());
        agent.reInit();
    }

    /// What a bot that doesn't shoot back loses to a machine that does nothing but keep its distance and
    /// shoot.
    float DamageTaken(const char* shooter, int level, bool escapes) {
        Arrange(1, {"Tank_I", -1, 1}, {shooter, -1, 1});
        arena().SetDWTime(-1);
        bot(1).SetupBot(level);
        bot(2).SetupBot(10);
        // Neither variant shoots back; they differ only in whether the escape actions stay in the
        // plan, so their damage can be compared.
        Forget(1, escapes ? std::vector<std::string>{"RangedAttack"}
                          : std::vector<std::string>{"RangedAttack", "Escape"});
        Forget(2, {"Escape", "Dash"});
        float damage = 0;
        for (int second = 0; second < 40; ++second) {
            Pass(1);
            // The car is healed after each second and the losses are added up, so the sum can
            // exceed one full health bar: 300 lost in the first second and 200 in the next give
            // 500. It also keeps the target alive for all 40 seconds.
            damage += car(1)._maxHealth() - car(1)._health();
            car(1).SetCurrentHealth(car(1)._maxHealth());
        }
        return damage;
    }

    /// Lets two bots fight in equal cars. Gives the winner, or 0.
    int Fight(uint64_t seed, int level1, int level2) {
        Arrange(seed, {"Scout_IV", -1, 5}, {"Scout_IV", -1, 5});
        bot(1).SetupBot(level1);
        bot(2).SetupBot(level2);
        // No result within a minute gives 0, which the callers count as a win for neither side.
        if (!Until([] { return arena().IsResultShown(); }, 60)) return 0;
        return car(2).IsDead() ? 1 : 2;
    }

private:
    static void LeaveOut(Json& node, const std::vector<std::string>& words) {
        // Prunes the tree from the top down: a child whose type holds one of the words goes with
        // everything below it, the others are pruned themselves before they are copied. The root
        // is never tested, and a node without children stays as it is.
        if (!node.contains("children")) return;
        Json kept = Json::array();
        for (Json& child : node["children"]) {
            // A child is either a bare type name or an object with a type and settings.
            std::string type = child.is_string() ? child : child["type"];
            if (std::ranges::any_of(words, [&](auto& word) { return type.find(word) != type.npos; }))
                continue;
            LeaveOut(child, words);
            kept.push_back(child);
        }
        node["children"] = kept;
    }

    std::vector<std::unique_ptr<BehaviourTree>> m_plans;
};

TEST_F(BotFightTest, BeatsACarThatStandsStill) {
    // Listens before the match starts, so that complaints from its setup count too.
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
    // Something has to be in the air before the restart, or the empty lists below would prove
    // nothing.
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
    // One frame lets the pause take hold before the time is read.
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
    // Each seed is played twice with the levels swapped, so a better side of the arena can't
    // decide it. The stronger bot has to win 7 of these 10 fights.
    for (uint64_t seed : {1, 2, 3, 4, 5}) {
        wins += Fight(seed, 20, 0) == 1;
        wins += Fight(seed, 0, 20) == 2;
    }
    EXPECT_GE(wins, 7);
}

/// Shooters aim at where a machine stands, which is what it can learn to leave.
class DodgingTest : public BotFightTest {
protected:
    DodgingTest()
        : BotFightTest(R"({ "playerProgression": { "1": { "damageReduction": 1 } },
                            "aI": { "ai": { "opponentPositionPrediction": 0.2 } } })") {}
};

TEST_F(DodgingTest, DodgesMuchOfWhatIsFiredAtItAndMoreWithItsLevel) {
    float beginner = 0, expert = 0;
    // Bullets, shells, grenades with their gas, and a beam
    for (const char* shooter : {"Scout_IV", "Tank_I", "Scout_III", "Damage_V"}) {
        float unmoved = DamageTaken(shooter, 20, false);
        // A shooter that hardly hits would make the shares below meaningless, and zero damage
        // would spoil the division.
        ASSERT_GT(unmoved, 500) << shooter;
        float share = DamageTaken(shooter, 20, true) / unmoved;
        EXPECT_LE(share, 0.7f) << shooter;
        expert += share;
        beginner += DamageTaken(shooter, 0, true) / unmoved;
    }
    // Both are sums of four shares: if the expert's come to 2.0, the beginner's must be above 2.5.
    EXPECT_LT(expert, 0.8f * beginner);
}

TEST_F(BotFightTest, SoonFindsItsDistanceAndKeepsIt) {
    for (const char* machine : {"Scout_IV", "Tank_I", "Damage_I"}) {
        SCOPED_TRACE(machine);
        Arrange(1, {"Tank_I", -1, 5}, {machine, -1, 5});
        arena().SetControlType(1, ArenaController::ControlType::Off);
        // Without its attack the bot can't end the fight by a kill while its distance is being
        // measured.
        Forget(2, {"RangedAttack"});
        car(1).object().position(Vector3(-24, 4, 0));
        car(2).object().position(Vector3(26, 5, 0));
        ASSERT_TRUE(Until([] { return arena().IsFightStarted(); }, 5));
        // The limits are read anew at each look, since the bot may change its target distance on
        // the way.
        auto isInBand = [] {
            float distance = car(2).position().x - car(1).position().x;
            return distance >= context(2).targetNearDistance && distance <= context(2).targetFarDistance;
        };
        EXPECT_GT(car(2).position().x - car(1).position().x, 48);
        EXPECT_TRUE(Until(isInBand, 6));
        int inBand = 0;
        // Looks ten times a second for ten seconds; 20 of the 100 looks may fall outside the band.
        for (int i = 0; i < 100; ++i) {
            Pass(0.1f);
            inBand += isInBand();
        }
        EXPECT_GE(inBand, 80);
    }
}
