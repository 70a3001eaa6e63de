#pragma once

#include "game/store/purchases/StoreDelegates.h"

namespace VInAppPurchasing {

/// What the default plate shows of an item.
struct DefaultVisualInfo : IStoreItemVisualInfo {
    struct Reward {
        std::string icon;
        int count = 0;
    };

    std::string name;  // may be empty
    std::string icon;
    std::string value;
    std::string price;  // until the platform store tells the real one
    bool isOffer = false;
    std::vector<Reward> rewards;
};

/// An item for real money whose product bears its own id.
class ExampleItemInfo : public IStoreItemInfo {
public:
    ExampleItemInfo(std::string id, DefaultVisualInfo visual)
        : m_id(std::move(id)), m_visual(std::move(visual)) {}

    const std::string& id() const override { return m_id; }
    const std::string& purchaseId() const override { return m_id; }
    bool isGameInApp() const override { return false; }
    const DefaultVisualInfo& visualInfo() const override { return m_visual; }
    std::optional<std::string> payload() const override { return std::nullopt; }

private:
    std::string m_id;
    DefaultVisualInfo m_visual;
};

/// The least that a game gives the purchasing layer: one product, which it never sells.
class ExampleStoreDelegate : public IStoreDelegate {
public:
    std::vector<PurchaseInfo> GetPurchasesInfo() override;
    std::vector<Item> GetStoreItemsInfo() override;
    bool CanProvideContent(const Item&) override { return true; }
    void ProvideContent(const Item&, const Product*) override {}
    void TryPayForGameInApp(const Item&, Answer answer) override { answer(false); }
    void TryBuyInApp(const Item&, const Product&, Answer answer) override { answer(false); }
};

}  // namespace VInAppPurchasing
