#pragma once

#include <set>

#include "game/core/Service.h"
#include "game/store/purchases/StoreItemInfo.h"
#include "game/terms/Currency.h"

struct ConfigChanged;
namespace Rewards {
class Reward;
}
namespace VInAppPurchasing {
class StoreModel;
}

/// The shop: what can be bought, and buying it.
class StoreController : public Service<StoreController> {
public:
    /// A currency for real money.
    struct Pack {
        StoreItem item;
        int amount = 0;
    };

    /// Nothing can be bought before, not even for gold or gems.
    static bool isInitialized();
    /// None for an unknown id.
    static StoreItem GetItemInfo(std::string_view storeItemId);
    static const Product* GetProduct(std::string_view purchaseId);
    /// What is offered instead to who is short of gems; the id itself where there is nothing.
    static std::string GetLackOfferItemId(const std::string& storeItemId);
    static Task<PurchaseStatus> BuyStoreItem(std::string_view storeItemId);

    static Decimal RoundUpPrice(Decimal price) { return price.RoundedUpToHundredths(); }
    /// "4.99 USD"
    static std::string FormatPrice(Decimal price, std::string_view currencyCode);
    static std::string FormatPrice(const Product& product);
    /// "" until the platform store is awake, and with an error line when it doesn't sell the item.
    static std::string PriceOf(const StoreItemInfo& item);
    /// None, with an error line, for a price that the balance data lacks.
    static std::optional<Rewards::Reward> IngamePriceOf(const StoreItemInfo& item);

    /// The smallest one that is enough, or one without an item.
    static Pack GetMinSuitableItem(Currency currency, int needed);
    /// The same, but the largest one where none is enough.
    static Pack GetSuitableItem(Currency currency, int needed);
    static Task<> BuySuitableItem(Currency currency, int needed);

    static bool AllowShowStore();
    /// Ends when the shop closes, and at once when it is open already. With a currency it moves to its packs.
    static Task<> OpenStore(std::string reason, std::optional<Currency> currency = std::nullopt,
                            int amount = 0);

    /// For broken rows that are met again and again: one error line a run.
    static void Complain(const std::string& problem);

    void OnEnable() override;
    void OnDisable() override;

protected:
    void OnStart() override;

private:
    static std::vector<Pack> Packs(Currency currency);
    void Initialize();
    void CacheLackOffers();
    void OnConfigChanged(const ConfigChanged&) { Initialize(); }
    void OnStoreInitialized();

    Ref<VInAppPurchasing::StoreModel> m_model;
    std::map<std::string, std::string> m_lackOffers;
    std::set<std::string> m_complaints;
};
