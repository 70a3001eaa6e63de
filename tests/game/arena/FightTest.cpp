/*
 * Plays fights through the arena controller in several modes and checks results, prizes, pauses
 * and the way back to the menu. Open leaves the countdown still to come; Kill then decides a
 * fight, and Pass and Until let game time go by. What counts is read from the arena, the series
 * and the player's stored progress, which are reached through static functions, so several tests
 * first set the values they compare with. HeardLog and Chronicle must exist before the mode is
 * opened to hear everything.
 */
#include <gmock/gmock.h>

#include <set>

#include "engine/device/Application.h"
#include "engine/device/DeviceFacts.h"
#include "engine/files/DataFolder.h"
#include "engine/objects/EnumNames.h"
#include "engine/physics/Body.h"
#include "engine/ui/Button.h"
#include "game/arena/ArenaMockHolder.h"
#include "game/arena/CustomArena.h"
#include "game/arena/MatchEvents.h"
#include "game/arena/hud/TimerCountdown.h"
#include "game/arena/modes/DebugCarSettings.h"
#include "game/cars/body/CarKilled.h"
#include "game/configuration/ApplicationSettings.h"
#include "game/configuration/Config.h"
#include "game/core/Pool.h"
#include "game/economy/wallet/CurrencyManager.h"
#include "game/garage/cars/CarsManager.h"
#include "game/leagues/RoomStakes.h"
#include "game/player/Player.h"
#include "tests/HeardLog.h"
#include "tests/game/arena/MatchTest.h"

using testing::ElementsAre;

class FightTest : public MatchTest {
protected:
    /// The first win brings no new level.
    FightTest() : MatchTest(R"({ "playerProgression": { "2": { "experience": 14 } } })") {}

    /// Writes down what the bus tells of a fight.
    struct Chronicle {
        Chronicle() {
            EventManager::AddListener(this, &Chronicle::On<TutorialRequest>);
            EventManager::AddListener(this, &Chronicle::On<MatchStarted>);
            EventManager::AddListener(this, &Chronicle::On<CarKilled>);
            EventManager::AddListener(this, &Chronicle::On<MatchEnded>);
        }
        // The bus was given a pointer to this object, so each listener added above has to be taken
        // off before it dies.
        ~Chronicle() {
            EventManager::RemoveListener(this, &Chronicle::On<TutorialRequest>);
            EventManager::RemoveListener(this, &Chronicle::On<MatchStarted>);
            EventManager::RemoveListener(this, &Chronicle::On<CarKilled>);
            EventManager::RemoveListener(this, &Chronicle::On<MatchEnded>);
        }
        template <class Record>
        void On(const Record&) {
            // With the names GCC and Clang use, "12MatchStarted" becomes "MatchStarted". This
            // works for types outside namespaces; names of nested ones begin with a letter and
            // would stay as they are.
            std::string name = typeid(Record).name();  // begins with its length
            records.push_back(name.substr(name.find_first_not_of("0123456789")));
        }
        std::vector<std::string> records;
    };

    /// Taps until the next fight has begun.
    static bool fights() {
        arena().OnTapToFight();
        // Both are asked, so that a fight already decided, with its result still up, is not taken
        // for the next one.
        return arena().IsFightStarted() && !arena().IsResultShown();
    }
};

