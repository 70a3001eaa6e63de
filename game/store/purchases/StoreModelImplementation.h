#pragma once

#include <deque>

#include "engine/time/Routine.h"
#include "game/store/purchases/StoreModel.h"

namespace VInAppPurchasing {

/// The purchasing layer, as the listener of the platform store.
class StoreModelImplementation : public StoreModel, public PlatformStore::Listener {
public:
    bool IsInitialized() const override { return m_storeController; }
    void InitializePurchasing() override;
    void InitializeStoreVisual() override;
    const Product* GetProduct(const IStoreItemInfo& item) const override;
    const Product* GetProduct(std::string_view purchaseId) const override;
    Item GetItemInfo(std::string_view itemId) const override;
    const std::vector<Item>& items() const override { return m_inAppItems; }
    Task<PurchaseStatus> BuyStoreItem(Item item) override;
    void RestorePurchases() override;
    void StopAndCloseLoadingVisual() override;
    /// Shows the shop's sign of loading after a while.
    void StartLoadingVisualTimeOut();

    void OnInitializeFailed(PlatformStore::InitializationFailure reason) override;
    void ProcessPurchase(const PlatformStore::Report& report) override;
    void OnPurchaseFailed(const Product& product, PlatformStore::PurchaseFailure reason) override;
    void OnInitialized(PlatformStore& store) override;

    /// Nobody waits for ever.
    void OnDestroy() override;

private:
    /// Travels with a purchase, so that its report tells which item was meant.
    struct Payload {
        std::string guid;
        std::string itemId;
        std::string customPayload;

        std::string Text() const;
        /// "" for a text that is no payload.
        static std::string ItemIdOf(std::string_view text);
    };

    Routine RetryRoutine();
    Routine LoadingRoutine();
    Task<> OnCommonItemClick(Item item);

    Task<PurchaseStatus> AddTask(const IStoreItemInfo& item);
    /// The oldest one of that product, if any.
    void FinishTask(const std::string& purchaseId, bool success);
    void InitiatePurchase(const Item& item);
    void OnGamePayment(const Item& item, bool isPaid);
    void OnPreCheck(const Item& item, const Product& product, bool goesOn);

    Item ItemOf(const PlatformStore::Report& report) const;
    void ProvideContent(const PlatformStore::Report& report, const Item& item);

    Ref<PlatformStore> m_storeController;  // once it is awake
    std::vector<Item> m_inAppItems;
    std::map<std::string, std::deque<TaskSource<PurchaseStatus>>> m_tasks;  // by purchase id
    Routine m_loadingRoutine;
};

}  // namespace VInAppPurchasing
