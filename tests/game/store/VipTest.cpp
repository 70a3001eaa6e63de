/*
 * Buys and runs out VIP time in a running game and checks the end date, the texts and the
 * announced changes. The fixture listens from its construction, before StartWith, so changes told
 * during a start are recorded as well.
 */
#include "game/store/vip/SubscriptionsController.h"
#include "tests/game/store/StoreTest.h"

using namespace testing;

namespace {

// In seconds, as AddTime and Restart take it; end dates are in milliseconds.
constexpr double day = 86400;

class VipTest : public StoreTest {
protected:
    VipTest() { EventManager::AddListener(this, &VipTest::OnChanged); }
    ~VipTest() override { EventManager::RemoveListener(this, &VipTest::OnChanged); }

    std::vector<bool> changes;

private:
    void OnChanged(const SubscriptionStatusChanged& change) { changes.push_back(change.active); }
};

}  // namespace

TEST_F(VipTest, APeriodIsAddedToWhatIsLeft) {
    StartWith(
        R"({ "storeItems": { "vip_7_days": { "analyticsPrice": 4.99 } }, "vIP": { "vip": { "competitiveRoomsDiscount": 0.15 } } })");
    SubscriptionsController::AddTime(Subscription::VipStatus, 2 * day);
    int64_t end = *SubscriptionsController::GetEndDate(Subscription::VipStatus);
    HeardEvents events;
    Tap("VipButton");
    ASSERT_TRUE(UntilIn("VipPlate"));
    EXPECT_EQ(Text("Discount"), "-15%");
    EXPECT_EQ(Text("LongPeriod/Time/Days"), "30");
    // The price of 30 days at the rate of the short period: 4.99 / 7 * 30 = 21.39.
    EXPECT_EQ(Text("OldPrice"), "21.39 USD");
    Tap("ShortPeriod/BuyButton");
    Accept();
    EXPECT_EQ(Text("VipResultPopup/Panel/Text"), "7 days");
    Tap("VipResultPopup/Panel/Button");
    ASSERT_TRUE(UntilIn("RewardOpening")) << "the gold comes after it";
    SeeRewards();
    EXPECT_TRUE(UntilIn("MainScene"));
    EXPECT_EQ(HiddenCanvases(), 0);
    EXPECT_EQ(SubscriptionsController::GetEndDate(Subscription::VipStatus), end + 7 * 86400'000);
    // Two days plus seven make nine, but some time has passed since, so eight full days are left.
    EXPECT_THAT(Text("VipButton"), StartsWith("8"));
    EXPECT_THAT(events.Texts("OFFER_POPUP_PRESSED"),
                ElementsAre("type=vip id=vip_7_days reason=main_menu number=2"));
}

TEST_F(VipTest, ItsEndIsToldOnceAlsoAfterTheGameWasClosed) {
    StartWith("{}", false);
    EXPECT_THAT(changes, IsEmpty());
    SubscriptionsController::AddTime(Subscription::VipStatus, 1);
    // The seconds add up to two, so the status holds after 1.5 and is gone after 2.5. Each
    // addition is announced, the end once.
    SubscriptionsController::AddTime(Subscription::VipStatus, 1);
    Pass(1.5f);
    EXPECT_TRUE(IsThere("Vip/VipButton"));
    Pass(1);
    EXPECT_THAT(changes, ElementsAre(true, true, false));
    EXPECT_TRUE(IsThere("NoVip/VipButton"));

    SubscriptionsController::AddTime(Subscription::VipStatus, day);
    // Forgets the change told by AddTime, so just what the restart tells remains. One day was left
    // and two go by.
    changes.clear();
    Restart(2 * day);
    EXPECT_THAT(changes, ElementsAre(false));
}