TEST_F(FightTest, GoesFromTheCountdownToTheResultAndBackToTheMenu) {
    HeardLog log;
    Chronicle chronicle;
    Open(GameMode::CompetitiveLeague);
    EXPECT_EQ(speed(), 0);
    Pass(2);
    EXPECT_FALSE(arena().IsFightStarted()) << "a countdown comes first";
    Pass(1);
    EXPECT_TRUE(arena().IsFightStarted());
    EXPECT_EQ(speed(), 1);

    Kill(2);
    Pass(0.1f);
    // IsResultShown tells that the fight is decided, not that the player sees the result: it is
    // true 0.1 seconds after the death, while isResultSeen waits for the blast.
    EXPECT_TRUE(arena().IsResultShown());
    EXPECT_LE(speed(), 0.5f);
    EXPECT_FALSE(isResultSeen()) << "the blast comes first";
    float time = arena().fightTime();
    ASSERT_TRUE(Until(isResultSeen, 5));
    EXPECT_EQ(arena().fightTime(), time) << "keys and badges go by the time of the death";
    EXPECT_EQ(series().GetGameState(), GameResult::Won);
    EXPECT_GT(Player::progress().currencies[Currency::Gold], Config::Settings()->initialGold);
    EXPECT_EQ(Player::progress().competitiveLeagueWinstreak, 1);

    Continue();
    EXPECT_TRUE(Until(isInMenu, 5));
    // ElementsAre wants this order and nothing more, so an event raised twice fails as well.
    EXPECT_THAT(chronicle.records, ElementsAre("TutorialRequest", "MatchStarted", "CarKilled", "MatchEnded"));
    EXPECT_THAT(log.lines, ElementsAre());
}

TEST_F(FightTest, APauseStopsEverythingAndTheFightGoesOnAfterIt) {
    Start(GameMode::CompetitiveLeague);
    Pass(1);
    arena().RequestPause(true);
    // One frame passes between the request and the reading, so that the places compared below are
    // those of the halted fight.
    Frame::RunDriven();
    Vector2 place = car(1).mainRigidbody()->position(), other = car(2).mainRigidbody()->position();
    float time = arena().fightTime();
    Pass(1);
    EXPECT_EQ(car(1).mainRigidbody()->position(), place);
    EXPECT_EQ(car(2).mainRigidbody()->position(), other);
    EXPECT_EQ(arena().fightTime(), time);
    arena().RequestPause(false);
    EXPECT_EQ(speed(), 1);
    Pass(1);
    EXPECT_NE(car(2).mainRigidbody()->position(), other);
}

TEST_F(FightTest, WhoeverTakesTheOpponentAlongHasWon) {
    Start(GameMode::CompetitiveLeague);
    // Both cars die without a frame in between, the player's own first. The opponent's death still
    // makes it a win, and the series and the stored progress have to agree on that.
    Kill(1);
    Kill(2);
    Pass(0.1f);
    EXPECT_EQ(series().GetFightState(), GameResult::Won);
    EXPECT_EQ(Player::progress().m_fightsWonSinceLastCollect, 1) << "the arena says the same";
}

TEST_F(FightTest, DeathWallsCloseInUntilThereIsRoomForOne) {
    Start(GameMode::CompetitiveLeague);
    Object &left = *arena().Arena()->_deathwallLeft, &right = *arena().Arena()->_deathwallRight;
    float start = left.position().x;
    // Heals both cars so that the walls can't end the fight, and returns false so that Until runs
    // for its full time. That is why its results are thrown away below.
    auto keepAlive = [&] {
        for (int player : {1, 2}) car(player).SetCurrentHealth(car(player)._maxHealth());
        return false;
    };
    (void)Until(keepAlive, arena().GetDWTime() - 0.5f);
    // Half a second before their time the walls are still inactive; 3 seconds later they are on
    // their way, and after 30 more they stand at their smallest distance.
    EXPECT_FALSE(left.active());
    (void)Until(keepAlive, 3);
    EXPECT_TRUE(left.active());
    EXPECT_GT(left.position().x, start);
    (void)Until(keepAlive, 30);
    EXPECT_NEAR(right.position().x - left.position().x, Config::Settings()->minWallDistance, 0.1f);
}

