/*
 * Plays the leaderboard and the end of a league through the menu's own buttons, against a local
 * back end. LeaderboardTest finds the rows of the table and covers the button, the open table and
 * a change of place after a series. LeagueEndTest builds on it and starts with 500 gold and a
 * reward of 300, so that one payment shows as 800. Its tests take a place, let the league run out,
 * and then put restarts, faults or jumps of the clock between the steps to see that the reward
 * still comes once.
 */
#include <nlohmann/json.hpp>

#include "engine/animation/Animator.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/configuration/ConfigChanged.h"
#include "game/core/scenes/LoadingManager.h"
#include "game/leagues/screens/leaderboard/PlayerPlate.h"
#include "game/network/ServerEvents.h"
#include "tests/HeardLog.h"
#include "tests/game/HeardEvents.h"
#include "tests/game/leagues/LeaguesTest.h"

namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::StartsWith;

class LeaderboardTest : public LeaguesTest {
protected:
    // Gives an empty list while the group does not exist, so that it can be polled before the
    // table is open. A path such as "Zones/Up" narrows it to one zone.
    static std::vector<CompetitiveLeaderboard::PlayerPlate*> RowsIn(std::string_view group = "Zones") {
        Object* found = FindObject(group);
        return found ? found->GetAllBelow<CompetitiveLeaderboard::PlayerPlate>() : decltype(RowsIn())();
    }
    // Rows alone are not enough, as they would also count while the result screens are still up.
    static bool UntilRows() {
        return Until([] { return RowsIn().size() == 30 && !IsThere("Results"); });
    }
};

TEST_F(LeaderboardTest, TheButtonShowsTheLastKnownLeagueUntilTheBackEndAnswers) {
    Start();
    // The saved place counts from 0, so 6 is shown as 7.
    Player::progress().competitiveLeagueProgress = {"gold_2", 6};
    Player::Save(true);
    Restart();
    Pass(0.5f);
    EXPECT_EQ(Text("ButtonLeaderboard/Name"), "Gold II");
    EXPECT_EQ(Text("ButtonLeaderboard/Place"), "7");
    // Without a reply no end is known, so there is nothing to count down to and the tap must open
    // no table.
    EXPECT_EQ(Text("ButtonLeaderboard/Timer"), "");
    Tap("ButtonLeaderboard");
    EXPECT_FALSE(UntilThere("Leaderboard", 1));
}

TEST_F(LeaderboardTest, ShowsTheBackEndsRowsInTheirZonesAndTheOwnLeagueOnTheLadder) {
    StartWith();
    TakePlace("silver_2", 4, 100);
    // 100 seconds are 1m 40s, and a few frames have passed already. The prefix fits 1m 39s down to
    // 1m 30s, so the waits up to the last look at a timer must stay below ten seconds in all.
    EXPECT_THAT(Text("ButtonLeaderboard/Timer"), StartsWith("<sprite name=Timer> 1m 3"));
    Pass(1);
    Look("league-button");
    HeardEvents events;
    Tap("ButtonLeaderboard");
    ASSERT_TRUE(UntilRows());
    Pass(1);
    Look("leaderboard");
    EXPECT_THAT(events.Texts("LEADERBOARD_SCREEN_SHOWN"),
                ElementsAre(StartsWith("type=tournament reason=button_pressed result= gold_earned=")));
    EXPECT_EQ(RowsIn("Zones/Up").size(), 5u);
    EXPECT_EQ(RowsIn("Zones/Down").size(), 5u);
    EXPECT_EQ(Text("Zones/Up/Row(Clone)/Face/Name"), Leagues::leaguePlaces().front().playerName);
    // Place 4 is index 3. The name holds a tag, which the label has to carry escaped to show it as
    // plain text.
    EXPECT_EQ(RowsIn()[3]->object().Child("Face/Name")->Get<Label>()->text(), Label::Escape("<b>Bolt"));
    EXPECT_EQ(Text("Columns/Earnings"), "Reputation");
    EXPECT_THAT(Text("Zones/Up/Row(Clone)/Face/Earnings"), HasSubstr("\"RP\""));
    EXPECT_EQ(Text("OwnLeague(Clone)/Title"), "Silver II");
    EXPECT_EQ(Text("OwnLeague(Clone)/Bonus/Share"), "+20%");
    EXPECT_EQ(Text("Podiums/Third/Band/First"), "4");
    EXPECT_EQ(Text("Podiums/Third/Band/Last"), "10");

    EventManager::Raise(ConfigChanged());
    Pass(1.1f);
    EXPECT_THAT(Text("OwnLeague(Clone)/Timer/Left"), StartsWith("1m 3"));
    Back();
    EXPECT_TRUE(UntilGone("Leaderboard"));
    Pass(0.5f);
    EXPECT_TRUE(CanTap("PlayButton"));
}

