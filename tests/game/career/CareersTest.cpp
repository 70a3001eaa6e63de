/*
 * Plays whole careers through the helpers of CareerTest and judges what they leave behind: first
 * times in m_milestones, results in m_series, treats and windows. A test sets its conditions,
 * calls Install before it plays, then lets Visit, PlaySeries or Settle tap through the game. The
 * checks ask whether rewards come early enough, whether a player without wins or gold can go on,
 * and whether a sparse balance document or a crowd of windows leaves the game playable.
 */
#include <gmock/gmock.h>

#include <algorithm>
#include <cstdlib>

#include "game/configuration/Config.h"
#include "game/configuration/loading/PlayableDocument.h"
#include "game/economy/wallet/CurrencyManager.h"
#include "game/garage/cars/CarsManager.h"
#include "game/garage/cars/UpgradeManager.h"
#include "game/leagues/CompetitiveLeagueController.h"
#include "game/player/Player.h"
#include "game/ui/modal/ShowServerMessage.h"
#include "standins/backend/Host.h"
#include "tests/HeardLog.h"
#include "tests/game/career/CareerTest.h"

namespace {

constexpr double hour = 3600;
constexpr double visitMinutes = 12;

class CareersTest : public CareerTest {
protected:
    /// Never, for what has not come.
    Moment When(const std::string& milestone) const {
        // A missing milestone gets day 1000 and a million minutes, so an upper limit on it fails
        // as a plain expectation instead of an exception from at().
        return m_milestones.contains(milestone) ? m_milestones.at(milestone) : Moment{1000, 1e6};
    }
    /// Percent of the series of these days.
    int Won(int firstDay, int lastDay) const {
        // Both days count. Half the divisor is added to round to the nearest percent: 2 of 3 won
        // gives (200 + 1) / 3 = 67. With no series in the range the answer is 0, the same as for a
        // player who lost them all.
        int all = 0, won = 0;
        for (auto [day, isWon] : m_series)
            if (day >= firstDay && day <= lastDay) ++all, won += isWon;
        return all ? (100 * won + all / 2) / all : 0;
    }
    void Report() const {
        std::vector<std::pair<std::string, Moment>> all(m_milestones.begin(), m_milestones.end());
        std::ranges::sort(all, {}, [](auto& one) { return one.second.minutes; });
        for (auto& [name, when] : all)
            std::printf("  %-14s day %2d, after %5.1f minutes\n", name.c_str(), when.day, when.minutes);
        std::printf(
            "  %zu series, %d %% won on day 1 and %d %% after it; %zu machines, the best at level %d\n",
            m_series.size(), Won(1, 1), Won(2, day()), CarsManager::availableCars().size(),
            CarsManager::maxCurrentCarLevel() + 1);
    }
};

TEST_F(CareersTest, TheFirstVisitBringsABoxAndAnUpgrade) {
    Install();
    Visit(visitMinutes);
    EXPECT_LE(When("box").minutes, 5);
    EXPECT_LE(When("upgrade").minutes, 5);
    Report();
}

TEST_F(CareersTest, WhoLosesEveryFightAndHasNoGoldPlaysOn) {
    m_losesEveryFight = true;
    Install();
    CurrencyManager::AddXP(100);  // opens rooms with a fee
    Settle();
    for (int i = 0; i < 3 && !HasFailure(); ++i) {
        // Taken before each series, so that gold which came in between cannot pay a fee.
        CurrencyManager::ChangeCurrencyValue(Currency::Gold, -CurrencyManager::GetCurrency(Currency::Gold),
                                             "test");
        PlaySeries();
    }
    // Counted first, because Won also gives 0 when nothing was played.
    EXPECT_EQ(m_series.size(), 3u);
    EXPECT_EQ(Won(1, 1), 0);
}

TEST_F(CareersTest, ADocumentWithTheLeastThatIsDemandedCanBePlayed) {
    HeardLog log;
    m_rows = R"({ "aI": null, "analyticsEvents": null, "arenaBackgrounds": null, "competitiveLeagues": null,
        "competitiveLeaguesBots": null, "competitiveLeaguesCommonSettings": null, "coppa": null,
        "currencyConversion": null, "gacha": null, "offers": null, "rewards": null, "serverPopups": null,
        "shards": null, "specialMovements": null, "storeItems": null, "storePurchases": null,
        "storeTabs": null, "vIP": null, "version": null, "weapons": null })";
    Install();
    ASSERT_EQ(PlayableDocument::Lack(*Config::Data()), "");
    for (const char* screen : {"SmallButtonShop", "ButtonLeaderboard"}) {
        Tap(screen);
        Pass(2);
        Settle();
    }
    PlaySeries();
}

