/*
 * Covers the rules of a single league and the game's own picture of the player's league. The first
 * test builds a league from a plain row, without a running game. The others start the game and ask
 * the controller about the ladder, and about the end time it takes from replies.
 */
#include "game/leagues/LeagueEvents.h"
#include "game/network/ServerEvents.h"
#include "tests/game/leagues/LeaguesTest.h"

namespace {

using CompetitiveLeaderboard::CompetitiveLeague;
using LeagueMirrorTest = LeaguesTest;

TEST(CompetitiveLeagueTest, APlaceHasItsZoneAndItsReward) {
    using enum CompetitiveLeague::Zone;
    CompetitiveLeague::Row row;
    row.bucketSize = 30;
    row.promotionCount = row.demotionCount = 5;
    row.rewards = {"A", "B", "C"};
    // Limits are last places counted from 1, while GetRewardId counts from 0: index 2 is third
    // place and still gets "B", index 9 is tenth and gets "C". The fourth limit has no reward
    // beside it, so index 10 gets none. Demotion starts at 30 - 5 = 25.
    row.rewardLimits = {1, 3, 10, 12};
    const CompetitiveLeague league(row);
    const std::tuple<int, CompetitiveLeague::Zone, const char*> places[] = {
        {-1, Promoted, ""}, {0, Promoted, "A"}, {1, Promoted, "B"}, {2, Promoted, "B"}, {4, Promoted, "C"},
        {5, Default, "C"},  {9, Default, "C"},  {10, Default, ""},  {24, Default, ""},  {25, Demoted, ""}};
    for (auto [place, zone, reward] : places) {
        EXPECT_EQ(league.GetZone(place), zone) << place;
        EXPECT_EQ(league.GetRewardId(place), reward) << place;
    }
}

TEST_F(LeagueMirrorTest, TheLadderEndsInItselfAndUnknownLeaguesAreTheLowest) {
    Start();
    EXPECT_EQ(Leagues::GetNextLeagueFor("bronze_3"), "silver_1");
    EXPECT_EQ(Leagues::GetNextLeagueFor("master_3"), "master_3");
    EXPECT_EQ(Leagues::GetPreviousLeagueFor("bronze_1"), "bronze_1");
    // Above an unknown league comes the lowest one itself, not the second.
    EXPECT_EQ(Leagues::GetNextLeagueFor("wood"), "bronze_1");
    EXPECT_EQ(Leagues::GetLeagueById("wood")->name(), "Bronze I");
}

TEST_F(LeagueMirrorTest, OnlyTheLatestReplySetsTheEndAtWhichTheBackEndIsAskedOnce) {
    StartWith();
    EXPECT_FALSE(Leagues::shownPlayerPositionChanged()) << "the first place ever counts as seen";
    TakePlace("silver_2", 7, 1);
    TakePlace("silver_2", 7, 3);
    const size_t asked = backEnd().requests("get_my_competitive_league_position").size();

    Server::OnLeagueLeaderboard weekly;
    weekly.type = Leaderboards::LeaderboardType::Weekly;
    EventManager::Raise(weekly);
    // Past the first reply's one second but short of the second's three, so an end here would mean
    // that the older reply still counted.
    Pass(2.5f);
    EXPECT_EQ(Leagues::playerPosition(), 6);
    EXPECT_FALSE(Leagues::hasResultSequences());
    Pass(3);
    EXPECT_TRUE(Leagues::hasResultSequences());
    EXPECT_EQ(backEnd().requests("get_my_competitive_league_position").size(), asked + 1);
}

}  // namespace