TEST_F(LeaderboardTest, WinsAddUpWithoutRepliesAndANewPlaceOpensTheTableOnce) {
    StartWith(R"({ "competitiveLeaguesBots": { "bronze_1": { "scoreBase": 6 } },
                   "playerProgression": { "2": { "experience": 12 } } })");
    backEnd().SetLeague("bronze_1", 0, 600);
    // With no replies the game has to count the points of both wins by itself, and no new place
    // can open the table after the first one.
    backEnd().faults({.isSilent = true});
    for (int series = 0; series < 2; ++series) {
        EnterRoom();
        PlaySeries(true);
        // The back end speaks again before the second result is left, so the new place is known
        // when the menu loads. There the table opens without a tap.
        if (series == 1) {
            backEnd().faults({});
            backEnd().HangUp();
            ASSERT_TRUE(Until(Leagues::shownPlayerPositionChanged, 30));
            Pass(0.5f);
        }
        Tap("Victory/NextButton");
        ASSERT_TRUE(Until([] { return Scenes::Find("MainScene"); }));
    }
    EXPECT_EQ(Leagues::playerScore(), 10);
    ASSERT_TRUE(UntilRows());
    // The position counts from 0 and so is also the index of the player's row.
    auto* own = RowsIn().at(static_cast<size_t>(Leagues::playerPosition()))->Get<Animator>();
    EXPECT_TRUE(Until([&] { return own->state() == "Risen"; }, 2));
    Pass(0.1f);
    Look("leaderboard-risen");
    Tap("Foot/CrossButton");
    ASSERT_TRUE(UntilGone("Leaderboard"));
    EXPECT_FALSE(UntilThere("Leaderboard", 1));
}

TEST_F(LeaderboardTest, InAnUnknownLeagueWithoutALowestOneTheButtonStaysOff) {
    HeardLog log;
    // The patch changes the id inside the lowest league's row. An unknown league otherwise falls
    // back on "bronze_1", and now nothing answers to that either.
    StartWith(R"({ "competitiveLeagues": { "bronze_1": { "id": "wood" } } })");
    EXPECT_EQ(Leagues::currentLeague()->id(), "wood");
    Server::OnMyLeaderboardPosition position;
    position.leagueId = "stone";
    EventManager::Raise(position);
    EXPECT_THAT(log.lines, Contains(HasSubstr("'stone'")));
    EXPECT_FALSE(Leagues::hasResultSequences());
    EXPECT_FALSE(FindObject("ButtonLeaderboard")->Get<Button>()->interactable());
}

class LeagueEndTest : public LeaderboardTest {
protected:
    LeagueEndTest() { StartWith(R"({ "rewards": { "silver_second": { "goldMin": 300, "gachas": [] } } })"); }

