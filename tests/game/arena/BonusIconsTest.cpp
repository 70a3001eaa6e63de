/*
 * Counts the bonus pictures in the air by the asset name of their sprites. The map is gathered
 * anew from the scene on each call, so waiting until it is empty means waiting until the last
 * picture is gone.
 */
#include <map>

#include "engine/graphics/SpriteRenderer.h"
#include "game/arena/modes/CompetitiveLeaguesGameMode.h"
#include "game/cars/effects/PhysicalBonus.h"
#include "tests/game/arena/MatchTest.h"

class BonusIconsTest : public MatchTest {
protected:
    /// Pictures that are under way, and how many of each.
    static std::map<std::string, int> Icons() {
        std::map<std::string, int> icons;
        for (auto* icon : arena().gameSceneTransform()->GetAllBelow<PhysicalBonus>())
            ++icons[icon->object().GetBelow<SpriteRenderer>()->sprite()->assetName()];
        return icons;
    }
};

TEST_F(BonusIconsTest, FlyFromTheBeatenCarToTheWinner) {
    Start(GameMode::CompetitiveLeague);
    Kill(2);
    EXPECT_TRUE(Until([] { return !Icons().empty(); }, 1));
    EXPECT_TRUE(Until([] { return Icons().empty(); }, 4));
}

TEST_F(BonusIconsTest, StayAwayFromWhoHasLost) {
    Start(GameMode::CompetitiveLeague);
    Kill(1);
    // Until has to run out here: its false says that no picture turned up during the whole second.
    EXPECT_FALSE(Until([] { return !Icons().empty(); }, 1));
}

TEST_F(BonusIconsTest, ShowHowMuchWasWon) {
    Start(GameMode::CompetitiveLeague);
    int refills = 0;
    auto reward = Rewards::Reward::FromCurrencies(
        {{Currency::Gold, 25}, {Currency::Gems, 150}, {Currency::GachaRegularKey, 2}});
    // Pictures do not stand for single units: 150 gems make 10 pictures, while 2 keys make 2. The
    // callback still has to come just once for the whole launch.
    CompetitiveLeaguesGameMode::LaunchBonuses(car(1), car(2), 0.12f, reward, [&] { ++refills; });
    Pass(0.5f);
    EXPECT_EQ(Icons(),
              (std::map<std::string, int>{
                  {"icons/Coin", 3}, {"icons/Gem", 10}, {"icons/NormalKey", 2}, {"icons/Health", 3}}));
    EXPECT_TRUE(Until([] { return Icons().empty(); }, 4));
    EXPECT_EQ(refills, 1);
}
