/*
 * Takes purchases through the back end, the store and the save, and breaks the chain at several
 * links. A pack for money is first requested from the back end, then recorded by the store as an
 * unconfirmed transaction, granted by the game, saved and at last confirmed. Cancellations,
 * refusals, kills, failed saves and broken configuration rows are provoked through LocalStore's
 * switches, the back end's faults and the files on disk. Gems, save and unconfirmed count then
 * show whether a pack was lost or granted twice.
 */
#include <filesystem>
#include <nlohmann/json.hpp>

#include "engine/files/DataFolder.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/player/Player.h"
#include "game/player/SaveController.h"
#include "game/store/purchases/StoreController.h"
#include "game/store/purchases/StoreEvents.h"
#include "game/store/purchases/StoreModel.h"
#include "game/store/screens/defaults/DefaultStoreVisualDelegate.h"
#include "game/store/screens/defaults/ExampleStoreDelegate.h"
#include "standins/backend/Host.h"
#include "tests/game/store/StoreTest.h"

using namespace testing;
using Answer = LocalStore::Answer;

namespace {

class PurchaseTest : public StoreTest {
protected:
    PurchaseTest() { EventManager::AddListener(this, &PurchaseTest::OnGranted); }
    ~PurchaseTest() override { EventManager::RemoveListener(this, &PurchaseTest::OnGranted); }

    /// Without the question.
    bool Buy(const char* item) {
        // Turns Ask into Accept, also for later purchases, and leaves other answers as the test
        // set them. The result is read only from a finished task, so a purchase that hangs counts
        // as failed.
        if (LocalStore::switches.answer == Answer::Ask) LocalStore::switches.answer = Answer::Accept;
        auto purchase = StoreController::BuyStoreItem(item);
        EXPECT_TRUE(Until([&] { return purchase.isDone(); }, 1)) << item;
        return purchase.isDone() && purchase.Result().success;
    }
    // Compares both the running game and the written save, since either alone could hide a pack
    // that is lost or doubled at the next start. The numbers fit one gems_1, which holds 100 gems.
    void ExpectOnePackForGood() {
        EXPECT_EQ(Gems(), 100);
        Json saved = Saved();
        EXPECT_EQ(saved["progress"]["currencies"]["Gems"], 100);
        EXPECT_EQ(saved["analytics"]["total_purchases"], 1);
        EXPECT_EQ(Unconfirmed(), 0);
    }

    std::function<void()> whileGranting;

private:
    void OnGranted(const IAPPurchaseEvent&) {
        // The hook is taken out before it is called, so it runs once even if it sets off another
        // grant.
        if (auto hook = std::exchange(whileGranting, nullptr)) hook();
    }
};

}  // namespace

TEST_F(PurchaseTest, APackIsAskedForOnceThenShownAndCounted) {
    StartWith();
    OpenShop();
    HeardEvents events;
    TapPlate("gems_1");
    // A second press while the first is still under way; the single try_purchase request below
    // proves that it was ignored.
    FindObject("gems_1/Buttons/FreePriceButton")->Get<Button>()->click();
    ASSERT_TRUE(UntilThere("PurchaseQuestion"));
    EXPECT_EQ(Text("PurchaseQuestion/Panel/Item/Price"), "1.10 USD");
    EXPECT_FALSE(CanTap("BackButton"));
    EXPECT_EQ(Gems(), 0);
    Accept();
    EXPECT_TRUE(UntilIn("RewardOpening"));
    SeeRewards();
    EXPECT_FALSE(IsThere("PurchaseQuestion"));
    EXPECT_EQ(backEnd().requests("try_purchase").size(), 1u);
    ExpectOnePackForGood();

    auto names = events.names();
    // Keeps only events about purchases, so that unrelated ones cannot disturb the exact order
    // compared below.
    std::erase_if(names, [](auto& name) {
        return name.find("PURCHASE") == name.npos && name.find("IAP") == name.npos;
    });
    EXPECT_THAT(names, ElementsAre("SHOP_PURCHASE_ADDED", "UNIQUE_FIRST_IAP", "UNIQUE_FIRST_IAP",
                                   "UNIQUE_FIRST_IAP", "IAP_PURCHASE_ADDED", "IAP_PURCHASE_ADDED"));
    std::string transaction = Player::progress().grantedTransactionIds.at(0);
    EXPECT_THAT(events.Texts("IAP_PURCHASE_ADDED"),
                ElementsAre("Price=0.77",
                            StartsWith("Price=0.77 price=0.77 currency=USD transactionId=" + transaction)));

    TapPlate("gems_2");
    Accept();
    // 100 + 600 gems, already there before the rewards are seen. The first-purchase events must
    // stay at three.
    EXPECT_EQ(Gems(), 700);
    EXPECT_EQ(events.Named("UNIQUE_FIRST_IAP").size(), 3u);
    SeeRewards();
}