    /// Presses on until the rows are seen, and gives the headings on the way.
    static std::vector<std::string> SeeItThrough(const std::function<void()>& atEachScreen = [] {}) {
        std::vector<std::string> headings;
        // Ends on the rows or when the wait runs out, as NextButton is missing in both cases.
        // Results is checked along with the rows so that the gap between two screens is not taken
        // for the end.
        while (Until([] { return CanTap("NextButton") || (!RowsIn().empty() && !IsThere("Results")); }) &&
               IsThere("NextButton")) {
            headings.push_back(Text("Elements/Heading"));
            atEachScreen();
            Tap("NextButton");
            Pass(0.1f);
        }
        return headings;
    }
    // Fits both a reward still waiting, which it collects through the table, and one already paid.
    // 500 and one reward of 300 make 800; a second payment would show as 1100, and a second move
    // as a league above "silver_3".
    void ExpectPromotedAndPaidOnce() {
        Pass(0.5f);
        if (Leagues::hasResultSequences()) {
            Tap("ButtonLeaderboard");
            SeeItThrough();
        }
        EXPECT_EQ(SavedGold(), 800);
        EXPECT_EQ(Leagues::currentLeague()->id(), "silver_3");
        EXPECT_FALSE(Leagues::hasResultSequences());
    }
};

TEST_F(LeagueEndTest, EachZoneGetsItsScreensAlsoWhenTheLeagueEndsUnderTheOpenTable) {
    const struct {
        int place;
        std::vector<std::string> headings;
        const char* league;
    } ends[] = {{14, {"The league is over"}, "silver_2"},
                {26, {"The league is over", "Moving down"}, "silver_1"},
                {2, {"The league is over", "Moving up!"}, "silver_3"}};
    // With 30 rows and five moving each way, place 14 stays, 26 is the first to go down and 2 goes
    // up. The paid place has to come last, because the gold is carried from one round of the loop
    // to the next.
    for (auto& [place, headings, league] : ends) {
        TakePlace("silver_2", place, 600);
        Tap("ButtonLeaderboard");
        ASSERT_TRUE(UntilRows());
        Skip(600);  // the device slept
        ASSERT_TRUE(UntilThere("Results"));
        int screen = 0;
        EXPECT_EQ(SeeItThrough([&] {
                      Pass(0.5f);
                      EXPECT_FALSE(IsThere("Timer/Caption")) << "it no longer ends in some time";
                      Look(Format("ended-{0}-{1}", place, ++screen));
                  }),
                  headings);
        EXPECT_EQ(Leagues::currentLeague()->id(), league);
        EXPECT_EQ(SavedGold(), place == 2 ? 800 : 500);
        Tap("CrossButton");
        ASSERT_TRUE(UntilGone("Leaderboard"));
    }
}

TEST_F(LeagueEndTest, AnEndDuringAFightIsShownAfterItWithItsBoxAndThePromotion) {
    // Four seconds run out during the two fights, so the result has to wait until the series is
    // left.
    TakePlace("silver_2", 1, 4);
    EnterRoom();
    PlaySeries(false);
    Tap("Defeat/NextButton");
    ASSERT_TRUE(Until([] { return CanTap("Elements/Safe/NextButton"); }));
    Pass(1);
    Look("ended-box");
    Tap("NextButton");
    OpenBoxes();
    Pass(0.2f);
    // The first screen was pressed away by hand above, to let its box open, so only the promotion
    // is left to be listed.
    EXPECT_THAT(SeeItThrough(), ElementsAre("Moving up!"));
    EXPECT_THAT(Player::progress().gachaStoredRewardsToOpen, testing::IsEmpty());
    Tap("Foot/CrossButton");
    ASSERT_TRUE(UntilGone("Leaderboard"));
    EXPECT_EQ(Text("ButtonLeaderboard/Name"), "Silver III");
}

TEST_F(LeagueEndTest, PlayShowsItFirstAndThenGoesOnToTheRooms) {
    TakePlace("silver_2", 14, 2);
    ASSERT_TRUE(Until(Leagues::hasResultSequences));
    Tap("PlayButton");
    EXPECT_THAT(SeeItThrough(), ElementsAre("The league is over"));
    EXPECT_FALSE(Scenes::Find("CompetitiveLeagues"));
    Tap("Foot/CrossButton");
    EXPECT_TRUE(UntilIn("CompetitiveLeagues"));
}