TEST_F(FightTest, AFightGoesOnAfterAPauseAsIfThereHadBeenNone) {
    // Plays the same seeded fight with a pause of the given number of frames and returns where it
    // has led. The pause is requested and lifted even for 0 frames, so the two courses differ in
    // nothing but its length.
    auto course = [this](int pausedFrames) {
        Start(GameMode::BalanceTest);
        // Seeded before the restart, so that whatever the restart draws at random is the same in
        // both courses.
        Random::Game().Seed(3);
        arena().Restart(true, true, true, true);
        EXPECT_TRUE(Until([] { return arena().IsFightStarted(); }, 1));
        Pass(1);
        Frame::RunDriven(3);  // to where a step follows, since things are drawn between two of them
        arena().RequestPause(true);
        Frame::RunDriven(pausedFrames);
        arena().RequestPause(false);
        Pass(4);
        std::vector<float> state = {arena().fightTime()};
        for (int player : {1, 2}) {
            const Body& body = *car(player).mainRigidbody();
            state.insert(state.end(), {body.position().x, body.position().y, body.velocity().x,
                                       body.velocity().y, car(player)._health()});
        }
        return state;
    };
    const auto undisturbed = course(0);
    // Compared without tolerance: a single physics step more or less, or one extra random draw,
    // would show in the floats.
    EXPECT_EQ(course(60), undisturbed);
}

TEST_F(FightTest, ASecondFightLivesFromTheCopiesOfTheFirst) {
    Start(GameMode::BalanceTest);
    const std::string reserve = Find<Pool>()->object().name() + " reserved objects";
    // Restarts with the same seed, checks that no pooled copy is still on the scene, and returns
    // the roots of the scene in which the pool keeps its reserve.
    auto begin = [&reserve] {
        Random::Game().Seed(3);
        arena().Restart(true, true, true, true);
        for (PoolObject* copy : FindAll<PoolObject>())
            EXPECT_NE(copy->currentPoolStatus(), PoolObject::Status::OnScene) << copy->object().name();
        auto roots = Scenes::Find(reserve)->roots();
        return std::set<Object*>(roots.begin(), roots.end());
    };
    // The set of this first call is dropped, since the copies that matter are made during the
    // fight that follows.
    begin();
    Pass(8);
    const auto copies = begin();
    // Guards the comparison below, which two nearly empty sets would pass without proving
    // anything.
    EXPECT_GT(copies.size(), 10u);
    Pass(8);
    // The same pointers, not just as many: the second fight neither made a copy nor lost one.
    EXPECT_EQ(begin(), copies);
}

TEST_F(FightTest, WhoLosesASeriesOrQuitsAnOpenOneLosesItsPriceAndHisStreak) {
    for (bool quits : {false, true}) {
        SCOPED_TRACE(quits);
        Start(GameMode::CompetitiveLeague);
        // Set to 3 so that the fall to 0 can be seen; the count of losses starts at 0 for the same
        // reason.
        Player::progress().competitiveLeagueWinstreak = 3;
        Player::analytics().lossesInARowRooms = 0;
        const auto reputation = [] { return CarsManager::GetCarReputation(car(1)._carId()); };
        // Adds just what is missing, so that the car has a reputation of 79 whatever it had
        // before.
        CurrencyManager::AddXP(79 - reputation());
        const int price = RoomStakes::reputationLost();
        // The price is a negative number and is therefore added below. Zero is ruled out too, as
        // the last check would then pass without a loss.
        ASSERT_LT(price, 0);
        if (quits) {
            // Only tells the listeners that the program is quitting; the test itself goes on and
            // can look at what they have stored.
            Application::quitting();
        } else {
            Kill(1);
            ASSERT_TRUE(Until(isResultSeen, 5));
        }
        EXPECT_EQ(Player::progress().competitiveLeagueWinstreak, 0);
        EXPECT_EQ(Player::analytics().lossesInARowRooms, 1);
        EXPECT_EQ(reputation(), 79 + price);
    }
}

TEST_F(FightTest, OnlyANewcomersMachineIsSparedAndOnlyInTheLeague) {
    for (auto [mode, isSpared] :
         {std::pair(GameMode::CompetitiveLeague, true), {GameMode::Deathmatch, false}}) {
        Open(mode);
        // The smaller the number, the more a car is spared: the newcomer's has to be below 0.9,
        // while the opponent's stays at 1.
        EXPECT_EQ(car(1).damageReduction() < 0.9f, isSpared);
        EXPECT_EQ(car(2).damageReduction(), 1);
    }
}

