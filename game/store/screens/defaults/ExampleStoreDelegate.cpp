/*
 * Supplies one consumable test product and the single item that sells it.
 */
#include "game/store/screens/defaults/ExampleStoreDelegate.h"

namespace VInAppPurchasing {

std::vector<PurchaseInfo> ExampleStoreDelegate::GetPurchasesInfo() {
    return {{"TestInApp", PlatformStore::ProductType::Consumable, "TestInAppGoogleID",
             "TestInAppAppleAppStoreID"}};
}

std::vector<Item> ExampleStoreDelegate::GetStoreItemsInfo() {
    DefaultVisualInfo visual;
    visual.name = "InAppName";
    // The id must equal that of the product above, since the item gives it out as its purchase id
    // too.
    return {std::make_shared<ExampleItemInfo>("TestInApp", visual)};
}

}  // namespace VInAppPurchasing
