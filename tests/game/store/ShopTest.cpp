/*
 * Plays through the shop of a running game and checks what plates, tabs, wallet and saved files
 * show. Each test first calls StartWith, which lays its own rows over the common ones, then enters
 * the shop by a tap or through StoreController. Tapping plates, pushing offers and viewing rewards
 * come from StoreTest, and most expected numbers follow from the rows kept there. Offers and
 * skipped time act on the running game, so they come after StartWith.
 */
#include <fstream>
#include <nlohmann/json.hpp>

#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "game/economy/boxes/GachaManager.h"
#include "game/player/Player.h"
#include "game/store/purchases/StoreController.h"
#include "game/store/purchases/StoreEvents.h"
#include "game/ui/tabs/TabContainer.h"
#include "standins/ads/TestAds.h"
#include "tests/game/store/StoreTest.h"

using namespace testing;

namespace {

class ShopTest : public StoreTest {
protected:
    static TabContainer& Tabs() { return *Find<TabContainer>(); }
    // Converts through the canvas above the object, so places can be compared in screen units
    // however far the content is scrolled. The object has to exist.
    static float ScreenXOf(std::string_view name) {
        Object& object = *FindObject(name);
        return object.GetAbove<Canvas>()->ToScreen(object.position().flat()).x;
    }
    // Compares just the last marked tab, once it is certain that there is one.
    static bool IsFreeBoxMarked() {
        return !Tabs().markedTabs().empty() && Tabs().markedTabs().back().first == "Boxes";
    }
    static double FreeBoxWait() { return GachaManager::GetGachaBox("free_box")->timeToOpenInSeconds(); }
};

}  // namespace

TEST_F(ShopTest, NoAdsAndRunningOffersComeFirst) {
    StartWith();
    PushOffers({{"starter_pack", 7200}, {"racers_pack", 3600}});
    OpenShop();
    auto plates = ChildrenOf("ContentScroll");
    for (const auto& plate : plates) EXPECT_NE(PriceOn("ContentScroll/" + plate), "") << plate;
    // Prices were checked on the full list; only the order of the first four matters from here. A
    // shorter list would be padded with empty names and fail the match.
    plates.resize(4);
    // The pushed order is turned round: racers_pack with 3600 seconds left stands before
    // starter_pack with 7200.
    EXPECT_THAT(plates, ElementsAre("no_ads", "racers_pack", "starter_pack", "free_box"));
    EXPECT_EQ(PriceOn("gems_2"), "5 USD");
    Back();
    EXPECT_TRUE(UntilIn("MainScene"));
    EXPECT_TRUE(Until([] { return CanTap("SmallButtonShop"); }));
}

TEST_F(ShopTest, TabsAndScrollFollowEachOther) {
    StartWith();
    PushOffers({{"starter_pack", 7200}});
    HeardEvents events;
    OpenShop();
    EXPECT_EQ(Tabs().selectedId(), "Boxes");
    EXPECT_LT(ScreenXOf("free_box"), 250);

    Object& buttons = *FindObject("Tabs/Buttons");
    // Gives the first tab button a name of its own, by which Tap can find it.
    buttons.children()[0]->name("OffersTab");
    Tap("OffersTab");
    Pass(0.6f);
    EXPECT_NEAR(ScreenXOf("no_ads"), 160, 30);
    EXPECT_THAT(events.Texts("OFFER_POPUP_SHOWN"),
                ElementsAre("type=time_limited id=starter_pack reason=shop number=1"));
    for (int i = 0; i < 4; ++i) Drag("Scroll", {-600, 0});
    Pass(1);
    EXPECT_EQ(Tabs().selectedId(), "Gold");
}

TEST_F(ShopTest, LeadsToThePackThatIsNeeded) {
    StartWith();
    // Of the packs with 100, 600 and 1200 gems, gems_2 is the smallest that covers the 500 asked
    // for.
    auto visit = StoreController::OpenStore("test", Currency::Gems, 500);
    Pass(1);
    EXPECT_NEAR(ScreenXOf("gems_2"), 640, 20);
    // A second request while the shop is open is done at once, whereas the first stays pending
    // until the player leaves.
    EXPECT_TRUE(StoreController::OpenStore("again").isDone());

    // The wallet is empty and gold_1 costs 90 gems, so the tap sells nothing and scrolls to
    // gems_1, whose 100 gems are enough.
    TapPlate("gold_1");
    Pass(0.6f);
    EXPECT_NEAR(ScreenXOf("gems_1"), 640, 20) << "90 gems are missing";
    EXPECT_EQ(Gold(), 0);
    EXPECT_FALSE(visit.isDone());
    Tap("BackButton");
    EXPECT_TRUE(Until([&] { return visit.isDone(); }));
}