TEST_F(FightTest, WhoQuitsDuringTheLastBlastKeepsThePrize) {
    Start(GameMode::CompetitiveLeague);
    Kill(2);
    // Long enough for the win to be settled, too short for the result to be seen. Quitting in this
    // gap must neither take the prize nor count as leaving an open series.
    Pass(0.1f);
    EXPECT_FALSE(isResultSeen());
    Application::quitting();
    EXPECT_EQ(Player::progress().competitiveLeagueWinstreak, 1);
    EXPECT_GT(Player::progress().currencies[Currency::Gold], Config::Settings()->initialGold);
}

TEST_F(FightTest, ADeathmatchGoesOnAfterEachDeathUntilItsTimeIsUp) {
    Start(GameMode::Deathmatch);
    Kill(1);
    Pass(0.1f);
    EXPECT_TRUE(arena().IsResultShown());
    // In this mode the flag goes back by itself and the dead car lives again, whereas the result
    // for the player only comes with the end of the timer.
    ASSERT_TRUE(Until([] { return !arena().IsResultShown(); }, 5));
    EXPECT_FALSE(car(1).IsDead());
    ASSERT_TRUE(Until([] { return arena().IsFightStarted(); }, 5));
    EXPECT_FALSE(isResultSeen());

    // Shortens the match instead of waiting for its full time. One death of the player's car and
    // none of the opponent's make it a loss.
    Find<TimerCountdown>()->timeInSeconds = 4;
    ASSERT_TRUE(Until(isResultSeen, 5));
    EXPECT_EQ(series().GetGameState(), GameResult::Lost);
    // A death after the end must not start another round: the time comes to a stop and the result
    // is kept.
    Kill(1);
    Pass(3);
    EXPECT_EQ(speed(), 0);
    EXPECT_EQ(series().GetGameState(), GameResult::Lost) << "the result stays";
    Continue();
    EXPECT_TRUE(Until(isInMenu, 5));
}

TEST_F(FightTest, ThePlateCountsTheRoundsOfThisSeriesWhereThereAreAny) {
    for (GameMode mode : {GameMode::LocalMultiplayer, GameMode::FreeTry}) {
        Start(mode);
        // The second mode must begin at round 1 again, with no win marked, although a round was
        // won in the first.
        EXPECT_EQ(Text("Bars/Round"), "ROUND 1");
        EXPECT_FALSE(IsThere("Round/Won/1/Complete"));
        Kill(2);
        ASSERT_TRUE(Until([] { return Text("Bars/Round") == "ROUND 2"; }));
        EXPECT_TRUE(IsThere("Round/Won/1/Complete"));
    }
    Open(GameMode::BalanceTest);
    EXPECT_FALSE(IsThere("Bars/Round"));
}

TEST_F(FightTest, TwoPlayersGoOnWithWhatIsLeftOfTheirCars) {
    Start(GameMode::LocalMultiplayer);
    // The ids are noted before the fight, as car(2) will be another machine afterwards.
    std::string survivor = car(1)._carId(), loser = car(2)._carId();
    car(1).SetCurrentHealth(100);
    Kill(2);
    // Waits for the loser's next car to have health as well; the series then has this one car left
    // for player 2.
    ASSERT_TRUE(Until([] { return !arena().IsResultShown() && car(2)._health() > 0; }, 10));
    EXPECT_EQ(car(1)._carId(), survivor);
    EXPECT_EQ(car(1)._health(), 100);
    EXPECT_NE(car(2)._carId(), loser);
    EXPECT_EQ(series().GetPlayerCarsLeft(2), 1);

    // Once the next fight runs, losing this last car too decides the series, after which both
    // sides start over with two.
    ASSERT_TRUE(Until(fights, 5));
    Kill(2);
    ASSERT_TRUE(Until([] { return series().GetGameState() == GameResult::Won; }, 1));
    EXPECT_TRUE(Until([] { return series().GetPlayerCarsLeft(2) == 2; }, 10)) << "the next two cars each";
}