TEST_F(PurchaseTest, CancelFailureAndARefusalChangeNothing) {
    StartWith();
    OpenShop();
    HeardLog log;
    TapPlate("gems_1");
    ASSERT_TRUE(UntilThere("PurchaseQuestion"));
    Back();
    ASSERT_TRUE(UntilGone("PurchaseQuestion"));

    LocalStore::switches.answer = Answer::Failure;
    TapPlate("gems_1");
    Pass(0.3f);
    EXPECT_THAT(log.lines, ElementsAre("IAP Purchase Failed Cancelled", "IAP Purchase Failed Declined"));

    LocalStore::switches.answer = Answer::Accept;
    // The back end refuses before the store takes any payment, so after three unsuccessful tries
    // the store's file still does not exist.
    backEnd().faults({.refusedRequest = "try_purchase"});
    TapPlate("gems_1");
    Pass(0.3f);
    EXPECT_EQ(Gems(), 0);
    EXPECT_FALSE(DataFolder::Exists(LocalStore::fileName));

    backEnd().faults({});
    TapPlate("gems_1");
    EXPECT_TRUE(Until([] { return Gems() == 100; })) << "the shop is still usable";
    SeeRewards();
}

TEST_F(PurchaseTest, WhereverTheGameIsKilledThePackArrivesOnce) {
    StartWith();
    std::vector<Files> kills;
    LocalStore::switches = {.answer = Answer::Accept, .delay = 0.2};
    auto purchase = StoreController::BuyStoreItem("gems_1");
    // The first moment to be killed: the store has recorded the payment, but the game has granted
    // nothing.
    ASSERT_TRUE(Until([] { return Unconfirmed() == 1; }));
    EXPECT_EQ(Gems(), 0);
    kills.push_back(KeptFiles());
    // The second copy is taken from within the grant, the third after the purchase has ended.
    whileGranting = [&] { kills.push_back(KeptFiles()); };
    while (!purchase.isDone()) Frame::RunDriven();
    kills.push_back(KeptFiles());
    // Saved, but not confirmed.
    kills.push_back(KeptFiles());
    // Puts the first copy's store file beside the finished save: the gems are there, yet the store
    // still holds the purchase as unconfirmed.
    std::filesystem::copy_file(kills[0].folder + "/" + LocalStore::fileName,
                               kills[3].folder + "/" + LocalStore::fileName,
                               std::filesystem::copy_options::overwrite_existing);

    SeeRewards();
    for (size_t i = 0; i < kills.size(); ++i) {
        SCOPED_TRACE(i);
        RestartFrom(kills[i]);
        Pass(0.5f);
        SeeRewards();
        ExpectOnePackForGood();
        // These are no longer first runs, so the no-ads popup may come up and cover the shop
        // button.
        if (IsThere("NoAdsPopup")) Tap("NoAdsPopup/Panel/Close");
        EXPECT_TRUE(Until([] { return CanTap("SmallButtonShop"); }));
        EXPECT_EQ(HiddenCanvases(), 0);
    }
}

