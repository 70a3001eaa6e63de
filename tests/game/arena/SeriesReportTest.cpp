/*
 * Checks what is reported when a series ends, is left or earns points. The fixture gathers chosen
 * log lines and analytics events into one list in the order they arrive, and the tests play a
 * series and compare that list. An exact match of the list also proves that nothing was told twice
 * or too early.
 */
#include <gmock/gmock.h>

#include <regex>

#include "engine/base/Log.h"
#include "engine/device/Application.h"
#include "game/configuration/Config.h"
#include "game/garage/cars/CarsManager.h"
#include "game/garage/levels/PlayerLevels.h"
#include "game/leagues/CompetitiveLeagueController.h"
#include "game/network/ServerEvents.h"
#include "tests/game/HeardEvents.h"
#include "tests/game/arena/MatchTest.h"

using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::StartsWith;

/// What analytics and the back end hear of a series.
class SeriesReportTest : public MatchTest {
protected:
    using MatchTest::MatchTest;

    // Returns only when the result is on screen, so reports sent by then are already in the list.
    void Decide(int loser) {
        Kill(loser);
        ASSERT_TRUE(Until(isResultSeen, 5));
    }

    // Declared before the two listeners that write to it, so it exists before them and is
    // destroyed after them.
    std::vector<std::string> told;

private:
    // The message to the back end is recognised by the log line that goes with it.
    Log::Listener m_listener{[this](const Log::Line& line) {
        if (line.text.starts_with("sending SaveMatchResult")) told.emplace_back(line.text);
        return false;
    }};
    HeardEvents m_events{[this](const AnalyticsEvent& event) {
        if (event.name == "GAME_LEVEL_COMPLETED" || event.name == "SCREEN_SCREEN_SHOWN")
            told.push_back(event.name + ": " + HeardEvents::Text(event.givenParameters));
    }};
};

TEST_F(SeriesReportTest, ADecidedSeriesIsToldOnceWithAllItsKeysInOrder) {
    Start(GameMode::CompetitiveLeague);
    Decide(2);
    // Quitting after the decision must not add a second report, which would make the list longer
    // than two.
    Application::quitting();
    ASSERT_THAT(told, ElementsAre(StartsWith("GAME_LEVEL_COMPLETED: type=room_match result=won "),
                                  StartsWith("sending SaveMatchResult")));
    // Strips the event name and each value, so "type=room_match result=won" becomes "type result"
    // and only the keys and their order are compared.
    EXPECT_EQ(
        std::regex_replace(told[0], std::regex("^[^:]*: |=[^ ]*"), ""),
        "type result car layout fight_duration opponent_car reason_of_death fps game_mode flawless "
        "car_level opponent_car_level fast_victory badges destructible_layout car_rarity "
        "opponent_car_rarity restore repair trophies_got ultimate ultimate_available stunned frozen dash "
        "stomp powershot start_health freeze_used stun_used opponent_frozen opponent_stunned gadget_used "
        "shield_used gadget_ammo_left car_tier opponent_tier car_power opponent_power");
}

TEST_F(SeriesReportTest, WhoLeavesAnOpenSeriesHasQuit) {
    Start(GameMode::Deathmatch);
    arena().ExitGameScene(true);
    // A single entry is expected: no match result is sent, and the reason of death is there but
    // empty.
    EXPECT_THAT(told, ElementsAre(AllOf(HasSubstr(": type=deathmatch result=quit car="),
                                        HasSubstr(" reason_of_death= fps="))));
}

TEST_F(SeriesReportTest, OnlyAWinInARunningLeagueAddsPoints) {
    constexpr uint64_t hour = 3'600'000;
    const int win = Config::MachineReputationProgression().front().reputationWin;
    // An empty timeLeft means that no league position was ever received. That case has to stay
    // first, because positions raised by later ones would remain.
    const struct {
        const char* name;
        std::optional<uint64_t> timeLeft;
        int loser;
        int points;
    } cases[] = {{"no league", {}, 2, 0},
                 {"running", hour, 2, 40 + win},
                 {"expired", 0, 2, 40},
                 {"lost", hour, 1, 40}};
    for (auto& [name, timeLeft, loser, points] : cases) {
        if (timeLeft) {
            Server::OnMyLeaderboardPosition position;
            position.timeUntilEnd = *timeLeft;
            // Each case sets the score back to 40, so a win from the case before doesn't add up.
            position.score = 40;
            position.leagueId = "silver_1";
            EventManager::Raise(position);
        }
        Start(GameMode::CompetitiveLeague);
        Decide(loser);
        EXPECT_EQ(CompetitiveLeagueController::playerScore(), points) << name;
    }
}

TEST_F(SeriesReportTest, ANewLevelLeadsOverTheRoadToItsScreen) {
    // Leaves the player one point short of the next level, so the reputation from a single win is
    // enough to reach it.
    CarsManager::AddReputation(Config::PlayerProgression()[1].experience - 1);
    Start(GameMode::CompetitiveLeague);
    Decide(2);
    // Drops the reports of the series itself, leaving only what the way to the level screen tells.
    told.clear();
    Continue();
    ASSERT_TRUE(Until([] { return Scenes::Find(k::Scenes::LEVEL_UP); }, 5));
    Pass(0.5f);
    EXPECT_THAT(told, ElementsAre("SCREEN_SCREEN_SHOWN: type=reputation_road reason=level_up"));
    EXPECT_TRUE(Scenes::Find(k::Scenes::XP_ROAD));
    EXPECT_EQ(PlayerLevels::levelIndex(), 1);
}

class RoomsReportTest : public SeriesReportTest {
protected:
    // Turns rooms on through the configuration, which makes a series last until one side has lost
    // twice.
    RoomsReportTest() : SeriesReportTest(R"({ "settings": { "settings": { "hideRooms": false } } })") {}
};

TEST_F(RoomsReportTest, ASeriesInARoomIsToldWhenASideHasLostTwice) {
    Open(GameMode::CompetitiveLeague);
    // The player wins the first fight and loses the next two. Before each of them the series must
    // be open and nothing may have been told.
    for (int loser : {2, 1, 1}) {
        EXPECT_EQ(series().GetGameState(), GameResult::InProgress);
        EXPECT_THAT(told, ElementsAre());
        ASSERT_TRUE(Until([] { return arena().IsFightStarted(); }, 5));
        Decide(loser);
        EXPECT_TRUE(CompetitiveLeagueController::automaticSequenceDisplayEnabled());
        // Only the last result is left by its button. The earlier ones go away by themselves, and
        // the wait below keeps the next round from taking an old result for its own.
        if (series().GetGameState() != GameResult::InProgress) Continue();
        ASSERT_TRUE(Until([] { return !isResultSeen(); }, 5));
    }
    EXPECT_EQ(series().GetGameState(), GameResult::Lost);
    EXPECT_THAT(told, ElementsAre(HasSubstr(" result=fail "), StartsWith("sending SaveMatchResult")));
    EXPECT_TRUE(Until(isInMenu, 5));
}
