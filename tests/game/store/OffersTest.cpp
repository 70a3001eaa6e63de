/*
 * Pushes offers to the game and follows their buttons, screens and shop plates until they run out,
 * are bought or are dismissed. The list of active offers in OffersManager is the common measure:
 * what leaves it should leave the interface too. Restarts, one of them from files copied in the
 * middle of a purchase, check that a bought offer does not return.
 */
#include "engine/ui/Label.h"
#include "game/store/offers/OffersManager.h"
#include "game/ui/tabs/TabContainer.h"
#include "standins/backend/Host.h"
#include "tests/game/store/StoreTest.h"

using namespace testing;

namespace {

class OffersTest : public StoreTest {
protected:
    static std::vector<std::string> ButtonCaptions() {
        std::vector<std::string> captions;
        for (Label* label : FindObject("Offers")->GetAllBelow<Label>()) captions.push_back(label->text());
        return captions;
    }
};

}  // namespace

TEST_F(OffersTest, ButtonsStandByTheirEndsAndLeaveWithThem) {
    StartWith();
    // The extra 60 seconds keep each caption at its full hour while frames pass. The latest end
    // stands first: 3, 2, 1.
    PushOffers({{"starter_pack", 3660}, {"arena_pack", 10860}, {"racers_pack", 7260}});
    EXPECT_THAT(ButtonCaptions(), ElementsAre(StartsWith("3"), StartsWith("2"), StartsWith("1")));

    PushOffers({{"starter_pack", 3}, {"arena_pack", 6}});
    // The offer's end has to close this screen by itself, so the test does not wait for the
    // result.
    OffersManager::ShowOffer("starter_pack", "test").Forget();
    ASSERT_TRUE(UntilIn("OffersPlate"));
    EXPECT_TRUE(UntilIn("MainScene", 3));
    OpenShop();
    EXPECT_THAT(ChildrenOf("ContentScroll"), AllOf(Contains("arena_pack"), Not(Contains("starter_pack"))));
    EXPECT_TRUE(UntilGone("ContentScroll/arena_pack", 3));
    Pass(0.5f);
    EXPECT_THAT(OffersManager::activeOfferIds(),
                Not(AnyOf(Contains("arena_pack"), Contains("starter_pack"))));
    EXPECT_EQ(ButtonCaptions().size(), OffersManager::activeOffers().size());
}

TEST_F(OffersTest, OneThatEndsWhileTheDeviceSleepsIsGoneWhenItWakes) {
    StartWith();
    PushOffers({{"arena_pack", 7200}});
    // Goes 100 s beyond the offer's end; the short Pass then gives the game time to notice.
    Skip(7300);
    Pass(0.1f);
    EXPECT_THAT(OffersManager::activeOfferIds(), Not(Contains("arena_pack")));
}

TEST_F(OffersTest, ACancelledOfferStaysAndABoughtOneNeverComesBack) {
    StartWith(
        R"({ "offers": { "arena_pack": { "discount": 30 } }, "storeItems": { "arena_pack": { "analyticsPrice": 4.99 } },
                   "rewards": { "arena_pack": { "goldMin": 700, "gemsMin": 70 } } })");
    PushOffers({{"arena_pack", 3600}});
    HeardEvents events;
    Tap("OfferButton");
    ASSERT_TRUE(UntilIn("OffersPlate"));
    // 4.99 is the price after 30% off, so the old one is 4.99 / 0.7 = 7.13.
    EXPECT_EQ(Text("OldPrice"), "7.13 USD");
    EXPECT_THAT(Text("Deal/Badge"), HasSubstr("-30%"));
    {
        HeardLog log;
        Tap("BuyButton");
        Tap("PurchaseQuestion/Panel/Cancel");
        ASSERT_TRUE(UntilGone("PurchaseQuestion"));
    }
    EXPECT_THAT(OffersManager::activeOfferIds(), Contains("arena_pack"));
    Tap("BuyButton");
    Accept();
    SeeRewards();
    EXPECT_TRUE(UntilIn("MainScene"));
    EXPECT_EQ(HiddenCanvases(), 0);
    EXPECT_EQ(Gold(), 700);
    EXPECT_THAT(events.Texts("OFFER_POPUP_PRESSED"),
                Each("type=time_limited id=arena_pack reason=screen number=1"));
    EXPECT_THAT(OffersManager::activeOfferIds(), Not(Contains("arena_pack")));
    Restart();
    Pass(1);
    EXPECT_THAT(OffersManager::activeOfferIds(), Not(Contains("arena_pack")));
}

TEST_F(OffersTest, AnOfferPaidJustBeforeAKillIsNotOfferedAgain) {
    StartWith();
    PushOffers({{"arena_pack", 3600}});
    OpenShop();
    // The delay holds back the store's report, so the copied files contain a paid purchase that
    // the game has not granted yet. The next start must deliver it and drop the offer.
    LocalStore::switches.delay = 5;
    TapPlate("arena_pack");
    Accept();
    RestartFrom(KeptFiles());
    Pass(1);
    SeeRewards();
    EXPECT_GT(Gems(), 0);
    EXPECT_THAT(OffersManager::activeOfferIds(), Not(Contains("arena_pack")));
}

TEST_F(OffersTest, OneWithoutEndHasNoButtonAndAsksBeforeItGoes) {
    // Duration 0 means no end, so no button counts down to it. A discount of 100 would make the
    // old price a division by zero, and none is shown.
    StartWith(R"({ "offers": { "arena_pack": { "duration": 0, "discount": 100 } } })");
    PushOffers({{"arena_pack", 0}});
    EXPECT_FALSE(IsThere("OfferButton"));
    auto shown = OffersManager::ShowOffer("arena_pack", "test");
    ASSERT_TRUE(UntilIn("OffersPlate"));
    EXPECT_EQ(Text("Time/Caption"), "Only once!");
    EXPECT_FALSE(IsThere("OldPrice"));
    Tap("BackButton");
    Tap("TextPopup/Panel/Close");
    Tap("BackButton");
    // Closing the question keeps the offer open; the task ends once the question is accepted.
    EXPECT_FALSE(shown.isDone());
    Tap("AcceptButton");
    EXPECT_TRUE(Until([&] { return shown.isDone(); }));
    EXPECT_EQ(HiddenCanvases(), 0);
}