TEST_F(PurchaseTest, WhatCannotBeSavedStaysUnconfirmed) {
    StartWith();
    HeardLog log;
    std::string obstacle = SaveController::GetProgressPath() + ".new";
    // A directory in the place of the new save file makes writing it fail. The player gets the
    // pack, but the purchase must stay unconfirmed, or a kill at this point would lose something
    // already paid for.
    std::filesystem::create_directory(obstacle);
    EXPECT_TRUE(Buy("gems_1"));
    EXPECT_EQ(Unconfirmed(), 1);
    std::filesystem::remove(obstacle);
    Files neverSaved = KeptFiles();
    SeeRewards();

    Restart();
    ExpectOnePackForGood();
    // These files hold no save with the pack, so here the store's open transaction has to grant it
    // afresh.
    RestartFrom(neverSaved);
    SeeRewards();
    ExpectOnePackForGood();
}

TEST_F(PurchaseTest, ASecondReportGrantsNothingAndFinishesNoOtherPurchase) {
    StartWith();
    LocalStore::switches = {.answer = Answer::Accept, .reportsTwice = true, .dropsPayload = true};
    Task<PurchaseStatus> second;
    // Starts another purchase of the same product in the middle of the grant and lets the store
    // stay silent about it. The repeated report of the first one comes without its payload and
    // must not be mistaken for the answer to this one.
    whileGranting = [&] {
        LocalStore::switches.answer = Answer::Silence;
        second = StoreController::BuyStoreItem("gems_1");
    };
    EXPECT_TRUE(Buy("gems_1"));
    Pass(0.5f);
    EXPECT_FALSE(second.isDone());
    SeeRewards();
    ExpectOnePackForGood();
}

TEST_F(PurchaseTest, WhatCannotBeGrantedComesAgain) {
    HeardLog log;
    StartWith(R"({ "storeItems": { "gems_2": { "rewardId": "gone" } } })");
    // Written by hand as if left from an earlier run: an unconfirmed transaction with a payload
    // that is not valid JSON, for an item whose reward does not exist. It has to stay unconfirmed,
    // and its id must not be noted as granted, so that it can be delivered once the reward is
    // known.
    DataFolder::Write(
        LocalStore::fileName,
        R"({ "transactions": [{ "id": "t", "product": "gems_2", "payload": "[", "isConfirmed": false }] })");
    Restart();
    EXPECT_THAT(log.lines, Contains("store item 'gems_2' holds the unknown reward 'gone'"));
    EXPECT_EQ(Unconfirmed(), 1);
    EXPECT_THAT(Player::progress().grantedTransactionIds, IsEmpty());
}

TEST_F(PurchaseTest, BrokenRowsCostNothing) {
    HeardLog log;
    LocalStore::switches.unknownProducts = {"gems_3"};
    StartWith(
        R"({ "storeItems": { "gold_1": { "inGamePrice": "lost" }, "gold_2": { "rewardId": "gone" }, "gems_1": { "rewardId": "gone" },
                                   "gold_3": { "isSpecialOffer": true } } })");
    // Enough gems that a refusal below cannot come from a lack of them.
    CurrencyManager::SetCurrency(Currency::Gems, 5000);
    OpenShop();
    EXPECT_THAT(ChildrenOf("ContentScroll"), AllOf(Contains("gold_2"), Not(Contains("gold_3"))));
    for (std::string plate : {"gold_1", "gems_3"}) {
        EXPECT_EQ(PriceOn(plate), "");
        EXPECT_FALSE(FindObject(plate + "/Buttons/FreePriceButton")->Get<Button>()->interactable());
    }
    for (const char* item : {"gold_1", "gold_2", "gems_1", "gems_3", "nothing"})
        EXPECT_FALSE(Buy(item)) << item;
    // gems_1 with its 100 gems would be the smallest fit, but its reward is unknown, so the pack
    // of 600 is the answer.
    EXPECT_EQ(StoreController::GetMinSuitableItem(Currency::Gems, 1).amount, 600);
    EXPECT_EQ(Gems(), 5000);
    EXPECT_EQ(Gold(), 0);
    EXPECT_THAT(backEnd().requests("try_purchase"), IsEmpty());
    // The shop and Buy both touch these rows, yet each complaint may be logged only once.
    for (const char* line : {"store item 'gold_1' has the unknown price 'lost'",
                             "store item 'gold_2' holds the unknown reward 'gone'",
                             "store item 'gems_3' has no product 'gems_3' for sale",
                             "store item 'gold_3' is an offer, but not sold for money"})
        EXPECT_THAT(log.lines, Contains(line).Times(1));
}