TEST_F(LeagueEndTest, KilledAtAnyStepThePlayerIsPaidOnceAndMovesOnce) {
    TakePlace("silver_2", 2, 60);
    Restart(120);
    ASSERT_TRUE(Until(Leagues::hasResultSequences));

    // Every state that the save or the back end goes through
    std::vector<Files> moments;
    std::string last;
    // Keeps a copy of the files whenever the saved progress or the number of requests differs from
    // the last look. It runs at every poll, so a state that lasts for a single poll is caught too.
    auto keep = [&] {
        std::string now = Saved()["progress"].dump() + std::to_string(backEnd().requests().size());
        if (std::exchange(last, now) != now) moments.push_back(KeptFiles());
    };
    Tap("ButtonLeaderboard");
    while (
        Until([&] { return keep(), CanTap("NextButton") || (!RowsIn().empty() && !IsThere("Results")); }) &&
        IsThere("NextButton")) {
        // Clicked directly and kept with no wait between, so that what the click itself changes
        // becomes a moment of its own.
        FindObject("NextButton")->Get<Button>()->click();
        keep();
        Pass(0.1f);
    }
    // Guards the loop below, which would pass without testing anything if no moments had been
    // kept.
    ASSERT_GE(moments.size(), 4u);
    for (const Files& files : moments) {
        SCOPED_TRACE(files.folder);
        RestartFrom(files);
        ExpectPromotedAndPaidOnce();
    }
}

TEST_F(LeagueEndTest, AClaimThatWasNotHeardOfCostsNoRewardWhenTheNextLeagueHasEnded) {
    TakePlace("silver_2", 2, 0);
    Tap("ButtonLeaderboard");
    ASSERT_TRUE(Until([&] { return !backEnd().requests("claim_competitive_league_reward").empty(); }));
    // The files are taken as soon as the claim is seen at the back end, and the game goes on from
    // them as if killed before it heard the answer.
    RestartFrom(KeptFiles());
    TakePlace("silver_3", 3, 0);
    Tap("ButtonLeaderboard");
    EXPECT_THAT(SeeItThrough(),
                ElementsAre("The league is over", "Moving up!", "The league is over", "Moving up!"));
    // Both ends pay: 500 + 300 + 300.
    EXPECT_EQ(SavedGold(), 1100);
    EXPECT_EQ(Leagues::currentLeague()->id(), "gold_1");
    EXPECT_FALSE(Leagues::hasResultSequences());
}

TEST_F(LeagueEndTest, AnAnswerToTheClaimCountsAlsoWhenTheTableWasLeft) {
    TakePlace("silver_2", 2, 0);
    // Counted before the tap, so that one request more shows that the opening has asked for the
    // position. Only then is the connection set to fail, which leaves the claim as the request
    // that gets no reply.
    const size_t asked = backEnd().requests("get_my_competitive_league_position").size();
    Tap("ButtonLeaderboard");
    ASSERT_TRUE(
        Until([&] { return backEnd().requests("get_my_competitive_league_position").size() > asked; }));
    backEnd().faults({.cut = LocalBackEnd::Faults::Cut::BeforeReply});
    ASSERT_TRUE(Until([&] { return !backEnd().requests("claim_competitive_league_reward").empty(); }));
    Pass(0.3f);
    Back();
    ASSERT_TRUE(UntilGone("Leaderboard"));
    backEnd().faults({});
    EXPECT_TRUE(Until([] { return Player::progress().competitiveLeagueProgress.isEndClaimed; }, 40));
    ExpectPromotedAndPaidOnce();
}

TEST_F(LeagueEndTest, ABackEndThatGoesOnByItselfCostsNoReward) {
    TakePlace("silver_2", 2, 3);
    ASSERT_TRUE(Until(Leagues::leagueIsExpired));
    backEnd().SetLeague("silver_3", 0, 600);
    ASSERT_TRUE(Until([] { return !Leagues::leagueIsExpired(); }));
    // Kept after the back end has moved on but before the reward is collected. Going back to these
    // files undoes the payment made in between, so 800 is right both times.
    const Files killed = KeptFiles();
    ExpectPromotedAndPaidOnce();
    RestartFrom(killed);
    ExpectPromotedAndPaidOnce();
}

