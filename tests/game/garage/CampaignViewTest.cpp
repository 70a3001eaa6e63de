/*
 * Opens the campaign screen with a single reward, "safe", and puts its points, bosses, plate and
 * streak bar into chosen states through their Init methods. The first test follows a payment that
 * is held back until an event allows it, the second a campaign number that is remembered in the
 * save. The last reads which streaks the bar picks for its window. What an Init shows can depend
 * on state set before it, such as the fight's result or the bar's width, so the order of the calls
 * is part of each test.
 */
#include <gmock/gmock.h>

#include "engine/ui/Rectangle.h"
#include "game/arena/modes/GameModeManager.h"
#include "game/core/EventManager.h"
#include "game/economy/wallet/CurrencyManager.h"
#include "game/garage/screens/campaign/CampaignBossPoint.h"
#include "game/garage/screens/campaign/CampaignCProgress.h"
#include "game/garage/screens/campaign/CampaignProgressPoint.h"
#include "game/garage/screens/campaign/PowerRoadPlate.h"
#include "game/garage/screens/campaign/ProgressBar.h"
#include "game/garage/screens/campaign/ProgressPoint.h"
#include "game/player/Player.h"
#include "game/ui/modal/AllowCheckpointAnimation.h"
#include "tests/game/ScreenTest.h"

class CampaignViewTest : public ScreenTest {
protected:
    CampaignViewTest() {
        Start({.rows = R"({ "rewards": { "safe": { "id": "safe", "gemsMin": 10, "gemsDelta": 1000 } } })"});
        Create<GameModeManager>("FightGameModeManager");
        Open("Campaign");
    }
    template <class T>
    static T& The(std::string_view name) {
        return *FindObject(name)->Get<T>();
    }
    // Gives the streaks in the order of the children, so the points that the bar adds after its
    // regular steps come last.
    static std::vector<int> Streaks(std::string_view bar) {
        std::vector<int> found;
        for (auto* point : FindObject(bar)->GetAllBelow<ProgressPoint>()) found.push_back(point->facts().pos);
        return found;
    }
    static int gems() { return CurrencyManager::GetCurrency(Currency::Gems); }
};

TEST_F(CampaignViewTest, ShowsEveryStateAndPaysAHeldCheckpointOnce) {
    int before = gems();
    auto init = [](const char* name, bool isCheckpoint, bool isLocked, bool isCurrent, bool simple = false) {
        // The last argument is the opposite of simple, so the two flags cannot be set apart from
        // each other here.
        The<CampaignProgressPoint>(name).Init(isCheckpoint, isLocked, isCurrent, "safe", simple, !simple);
    };
    init("SmallDonePoint", false, false, false);
    init("SmallCurrentPoint", false, false, true);
    init("SmallLockedPoint", false, true, false);
    init("DonePoint", true, false, false);
    init("CurrentPoint", true, false, true);
    // CurrentPoint and HeldPoint get the same arguments. Only this result, set between them, makes
    // the second one hold its reward behind a lock, so the line must stay where it is.
    GameModeManager::Instance()->SetFightResult(GameResult::Won);
    init("HeldPoint", true, false, true);
    init("SimplePoint", true, false, true, true);
    init("LockedPoint", true, true, false);
    init("SimpleLockedPoint", true, true, false, true);
    The<CampaignBossPoint>("LockedBoss").Init(false, false, "safe", 0);
    The<CampaignBossPoint>("NextBoss").Init(true, false, "safe", 0);
    // The target is handed over before Init. Once the clip has run, the heart has to stand exactly
    // there.
    The<CampaignBossPoint>("UnlockedBoss").HealthBar(FindObject("Campaign/Health"));
    The<CampaignBossPoint>("UnlockedBoss").Init(true, true, "safe", 0);
    The<CampaignCProgress>("Stage").Init(7);
    The<PowerRoadPlate>("RoadPlate").Init(true);
    The<ProgressBar>("Streak").Init(20, 25, 90, true, false, false);
    The<ProgressBar>("RecordStreak").Init(3, 3, 5, true, true, false);
    Pass(1.5f);
    Picture("campaign");
    EXPECT_TRUE(IsThere("DonePoint/Tick") && IsThere("HeldPoint/Lock") && IsThere("LockedBoss/Lock"));
    EXPECT_FALSE(IsThere("CurrentPoint/Lock") || IsThere("HeldPoint/Arrow") || IsThere("NextBoss/Lock"));
    EXPECT_EQ(FindObject("UnlockedBoss/Heart")->position(), FindObject("Campaign/Health")->position());
    // A won checkpoint pays nothing by itself, even after 1.5 seconds; it waits for the event
    // below.
    EXPECT_EQ(gems(), before);

    // The second event must find nothing left to pay.
    for (int i = 0; i < 2; ++i) EventManager::Raise(AllowCheckpointAnimation());
    Pass(2);
    // The reward has a range and no fixed amount, so the gain is compared with the number that the
    // point shows. A second payment, or one from SimplePoint, would make the gain larger than
    // that.
    EXPECT_EQ(std::to_string(gems() - before), Text("HeldPoint/Gems"));
    EXPECT_EQ(FindObject("HeldPoint/Gems")->position(), FindObject("Campaign/Wallet")->position());
}

