#pragma once

#include <string>
#include <vector>

#include "game/configuration/document/ABaseConfigClass.h"

namespace VModules::GameConfiguration::ConfigLoader {

/// Something on the shelves of the shop, in their order.
struct StoreItems : ConfigRow<StoreItems> {
    std::string purchaseId;    // the platform's product, a row of storePurchases
    bool isGameInApp = false;  // paid with the game's own money
    bool showInStore = false;
    std::string lackOfferId;   // item offered instead to who cannot pay this one; "" for itself
    std::string ingameNameId;  // text key
    std::string tabId;
    double analyticsPrice = 0;
    std::string analyticsSpendReason;
    std::string analyticsId;
    std::string inGamePrice;  // a reward whose amounts are the price
    std::string rewardId;
    std::string imageId;
    bool isSpecialOffer = false;
    bool isBestValue = false;
    bool isTopChoise = false;

    static void Describe(auto& row) {
        ABaseConfigClass::Describe(row);
        row("purchaseId", &StoreItems::purchaseId);
        row("isGameInApp", &StoreItems::isGameInApp);
        row("showInStore", &StoreItems::showInStore);
        row("lackOfferId", &StoreItems::lackOfferId);
        row("ingameNameId", &StoreItems::ingameNameId);
        row("tabId", &StoreItems::tabId);
        row("analyticsPrice", &StoreItems::analyticsPrice);
        row("analyticsSpendReason", &StoreItems::analyticsSpendReason);
        row("analyticsId", &StoreItems::analyticsId);
        row("inGamePrice", &StoreItems::inGamePrice);
        row("rewardId", &StoreItems::rewardId);
        row("imageId", &StoreItems::imageId);
        row("isSpecialOffer", &StoreItems::isSpecialOffer);
        row("isBestValue", &StoreItems::isBestValue);
        row("isTopChoise", &StoreItems::isTopChoise);
    }
};

/// A product of the platform stores.
struct StorePurchases : ConfigRow<StorePurchases> {
    std::string googlePlayId;
    std::string appleStoreId;
    std::string type;  // "InGame", "NonConsumable" or anything else for a consumable

    static void Describe(auto& row) {
        ABaseConfigClass::Describe(row);
        row("googlePlayId", &StorePurchases::googlePlayId);
        row("appleStoreId", &StorePurchases::appleStoreId);
        row("type", &StorePurchases::type);
    }
};

/// A shelf of the shop.
struct StoreTabs : ConfigRow<StoreTabs> {
    std::string titleId;
    bool isActiveByDefault = false;

    static void Describe(auto& row) {
        ABaseConfigClass::Describe(row);
        row("titleId", &StoreTabs::titleId);
        row("isActiveByDefault", &StoreTabs::isActiveByDefault);
    }
};

/// A special offer.
struct Offers : ConfigRow<Offers> {
    std::string storeItemId;
    std::string triggerAction;
    std::string titleId;
    std::string descriptionId;
    int duration = 0;
    int cooldown = 0;
    bool multipurchase = false;
    int discount = 0;         // percent
    int valueMultiplier = 0;  // hundredths
    std::string style;
    std::string backgroundImageId;

    static void Describe(auto& row) {
        ABaseConfigClass::Describe(row);
        row("storeItemId", &Offers::storeItemId);
        row("triggerAction", &Offers::triggerAction);
        row("titleId", &Offers::titleId);
        row("descriptionId", &Offers::descriptionId);
        row("duration", &Offers::duration);
        row("cooldown", &Offers::cooldown);
        row("multipurchase", &Offers::multipurchase);
        row("discount", &Offers::discount);
        row("valueMultiplier", &Offers::valueMultiplier);
        row("style", &Offers::style);
        row("backgroundImageId", &Offers::backgroundImageId);
    }
};

/// What a subscription gives.
struct VIP : ConfigRow<VIP> {
    float competitiveRoomsDiscount = 0;  // share of the entry fee
    float bonusReputation = 0;           // share on top
    std::string storeId1;
    std::string storeId2;

    static void Describe(auto& row) {
        ABaseConfigClass::Describe(row);
        row("competitiveRoomsDiscount", &VIP::competitiveRoomsDiscount);
        row("bonusReputation", &VIP::bonusReputation);
        row("storeId1", &VIP::storeId1);
        row("storeId2", &VIP::storeId2);
    }
};

}  // namespace VModules::GameConfiguration::ConfigLoader