TEST_F(LeagueEndTest, AClockThatWasAheadPaysNoLeagueBeforeItsEnd) {
    // The clock runs ahead by more than is left, so after the skip the league seems to have ended
    // 1000 seconds ago. Set back by the same 5000, it has its 4000 seconds again and must not pay
    // yet.
    constexpr double left = 4000, ahead = 5000;
    auto begin = [this](const char* league, uint32_t points) {
        backEnd().SetLeague(league, points, left);
        Leagues::Instance()->RequestLeagueAndPlace();
        Frame::RunDriven(3);
    };
    const struct {
        const char* name;
        std::function<void()> act;
        bool hasEnded;
    } cases[] = {
        {"it is set right while the game runs", [&] { Skip(-ahead); }, false},
        {"it is set right while the game is closed", [&] { Restart(-ahead); }, false},
        {"it was right", [] {}, true},
        {"the next round has begun", [&] { begin("silver_2", 0); }, true},
        {"the next round has begun, and brought more", [&] { begin("silver_2", 90000); }, true},
        {"the next league has begun", [&] { begin("silver_3", 0); }, true},
        {"a claim has been sent",
         [&] {
             // A filled ended score stands for a claim on its way. From then on setting the clock
             // back no longer takes the end away.
             Player::progress().competitiveLeagueProgress.endedPlayerScore = Leagues::playerScore();
             Skip(-ahead);
         },
         true},
    };
    for (auto& [name, act, hasEnded] : cases) {
        SCOPED_TRACE(name);
        TakePlace("silver_2", 2, left);
        int gold = SavedGold();
        // Adds the pay to the expected gold, so a second call builds on the first. The gold was
        // read anew for this case, which keeps the payments of earlier cases out of the sum.
        auto expectPay = [&](int pay) {
            Tap("ButtonLeaderboard");
            SeeItThrough();
            ASSERT_TRUE(UntilRows());
            EXPECT_EQ(SavedGold(), gold += pay);
            EXPECT_FALSE(Leagues::hasResultSequences());
            Tap("CrossButton");
            ASSERT_TRUE(UntilGone("Leaderboard"));
        };
        Skip(ahead);
        ASSERT_TRUE(Until(Leagues::hasResultSequences));
        act();
        Pass(0.5f);
        expectPay(hasEnded ? 300 : 0);
        if (hasEnded) continue;
        // Now the remaining time really passes, and the reward held back above is paid.
        Skip(left);
        expectPay(300);
    }
}

TEST_F(LeagueEndTest, WhoLeavesASilentBackEndSendsNoClaimAndLosesNothing) {
    TakePlace("silver_2", 2, 0);
    backEnd().faults({.isSilent = true});
    Tap("ButtonLeaderboard");
    ASSERT_TRUE(UntilThere("LeaveButton"));
    Pass(1);
    Back();
    ASSERT_TRUE(UntilGone("Leaderboard"));
    Pass(1);
    EXPECT_FALSE(LoadingManager::Instance()->isLoading());
    // The player left before the back end said anything, so no claim may have gone out and the
    // reward must still be there after a restart.
    EXPECT_THAT(backEnd().requests("claim_competitive_league_reward"), testing::IsEmpty());
    EXPECT_EQ(SavedGold(), 500);
    Restart();
    ExpectPromotedAndPaidOnce();
}

TEST_F(LeagueEndTest, ARefusedClaimGrantsNothingAndIsMadeAgainAtTheNextOpening) {
    HeardLog log;
    TakePlace("silver_2", 2, 0);
    backEnd().faults({.refusedRequest = "claim_competitive_league_reward"});
    Tap("ButtonLeaderboard");
    // No screens are shown for a refused claim. It is also not repeated while the table stays
    // open, hence the single request counted after another second.
    EXPECT_THAT(SeeItThrough(), ElementsAre());
    Pass(1);
    EXPECT_THAT(log.lines, Contains(HasSubstr("refused")));
    EXPECT_EQ(backEnd().requests("claim_competitive_league_reward").size(), 1u);
    EXPECT_EQ(SavedGold(), 500);
    Tap("CrossButton");
    backEnd().faults({});
    ExpectPromotedAndPaidOnce();
}

}  // namespace
