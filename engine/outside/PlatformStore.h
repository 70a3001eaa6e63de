#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Decimal.h"
#include "engine/outside/Outside.h"

/// The store that takes the player's money. It answers on the main thread, and never inside the call.
class PlatformStore : public Outside<PlatformStore> {
public:
    enum class ProductType { Consumable = 0, NonConsumable = 1 };
    enum class InitializationFailure { NotReachable };
    enum class PurchaseFailure { Cancelled, Declined, NotRecorded };

    /// What the game wants to sell.
    struct Definition {
        std::string id;
        ProductType type = ProductType::Consumable;
        std::map<std::string, std::string> storeIDs;  // by the name of a store
    };
    /// What the store makes of it.
    struct Product {
        std::string id;
        ProductType type = ProductType::Consumable;
        bool isAvailable = false;
        Decimal localizedPrice;
        std::string isoCurrencyCode;

        std::string localizedPriceString() const {
            return localizedPrice.PriceText() + " " + isoCurrencyCode;
        }
    };
    /// The player has paid.
    struct Report {
        const Product& product;
        std::string transactionId;
        std::string payload;  // as given to `Purchase`; may get lost
    };

    class Listener {
    public:
        virtual ~Listener() = default;
        virtual void OnInitializeFailed(InitializationFailure reason) = 0;
        /// The purchase is pending, and is reported again after each initialisation until it is confirmed.
        virtual void ProcessPurchase(const Report& report) = 0;
        virtual void OnPurchaseFailed(const Product& product, PurchaseFailure reason) = 0;
        virtual void OnInitialized(PlatformStore& store) = 0;
    };

    virtual void Initialize(std::vector<Definition> products, Ref<Listener> listener) = 0;
    /// None for an id that the store doesn't know. Products stay where they are for the whole run.
    virtual const Product* FindProduct(std::string_view id) const = 0;
    virtual void Purchase(const Product& product, std::string payload) = 0;
    /// The goods are safe with the player.
    virtual void Confirm(std::string_view transactionId) = 0;

    virtual std::string platformName() const = 0;
    virtual bool canRestore() const = 0;
    /// Reports again what was bought for ever.
    virtual void Restore(std::function<void(bool)> answer) = 0;
};

using Product = PlatformStore::Product;