TEST_F(CampaignViewTest, ThePlatePlaysANewCampaignOnce) {
    Player::progress().currentCampaignId = 1;
    // The number shown is the id plus one. The round without update comes first and must leave the
    // campaign unseen; otherwise the second round would start at "2" and have nothing to play.
    for (bool allowUpdate : {false, true}) {
        The<PowerRoadPlate>("RoadPlate").Init(allowUpdate);
        EXPECT_EQ(Text("RoadPlate/Number"), "1");
        Pass(1);
        EXPECT_EQ(Text("RoadPlate/Number"), allowUpdate ? "2" : "1");
    }
    EXPECT_EQ(Saved()["progress"]["lastSeenCampaignId"], 1);
}

TEST_F(CampaignViewTest, TheStreakBarShowsWhatIsInItsWindowAndRecordsAtItsEdge) {
    auto& bar = The<ProgressBar>("Streak");
    bar.Init(20, 20, 90, true, false, false);
    // Six steps of three around 20, then the points for the second and third arguments, 20 and 90.
    EXPECT_THAT(Streaks("Streak"), testing::ElementsAre(9, 12, 15, 18, 21, 24, 20, 90));
    // This is 55 for each of the 20 streaks. At that scale 90 would stand at 4950, far outside the
    // window, so its point is kept at the edge, at 1660.
    EXPECT_EQ(FindObject("Streak/Bar")->rect()->anchoredPosition().x, -1100);
    EXPECT_EQ(bar.object().GetAllBelow<ProgressPoint>().back()->object().rect()->anchoredPosition().x, 1660);
    EXPECT_FALSE(bar.HasReward());

    // Has to come before Init, which picks the steps by the width: the wider bar reaches up to 30.
    bar.object().rect()->width(2200);
    bar.Init(21, 0, 0, true, false, false);
    EXPECT_THAT(Streaks("Streak"), testing::ElementsAre(12, 15, 18, 21, 24, 27, 30, 0));
    // 21 is itself one of the steps of three, which 20 was not.
    EXPECT_TRUE(bar.HasReward() && bar.RewardPosition());

    // Neither a first step of zero nor a step that shrinks may keep Init busy for ever. It has to
    // come back without any point, not even the closing one.
    for (auto [first, growth] : {std::pair(0, 1), std::pair(2, -1)}) {
        bar.SetRefills(first, growth, 3);
        bar.Init(20, 0, 0, true, false, false);
        EXPECT_THAT(Streaks("Streak"), testing::IsEmpty()) << "steps that never get there";
    }
}