TEST_F(PurchaseTest, ALostConnectionFailsThePurchaseAndALateAnswerStartsNothing) {
    StartWith();
    HeardLog log;
    backEnd().faults({.isSilent = true});
    auto purchase = StoreController::BuyStoreItem("gems_1");
    Pass(0.2f);
    EXPECT_FALSE(purchase.isDone());
    // The silence ends before the connection drops, so an answer can still come later. It must not
    // open the question for a purchase that has already failed.
    backEnd().faults({});
    backEnd().HangUp();
    ASSERT_TRUE(Until([&] { return purchase.isDone(); }, 1));
    EXPECT_FALSE(purchase.Result().success);
    EXPECT_FALSE(Until([] { return IsThere("PurchaseQuestion"); }, 20));
}

TEST_F(PurchaseTest, OfflineOnlyGemsBuy) {
    StartWith("{}", false);
    CurrencyManager::SetCurrency(Currency::Gems, 200);
    EXPECT_FALSE(Buy("gems_1"));
    OpenShop();
    EXPECT_FALSE(FindObject("gems_1/Buttons/FreePriceButton")->Get<Button>()->interactable());
    TapPlate("gold_1");
    FindObject("gold_1/Buttons/FreePriceButton")->Get<Button>()->click();
    // gold_1 costs 90 gems: 200 - 90 = 110. A second purchase would have left 20.
    EXPECT_EQ(Gems(), 110) << "a double tap buys once";
    EXPECT_EQ(Gold(), 1000);
    SeeRewards();
}

TEST_F(PurchaseTest, AFailedInitialisationIsTriedEveryFiveSeconds) {
    HeardLog log;
    // Has to be set before the start, which makes the first attempt.
    LocalStore::switches.failedInitializations = 2;
    StartWith();
    PushOffers({{"starter_pack", 3600}});
    EXPECT_FALSE(Buy("free_box"));
    // The tries at about 0 and 5 seconds fail; the third, at about 10, succeeds, and only then may
    // the buttons for things sold for money appear.
    Pass(8);
    EXPECT_THAT(log.lines, Contains("IAP Failed NotReachable").Times(2));
    EXPECT_FALSE(IsThere("NoAdsButton") || IsThere("OfferButton"));
    EXPECT_TRUE(UntilThere("NoAdsButton", 2));
    EXPECT_TRUE(IsThere("OfferButton"));
}

TEST_F(PurchaseTest, TheLayerAlsoServesThePlainShop) {
    using namespace VInAppPurchasing;
    StartWith("{}", false);
    auto& shop = Copy(*Load<DefaultStoreVisualDelegate>("store/plain-shop"));
    StoreModel& model = StoreModel::Instance();
    model.storeDelegate = std::make_unique<ExampleStoreDelegate>();
    // The model takes over the delegate above but gets only a plain pointer to the shop, which has
    // to outlive its use there.
    model.storeVisualDelegate = &shop;
    model.InitializePurchasing();
    for (int i = 0; i < 3; ++i) model.InitializeStoreVisual();
    DefaultVisualInfo offer;
    offer.isOffer = true;
    offer.rewards = {{"icons/Gem", 7}};
    shop.AddCommonItem(std::make_shared<ExampleItemInfo>("gems_2", offer), model.GetProduct("gems_2"),
                       nullptr);

    auto row = FindObject("Items")->children();
    // Building the shop three times must not pile up rows, and the offer stands first although it
    // was added last.
    ASSERT_EQ(row.size(), 3u);
    EXPECT_EQ(row[0]->Child("Buy")->GetBelow<Label>()->text(), "5 USD");
    EXPECT_EQ(row[0]->Child("Rewards")->GetBelow<Label>()->text(), "x7");
    EXPECT_EQ(row[1]->children().size(), 2u);
    EXPECT_EQ(row[2]->GetBelow<Label>()->text(), "InAppName");
}