TEST_F(CareersTest, WindowsThatWantTheMenuAtOnceAllGetTheirTurn) {
    Install();
    backEnd().SetLeague("bronze_1", 500, 60);
    CurrencyManager::AddXP(30);
    Player::cars()
        .CreateAndGetData(Config::Settings()->presetCarIds.back())
        .shards(UpgradeManager::GetShardsForUpgrade(0));
    Player::analytics().competitive_league_fights = Config::Settings()->rateMeFights;
    Player::ads().fightsWithoutWatchingAds = Config::AdSettings()->dailyGiftFightCount + 1;
    Player::Save();
    // None may have come yet, so that those counted at the end belong to the restart.
    ASSERT_THAT(m_windows, testing::IsEmpty());

    Restart(hour);
    ASSERT_TRUE(Until([] { return CompetitiveLeagueController::currentLeague() != nullptr; }));
    CompetitiveLeagueController::EnableAutomaticSequenceDisplay();  // as after a series
    backEnd().Push(
        R"({"responses": [{"serverPopup": {"title": "ADS_POPUP_TITLE", "rightButtonText": "ACCEPT_BUTTON"}}]})");
    Pass(0.1f);
    EventManager::Raise(ShowServerMessage());
    Settle();
    // The order is left open, but an extra window fails as much as a missing one. m_windows is a
    // set, so one that came twice would look the same.
    EXPECT_THAT(m_windows, testing::UnorderedElementsAre("level-up", "new machine", "league's end", "gift",
                                                         "rating", "message", "no-ads"));
}

/// `./check career` runs it for several values of SEED.
TEST_F(CareersTest, DISABLED_TwoWeeks) {
    const char* given = std::getenv("SEED");
    Random::Game().Seed(given ? std::strtoull(given, nullptr, 10) : 1);
    constexpr int days = 14;
    // They add up to 24 hours, and the loop takes the 12 minutes of a visit off: visit 1 follows 5
    // h - 12 min = 4 h 48 min away. Visit 0 comes straight after Install, so the 13 hours first
    // count at visit 3.
    constexpr double pauses[] = {13 * hour, 5 * hour, 6 * hour};  // before each visit of a day
    Install();
    for (int visit = 0; visit < 3 * days && !HasFailure(); ++visit) {
        const int treats = m_treats;
        if (visit > 0) Return(pauses[visit % 3] - visitMinutes * 60);
        Visit(visitMinutes);
        EXPECT_GT(m_treats, treats) << "nothing to open or upgrade on day " << day();
    }
    Report();
    // The report comes out even for a career that broke off; the limits below would add nothing to
    // its failure.
    if (HasFailure()) return;
    EXPECT_LE(When("box").minutes, 5);
    EXPECT_LE(When("upgrade").minutes, 5);
    EXPECT_LE(When("gadget").minutes, 15);
    EXPECT_LE(When("new machine").minutes, 15);
    EXPECT_LE(When("league's end").day, 2);
    EXPECT_THAT(Won(2, days), testing::AllOf(testing::Ge(50), testing::Le(65)));
}

}  // namespace