TEST_F(FightTest, DevelopersChooseTheNextFight) {
    Start(GameMode::CompetitiveLeague);
    // The keys 0 and 1 stand for players 1 and 2. The second car comes at level 7 with its
    // controls off, and the last value is what GetDWTime returns afterwards.
    const GameplayDebugSettings settings = {
        {{0, {"Tank_I", 4}}, {1, {"Tank_I", 7, true, ArenaController::ControlType::Off}}},
        "hills",
        "harbour",
        -1};
    std::string carId = car(1)._carId();
    series().ApplyDebugSettings(settings);
    EXPECT_EQ(car(1)._carId(), carId) << "only in their builds";

    ApplicationSettings::configuration = Configuration::Development;
    // Both the configuration and this flag are switched for the call. The configuration goes back
    // right after it, the flag at the end, so use EXPECT in between: a failed ASSERT would leave
    // before it is restored.
    bool wasDebugBuild = std::exchange(DeviceFacts::Own().isDebugBuild, true);
    series().ApplyDebugSettings(settings);
    ApplicationSettings::configuration = Configuration::Production;
    EXPECT_EQ(car(1)._carId(), "Tank_I");
    EXPECT_EQ(car(2).level(), 7);
    EXPECT_EQ(arena().GetControlType(2), ArenaController::ControlType::Off);
    EXPECT_EQ(arena().Arena()->object().name(), "hills");
    EXPECT_EQ(arena().Arena()->CustomBackgroundName(), "harbour");
    EXPECT_EQ(arena().GetDWTime(), -1);

    arena().ButtonRestart();
    EXPECT_EQ(arena().Arena()->object().name(), "pit") << "the arena was for one fight";
    EXPECT_EQ(arena().Arena()->CustomBackgroundName(), "harbour");
    DeviceFacts::Own().isDebugBuild = wasDebugBuild;
}

TEST_F(FightTest, AHolderChoosesTheArenaAndAnUnknownOneIsReplaced) {
    HeardLog log;
    auto& holder = Create<ArenaMockHolder>("ArenaMockHolder");
    Open(GameMode::CompetitiveLeague);
    // An empty id quietly means the usual arena, while an unknown one also ends in "pit" but is
    // logged. Hence exactly one line is expected for the three restarts.
    for (auto [wanted, loaded] : {std::pair("hills", "hills"), {"", "pit"}, {"moon", "pit"}}) {
        holder.selectedArenaId(wanted);
        arena().ButtonRestart();
        EXPECT_EQ(arena().Arena()->object().name(), loaded);
    }
    EXPECT_THAT(log.lines, ElementsAre("can't find arena \"moon\""));
}

TEST_F(FightTest, AModeThatCannotBePlayedLeadsBackToTheMenu) {
    HeardLog log;
    Player::progress().campaignStoredUltimate = 5;
    Open(GameMode::Campaign);
    // Nothing is tapped here: the mode finds its way back by itself and clears the stored
    // ultimate, which was set to 5 to make that visible.
    EXPECT_TRUE(Until(isInMenu, 5));
    EXPECT_THAT(log.lines, testing::Contains("a side has no car, back to the menu"));
    EXPECT_EQ(Player::progress().campaignStoredUltimate, 0) << "it was another machine's";
}

TEST_F(FightTest, TheQuestionWhetherToLeaveHoldsTheFightAlsoBeyondItsCountdown) {
    Open(GameMode::Deathmatch);
    arena().OnHomePressed();
    // The countdown is over within 3 seconds, so after 4 the fight counts as started, but its
    // clock must not move while the question is open.
    Pass(4);
    EXPECT_TRUE(arena().IsFightStarted());
    EXPECT_EQ(arena().fightTime(), 0);
    Find<TextPopup>()->object().Child("Panel/Single/AcceptButton")->Get<Button>()->click();
    EXPECT_TRUE(Until(isInMenu, 5));
}

