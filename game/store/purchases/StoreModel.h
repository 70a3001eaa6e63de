#pragma once

#include "engine/objects/Component.h"
#include "engine/objects/Event.h"
#include "game/store/purchases/StoreDelegates.h"

namespace VInAppPurchasing {

/// Stands between a game and the platform store: keeps the catalogue and runs each purchase as a task.
/// What was paid for is in the save exactly once, wherever the process is stopped.
class StoreModel : public Component {
public:
    /// Made on first use.
    static StoreModel& Instance();

    std::unique_ptr<IStoreDelegate> storeDelegate;
    Ref<IStoreVisualDelegate> storeVisualDelegate;  // while a shop is open

    virtual bool IsInitialized() const = 0;
    /// Reads the catalogue anew, and wakes the platform store unless it is awake. Needs the store delegate.
    virtual void InitializePurchasing() = 0;
    /// Fills the shop.
    virtual void InitializeStoreVisual() = 0;
    /// None until the platform store is awake, and for what it doesn't know.
    virtual const Product* GetProduct(const IStoreItemInfo& item) const = 0;
    virtual const Product* GetProduct(std::string_view purchaseId) const = 0;
    virtual Item GetItemInfo(std::string_view itemId) const = 0;
    /// In the order of the catalogue.
    virtual const std::vector<Item>& items() const = 0;
    virtual Task<PurchaseStatus> BuyStoreItem(Item item) = 0;
    virtual void RestorePurchases() = 0;
    virtual void StopAndCloseLoadingVisual() = 0;

    Event<> StoreInitializedEvent;
    Event<PlatformStore::InitializationFailure> StoreInitializationErrorEvent;
    Event<PlatformStore::PurchaseFailure> PurchaseErrorEvent;
    Event<const PlatformStore::Report&> OnPurchaseSuccess;
    Event<const Item&> OnGamePurchaseSuccess;
    Event<const Item&> OnGamePurchaseError;
    Event<const Item&> OnCommonItemClickEvent;
};

}  // namespace VInAppPurchasing

using VInAppPurchasing::StoreModel;
