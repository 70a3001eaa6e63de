/*
 * Checks the rules behind a series without playing a fight: which cars and arenas are drawn, how
 * strong opponents are and how balance results are counted. Draws are random, so these tests
 * repeat them many times and look at the extremes or at the whole set of results.
 */
#include <gmock/gmock.h>

#include <set>

#include "game/arena/modes/BalanceFightsGameMode.h"
#include "game/arena/modes/CompetitiveLeaguesGameMode.h"
#include "game/arena/modes/GameModeManager.h"
#include "game/configuration/Config.h"
#include "game/garage/cars/CarsManager.h"
#include "game/garage/cars/UpgradeManager.h"
#include "game/player/Player.h"
#include "tests/HeardLog.h"
#include "tests/game/ScreenTest.h"

using testing::SizeIs;
using testing::UnorderedElementsAreArray;

class SeriesTest : public ScreenTest {
protected:
    // The comma makes sure that the game is started before the manager is created in it.
    GameModeManager& series = (Start(), Create<GameModeManager>("Series"));
};

TEST_F(SeriesTest, ANewManagerTakesOverAndANewSeriesBeginsFresh) {
    // The reference empties itself when the new manager removes the old one. The fixture's series
    // is gone from then on, so the rest uses only the new manager.
    Ref<GameModeManager> old = &series;
    auto& manager = Create<GameModeManager>("Newer");
    EXPECT_FALSE(old);
    EXPECT_EQ(GameModeManager::Instance(), &manager);

    manager.FirstInit();
    EXPECT_EQ(manager.GameMode(), GameMode::CompetitiveLeague)
        << "what is played unless something was chosen";
    manager.Init(false, false, false);
    // Uses up a car so that the second FirstInit has something to restore.
    manager.RemovePlayerCar(1);
    manager.FirstInit();
    EXPECT_EQ(manager.GetPlayerCarsLeft(1), manager.GetMaxCarCount(1));
    EXPECT_EQ(manager.GetFightNumber(), 1);
}

TEST_F(SeriesTest, CarsAreDrawnWithoutRepetition) {
    // "a" is listed twice but may be drawn only once, so the two cars left must differ.
    series.FillRandomCarIds(1, {"a", "b", "a", "c"}, 2);
    ASSERT_EQ(series.GetPlayerCarsLeft(1), 2);
    std::string first = series.GetPlayerCar(1)->carId;
    series.RemovePlayerCar(1);
    EXPECT_NE(series.GetPlayerCar(1)->carId, first);

    // Asking for 5 out of 2 different cars gives 2, and a player who doesn't exist has no car.
    series.FillRandomCarIds(2, {"a", "b"}, 5);
    EXPECT_EQ(series.GetPlayerCarsLeft(2), 2);
    EXPECT_FALSE(series.GetPlayerCar(3));
}

TEST_F(SeriesTest, NoArenaComesTwiceInARow) {
    series.GameMode(GameMode::LocalMultiplayer);
    std::set<std::string> seen;
    std::string previous;
    for (int i = 0; i < 30; ++i) {
        series.Init(false, false, false);
        std::string arena = series.GetArenaId();
        EXPECT_NE(arena, previous);
        seen.insert(arena);
        previous = arena;
    }
    EXPECT_THAT(seen, UnorderedElementsAreArray(Config::Settings()->arenaIds));
    // With all three flags set, Init keeps the arena instead of drawing another.
    series.Init(true, true, true);
    EXPECT_EQ(series.GetArenaId(), previous);
}

TEST_F(SeriesTest, OpponentsAreAsStrongAsTheirReputationSays) {
    Player::progress().campaignSelectedCar = "Scout_IV";
    Player::cars().CreateAndGetData("Scout_IV").level(3);
    CompetitiveLeaguesGameMode mode;
    int lowest = 100, highest = 0;
    std::string previous;
    for (int i = 0; i < 60; ++i) {
        CarInfo opponent = mode.CreateOpponentCar(series);
        EXPECT_NE(opponent.carId, previous);
        // The opponent just drawn is stored as the last one fought, which is what the next draw
        // has to avoid.
        Player::progress().lastFoughtRoomEnemyId = previous = opponent.carId;
        lowest = std::min(lowest, opponent.level);
        highest = std::max(highest, opponent.level);
    }
    EXPECT_EQ(lowest, 0);
    EXPECT_EQ(highest, 3) << "the player's own level is always among them";

    Player::progress().competitiveLeagueWinstreak = 1000;
    // However long the streak, the level stops at the last one, counted from 0.
    EXPECT_EQ(mode.CreateOpponentCar(series).level, UpgradeManager::GetCarMaxLevel() - 1);
}

TEST_F(SeriesTest, OpponentsHaveLessOrMoreReputationThanThePlayer) {
    Player::progress().campaignSelectedCar = "Scout_IV";
    CarsManager::AddReputation("Scout_IV", 55);
    // Opponents' ranks count from 1, so the player's rank is raised by one to compare them.
    const int own = CarsManager::GetZeroBasedCarRank("Scout_IV") + 1;
    CompetitiveLeaguesGameMode mode;
    std::set<int> ranks;
    // The set is sorted, so its first and last entries are the lowest and highest rank drawn.
    for (int i = 0; i < 100; ++i) ranks.insert(mode.CreateOpponentCar(series).rank);
    EXPECT_LT(*ranks.begin(), own);
    EXPECT_GT(*ranks.rbegin(), own);
}

TEST(BalanceTablesTest, CountWinsOfTheLeftCar) {
    using Mode = BalanceFightsGameMode;
    Mode::FightResult::CarInfo ant = {"ant", 5, 0.5f}, bee = {"bee", 5, 0}, cow = {"cow", 5, 1};
    // The number after the two cars names the winner, 1 for the left and 2 for the right. Each
    // fight keeps its own row, even when a pair meets again.
    const std::vector<Mode::FightResult> results = {
        {ant, bee, 1}, {ant, bee, 2}, {ant, cow, 1}, {bee, ant, 2}};
    EXPECT_EQ(Mode::ResultsTable(results),
              "carLeft,carRight,fights,leftWins,levelLeft,levelRight,healthLeft,healthRight\n"
              "ant,bee,1,1,5,5,0.5,0\n"
              "ant,bee,1,0,5,5,0.5,0\n"
              "ant,cow,1,1,5,5,0.5,1\n"
              "bee,ant,1,0,5,5,0,0.5");
    // Only fights on the left side count. The ant won 2 of 3 there, and 1 of 2 against the bee;
    // its win from the right is left out. The cow never stood on the left, so it gets neither a
    // row nor a column.
    EXPECT_EQ(Mode::StatisticsTable(Mode::CalculateStatistics(results)),
              "car,totalWinRatio,ant,bee\n"
              "ant,0.6666667,---,0.5\n"
              "bee,0,0,---");
}