TEST_F(ShopTest, APlateCanBePressedAgainAfterAPurchaseThatFailed) {
    struct Listener {
        int heard = 0;
        void Fail(const IngamePurchaseEvent&) {
            // Counts before throwing, so the failed call is counted too and only the first
            // purchase is disturbed.
            if (++heard == 1) throw std::runtime_error("disturbed");
        }
    } listener;
    StartWith(R"({ "settings": { "settings": { "initialGems": 500 } } })");
    EventManager::AddListener(&listener, &Listener::Fail);
    HeardLog log;
    OpenShop();
    for (int press = 0; press < 2; ++press) {
        TapPlate("gold_1");
        SeeRewards();
    }
    EXPECT_EQ(listener.heard, 2);
    // Both purchases deliver their 1000 gold, the disturbed one included; together they cost 180
    // of the 500 gems.
    EXPECT_EQ(Gold(), 2000);
    // The manager was given the address of a local object, so it has to forget it before the test
    // ends.
    EventManager::RemoveListener(&listener, &Listener::Fail);
}

TEST_F(ShopTest, ABoxTellsWhatItMayHold) {
    StartWith(R"({ "gacha": { "golden_box": { "infoRarityChances": [70, 25, 5, 0] } },
                   "rewards": { "info_golden_box": { "goldMin": 5, "goldDelta": 5, "gemsMin": 3 } } })");
    OpenShop();
    TapPlate("golden_box", "Body/InfoButton");
    std::vector<std::string> texts;
    for (Label* label : FindObject("golden_box/Body/Info")->GetAllBelow<Label>())
        texts.push_back(label->text());
    // Gold runs from goldMin to goldMin + goldDelta, 5 to 10, while gems without a delta show one
    // number. The rarity with a chance of 0 gets no row.
    EXPECT_THAT(texts, ElementsAre("Gold", "5 - 10", "Gems", "3", "Parts", _, "Common", "70%", "Rare", "25%",
                                   "Epic", "5%"));
    Tap("golden_box/Body/Info");
    EXPECT_TRUE(IsThere("golden_box/Body/Box"));
}

TEST_F(ShopTest, TheFreeBoxIsClaimedOnceAndVideosShortenTheWait) {
    StartWith();
    EXPECT_TRUE(IsThere("SmallButtonShop/Badge"));
    OpenShop();
    EXPECT_TRUE(IsFreeBoxMarked());
    TapPlate("free_box");
    // Keeps the files as they are after the claim but before the reward is seen, for the restart
    // below.
    Files claimed = KeptFiles();
    EXPECT_FALSE(StoreController::BuyStoreItem("free_box").Result().success);
    SeeRewards();
    EXPECT_GT(Gold(), 0);
    EXPECT_FALSE(IsFreeBoxMarked());
    // The timer row of 1700 seconds is 28 minutes and 20 seconds.
    EXPECT_THAT(Text("free_box/Body/Waiting/Timer"), HasSubstr("28"));

    TestAds::switches.endsAtOnce = true;
    double before = FreeBoxWait();
    TapPlate("free_box", "Buttons/AdButton");
    Pass(2);
    // A video takes off 900 seconds, and the two seconds that passed make it 902. About 798
    // remain, which is 13 minutes.
    EXPECT_NEAR(FreeBoxWait(), before - 902, 1);
    EXPECT_THAT(Text("free_box/Body/Waiting/Timer"), HasSubstr("13"));
    // Less than 900 seconds are left, so the second video ends the wait.
    TapPlate("free_box", "Buttons/AdButton");
    EXPECT_TRUE(UntilThere("free_box/Buttons/FreePriceButton"));
    EXPECT_TRUE(IsFreeBoxMarked());
    EXPECT_TRUE(Player::ads().ad_opened_free_box);
    EXPECT_EQ(Player::ads().freeBoxAdCount, 2);

    // Closing the game between claim and reward loses neither: the wait goes on and one reward is
    // still stored to be opened.
    RestartFrom(claimed);
    EXPECT_GT(FreeBoxWait(), 1600);
    EXPECT_FALSE(IsThere("SmallButtonShop/Badge"));
    EXPECT_EQ(
        Json::parse(std::ifstream(claimed.folder + "/progress.dat"))["progress"]["gachaStoredRewardsToOpen"]
            .size(),
        1u);
}

TEST_F(ShopTest, AVideoMayBeThePriceOfTheFreeBoxUnlessAdsAreBoughtOff) {
    StartWith(R"({ "ads": { "ads": { "freeBoxOpenForAd": true } } })");
    TestAds::switches.endsAtOnce = true;
    OpenShop();
    EXPECT_FALSE(IsThere("free_box/Buttons/FreePriceButton"));
    TapPlate("free_box", "Buttons/AdButton");
    EXPECT_TRUE(Until([] { return FreeBoxWait() > 0; }));
    SeeRewards();

    Player::ads().noAdsPurchased = true;
    // Longer than the timer of 1700 seconds, so the box is ready again.
    Skip(1800);
    Pass(0.1f);
    TapPlate("free_box");
    EXPECT_GT(FreeBoxWait(), 0);
    // The opening without a video counts like the one before it.
    EXPECT_EQ(Player::ads().freeBoxAdCount, 2);
    SeeRewards();
}