class BotSeriesTest : public FightTest, public testing::WithParamInterface<GameMode> {};

// Two players have no bots to stand in for them: their fights are ended by the walls.
INSTANTIATE_TEST_SUITE_P(Modes, BotSeriesTest,
                         testing::Values(GameMode::CompetitiveLeague, GameMode::Deathmatch, GameMode::FreeTry,
                                         GameMode::LocalMultiplayer),
                         [](auto& mode) { return std::string(EnumName(mode.param)); });

TEST_P(BotSeriesTest, ComesToItsEnd) {
    HeardLog log;
    Open(GetParam());
    // The first car gets a bot as well, and the restart lets the series begin with it at the
    // wheel.
    arena().SetControlType(1, ArenaController::ControlType::AI);
    arena().ButtonRestart();
    EXPECT_TRUE(Until(
        [] {
            // Tapping at each check carries the series from one fight to the next, until it has a
            // result or 240 seconds are over.
            arena().OnTapToFight();
            return series().GetGameState() != GameResult::InProgress;
        },
        240));
    EXPECT_GT(series().GetSessionFights(), 0);
    EXPECT_THAT(log.lines, ElementsAre());
}

TEST_F(FightTest, WhoTriesAMachineComesBackToTheMenu) {
    Open(GameMode::FreeTry);
    // This mode has two opponents, so the second win ends the series; until then each round has to
    // wait for its fight to begin.
    for (int opponents = 2; opponents > 0; --opponents) {
        ASSERT_TRUE(Until(fights, 10));
        Kill(2);
        Pass(0.1f);
    }
    EXPECT_EQ(series().GetGameState(), GameResult::Won);
    EXPECT_TRUE(Until(isInMenu, 10));
}

TEST_F(FightTest, TheBalanceTestFillsTwoTablesAndComesBackToTheMenu) {
    // The settings are shared by the whole program. The list is shortened to two machines just
    // while the mode is opened and put back at once, so the mode must have taken it by then.
    auto& machines = const_cast<ConfigLoader::Settings&>(*Config::Settings()).presetCarIds;
    const auto all = std::exchange(machines, {"Scout_IV", "Tank_I"});
    Open(GameMode::BalanceTest);
    machines = all;
    EXPECT_EQ(Clock::timeScale(), 7);

    // Tanks win, and among equals the left one.
    std::string results = "carLeft,carRight,fights,leftWins,levelLeft,levelRight,healthLeft,healthRight";
    // Two machines on each side make four pairs with 10 fights each. The right one changes every
    // 10 fights and the left one after 20: fight 25 is a tank against a scout.
    for (int fight = 0; fight < 40; ++fight) {
        ASSERT_TRUE(Until(fights, 10));
        bool isLeftTank = fight >= 20, isRightTank = fight / 10 % 2 == 1;
        // The left car loses only as a scout against a tank, which is fights 10 to 19.
        bool isLost = isRightTank && !isLeftTank;
        Kill(isLost ? 1 : 2);
        Pass(0.1f);
        results += std::string(isLeftTank ? "\ntank_i" : "\nscout_iv") +
                   (isRightTank ? ",tank_i" : ",scout_iv") + (isLost ? ",1,0,5,5,0,1" : ",1,1,5,5,1,0");
    }
    EXPECT_EQ(DataFolder::Read("results.csv"), results);
    // Rows are left cars, columns right ones. The scout wins all fights against its like and none
    // against the tank, so its total is 0.5; fights on the right side do not count for it.
    EXPECT_EQ(DataFolder::Read("resultsStat.csv"),
              "car,totalWinRatio,scout_iv,tank_i\nscout_iv,0.5,1,0\ntank_i,1,1,1");
    EXPECT_TRUE(Until(isInMenu, 10));
    EXPECT_EQ(Clock::timeScale(), 1);
    EXPECT_EQ(Player::progress().m_fightsWonSinceLastCollect, 0) << "bots won them";
}
