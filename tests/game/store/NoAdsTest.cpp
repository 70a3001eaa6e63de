/*
 * Covers the offer to remove ads, from its popup and shop plate to buying and restoring it.
 * Restarts and skipped days test when the popup is pushed; the purchase tests look at the places
 * it should vanish from and at the flag in the player's data.
 */
#include "engine/files/DataFolder.h"
#include "game/player/Player.h"
#include "game/store/purchases/StoreModel.h"
#include "tests/game/store/StoreTest.h"

using namespace testing;

using NoAdsTest = StoreTest;

namespace {
const std::string offer = "NoAdsPopup";
const std::string thanks = "NoAdsResultPopup/Panel/Button";
}  // namespace

TEST_F(NoAdsTest, IsPushedOnceARunAfterItsPauseAndNeverInTheFirst) {
    StartWith("{}", false);
    EXPECT_FALSE(UntilThere(offer, 1));
    Restart();
    ASSERT_TRUE(UntilThere(offer, 1));
    Tap(offer + "/Panel/Close");
    // Three days are pause enough, but this is still the same run, so the popup has to wait for
    // the restart. One day after its next showing is too short.
    Skip(3 * 86400);
    OpenShop();
    Tap("BackButton");
    EXPECT_FALSE(UntilThere(offer, 1));

    Restart();
    EXPECT_TRUE(UntilThere(offer, 1));
    Restart(86400);
    EXPECT_FALSE(UntilThere(offer, 1));
}

TEST_F(NoAdsTest, ItsPlateLeavesOnlyWhenItIsBought) {
    StartWith();
    OpenShop();
    {
        HeardLog log;
        TapPlate("no_ads");
        Tap("PurchaseQuestion/Panel/Cancel");
        ASSERT_TRUE(UntilGone("PurchaseQuestion"));
    }
    // Finding the plate again also shows that the cancelled purchase left it in place.
    TapPlate("no_ads");
    Accept();
    Tap(thanks);
    EXPECT_FALSE(IsThere("ContentScroll/no_ads"));
    Tap("BackButton");
    ASSERT_TRUE(UntilIn("MainScene"));
    EXPECT_FALSE(IsThere("NoAdsButton"));
}

TEST_F(NoAdsTest, IsRestoredToANewSaveWhereThePlatformCan) {
    StartWith();
    Tap("NoAdsButton");
    Tap("BuyButton");
    Accept();
    Tap(thanks);
    EXPECT_TRUE(Until([] { return CanTap("SmallButtonShop"); }));
    EXPECT_EQ(HiddenCanvases(), 0);

    Files files = KeptFiles();
    // Only progress.dat is removed, so the game forgets the purchase while the other kept files
    // stay as they were.
    std::remove((files.folder + "/progress.dat").c_str());
    RestartFrom(files);
    {
        HeardLog log;
        StoreModel::Instance().RestorePurchases();
        EXPECT_THAT(
            log.lines,
            ElementsAre("RestorePurchases FAIL. Not supported on this platform. Current = TestStore"));
    }
    EXPECT_FALSE(Player::ads().noAdsPurchased);
    LocalStore::switches.canRestore = true;
    Tap("ButtonSettings");
    Tap("Restore");
    Tap(thanks);
    EXPECT_TRUE(Player::ads().noAdsPurchased);
}
