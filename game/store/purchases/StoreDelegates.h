#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/outside/PlatformStore.h"
#include "engine/time/Task.h"

// What the purchasing layer needs of a game.
namespace VInAppPurchasing {

/// A product that is to be sold.
struct PurchaseInfo {
    PurchaseInfo(std::string id, std::optional<PlatformStore::ProductType> productType, std::string firstId,
                 std::string secondId)
        : ID(std::move(id)),
          productType(productType),
          storeIDs{{"GooglePlay", std::move(firstId)}, {"AppleAppStore", std::move(secondId)}} {}

    std::string storeID() const { return storeIDs.contains("GooglePlay") ? storeIDs.at("GooglePlay") : ""; }

    std::string ID;
    std::optional<PlatformStore::ProductType> productType;  // none: the platform store isn't told of it
    std::map<std::string, std::string> storeIDs;
};

struct PurchaseStatus {
    static PurchaseStatus fail() { return {}; }
    bool success = false;
};

/// What only the shop screen understands of an item.
struct IStoreItemVisualInfo {
    virtual ~IStoreItemVisualInfo() = default;
};

class IStoreItemInfo {
public:
    virtual ~IStoreItemInfo() = default;
    virtual const std::string& id() const = 0;
    /// The product; several items may share one.
    virtual const std::string& purchaseId() const = 0;
    /// Paid with the game's own money.
    virtual bool isGameInApp() const = 0;
    virtual const IStoreItemVisualInfo& visualInfo() const = 0;
    virtual std::optional<std::string> payload() const = 0;
};

/// Shared, since a new catalogue may come while plates and purchases hold on to the old one.
using Item = std::shared_ptr<const IStoreItemInfo>;

namespace StoreEvents {
using OnShopItemClick = std::function<Task<>(Item)>;
}

/// The catalogue, and how its items are paid and handed over.
class IStoreDelegate {
public:
    using Answer = std::function<void(bool)>;

    virtual ~IStoreDelegate() = default;
    virtual std::vector<PurchaseInfo> GetPurchasesInfo() = 0;
    virtual std::vector<Item> GetStoreItemsInfo() = 0;
    /// Asked before anything is charged or confirmed. Logs why not.
    virtual bool CanProvideContent(const Item& item) = 0;
    /// Without a product it was paid with the game's own money.
    virtual void ProvideContent(const Item& item, const Product* product) = 0;
    /// Answers whether it was paid.
    virtual void TryPayForGameInApp(const Item& item, Answer answer) = 0;
    /// Answers, once, whether the platform store is to be asked.
    virtual void TryBuyInApp(const Item& item, const Product& product, Answer answer) = 0;
};

/// A shop screen.
class IStoreVisualDelegate {
public:
    virtual ~IStoreVisualDelegate() = default;
    virtual float loadingTimeBeforeShowLoadingIndicator() const = 0;
    virtual void AddCommonItem(Item item, const Product* product, StoreEvents::OnShopItemClick click) = 0;
    virtual void AddGameCommonItem(Item item, StoreEvents::OnShopItemClick click) = 0;
    /// Those to be shown, in their order.
    virtual std::vector<Item> SortAndFilterItems(const std::vector<Item>& items) = 0;
    virtual void EnableLoadingIndicator() = 0;
    virtual void DisableLoadingIndicator() = 0;
    virtual void DisableInput() = 0;
    virtual void EnableInput() = 0;
};

/// The plate of one item.
class IStoreItemVisualDelegate {
public:
    virtual ~IStoreItemVisualDelegate() = default;
    virtual void InitInGameItem(Item item, StoreEvents::OnShopItemClick click) = 0;
    virtual void InitStoreItem(Item item, const Product* product, StoreEvents::OnShopItemClick click) = 0;
};

}  // namespace VInAppPurchasing

using VInAppPurchasing::PurchaseStatus;
