/*
 * Follows a payment that the player cannot afford through the popups that offer a way out. Missing
 * gold is made up by exchanging gems; if gems are short too, a pack is sold first, and a currency
 * without an exchange leads to the shop. The tests hold on to the unfinished task, check whether
 * it ends true or false, and compare the balances to see that nothing was exchanged twice.
 */
#include "engine/ui/Button.h"
#include "game/ui/canvases/CanvasManager.h"
#include "tests/game/store/StoreTest.h"

using namespace testing;

using LackTest = StoreTest;

namespace {
const std::string trade = "LackPopup/Panel/Button";
const std::string packs = "InstantLackPopup/Panel/";
}  // namespace

TEST_F(LackTest, GemsAreExchangedOnceAndThePaymentGoesOn) {
    StartWith();
    CurrencyManager::SetCurrency(Currency::Gold, 50);
    CurrencyManager::SetCurrency(Currency::Gems, 40);
    auto refused = CurrencyManager::TrySpendCurrency(Currency::Gold, 200, "test");
    Pass(0.4f);
    Back();
    // Pressed while the popup is on its way out: after Back the exchange must not happen, so the
    // 40 gems stay.
    FindObject(trade)->Get<Button>()->click();
    ASSERT_TRUE(Until([&] { return refused.isDone(); }));
    EXPECT_FALSE(refused.Result());
    EXPECT_EQ(Gems(), 40);

    auto paid = CurrencyManager::TrySpendCurrency(Currency::Gold, 200, "test");
    // 150 gold are missing and cost 15 gems. The extra click must not exchange again: 40 - 15 = 25
    // gems, and 50 + 150 - 200 = 0 gold.
    EXPECT_THAT(Text(trade), EndsWith(" 15"));
    Tap(trade);
    FindObject(trade)->Get<Button>()->click();
    ASSERT_TRUE(Until([&] { return paid.isDone(); }));
    EXPECT_TRUE(paid.Result());
    EXPECT_EQ(Gems(), 25);
    EXPECT_EQ(Gold(), 0);
}

TEST_F(LackTest, WithTooFewGemsAPackIsBoughtFirstAndTheFightGoesAhead) {
    StartWith(R"({ "competitiveRooms": { "1": { "entryFee": "room_2_fee" } },
                   "settings": { "settings": { "mmTimeoutMin": 3 } }, "rewards": { "room_2_fee": { "goldMin": 150 } } })");
    HeardEvents events;
    Tap("PlayButton");
    Tap("FightButton");
    Tap(trade);
    // The fee of 150 gold needs 15 gems. gems_1 would cover that, but the larger gems_2 is bought:
    // 600 - 15 = 585. Hence the events name gems_1 as the smallest fit and gems_2 as the one
    // pressed.
    Tap(packs + "Larger/Buttons/FreePriceButton");
    Accept();
    Pass(6);
    EXPECT_EQ(CanvasManager::topActiveScene()->name(), "RewardOpening");
    EXPECT_EQ(Gems(), 600) << "nothing is exchanged, and no search begins, behind the goods";
    SeeRewards();
    ASSERT_TRUE(UntilIn("GameScene"));
    Pass(0.2f);
    EXPECT_EQ(Gems(), 585);
    EXPECT_EQ(Gold(), 0);
    EXPECT_EQ(HiddenCanvases(), 0);
    EXPECT_THAT(
        events.Texts("OFFER_POPUP_SHOWN"),
        ElementsAre(StartsWith(
            "type=lack_popup id=gems_1 min_gems=gems_1 reason=gem_lack_popup number=1 active_offers=")));
    EXPECT_THAT(events.Texts("OFFER_POPUP_PRESSED"),
                ElementsAre("type=lack_popup id=gems_2 min_gems=gems_1 reason=gem_lack_popup number=1"));
}

TEST_F(LackTest, ThreePacksFitTheShortage) {
    StartWith(
        R"({ "storeItems": { "gems_2": { "lackOfferId": " " }, "gems_3_lack": { "analyticsPrice": 7 } } })");
    // gems_1 holds 100, so 101 missing gems move the choice one pack up. The middle place shows
    // the lack offer of the next pack, 7 USD for gems_3; gems_2 has a blank lackOfferId here, so
    // its normal 5 USD stands there. From 1200 on, the 9.99 USD pack fills all three places.
    const std::pair<int, std::vector<std::string>> rows[] = {{100, {"1.10 USD", "5 USD", "5 USD"}},
                                                             {101, {"5 USD", "7 USD", "9.99 USD"}},
                                                             {1200, {"9.99 USD", "9.99 USD", "9.99 USD"}},
                                                             {5000, {"9.99 USD", "9.99 USD", "9.99 USD"}}};
    for (auto& [missing, prices] : rows) {
        auto enough = CurrencyManager::TryOpenLackPopup(Currency::Gems, missing);
        EXPECT_THAT(prices, ElementsAre(PriceOn(packs + "Enough"), PriceOn(packs + "Bargain"),
                                        PriceOn(packs + "Larger")))
            << missing;
        Tap(packs + "Close");
        ASSERT_TRUE(Until([&] { return enough.isDone(); }));
        EXPECT_FALSE(enough.Result());
    }
}

TEST_F(LackTest, WithoutAnExchangeTheWayLeadsThroughTheShop) {
    StartWith();
    HeardEvents events;
    auto enough = CurrencyManager::TryOpenLackPopup(Currency::GachaSpecialKey, 5);
    Tap(trade);
    ASSERT_TRUE(UntilIn("Shop"));
    EXPECT_THAT(events.Texts("SHOP_SCREEN_SHOWN"), ElementsAre("reason=special_keys_lack"));
    // Leaving the shop without buying is what ends the task, with false, and the canvases hidden
    // on the way must be back.
    Tap("BackButton");
    ASSERT_TRUE(Until([&] { return enough.isDone(); }));
    EXPECT_FALSE(enough.Result());
    EXPECT_EQ(HiddenCanvases(), 0);
}
