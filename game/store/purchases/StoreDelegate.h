#pragma once

#include "game/store/purchases/StoreDelegates.h"

/// Gives the purchasing layer this game's catalogue, wallet and rewards, and asks the back end before money
/// is spent.
class StoreDelegate : public VInAppPurchasing::IStoreDelegate {
public:
    using Item = VInAppPurchasing::Item;

    std::vector<VInAppPurchasing::PurchaseInfo> GetPurchasesInfo() override;
    std::vector<Item> GetStoreItemsInfo() override;
    bool CanProvideContent(const Item& item) override;
    void ProvideContent(const Item& item, const Product* product) override;
    void TryPayForGameInApp(const Item& item, Answer answer) override;
    void TryBuyInApp(const Item& item, const Product& product, Answer answer) override;
};
