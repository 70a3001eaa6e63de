#pragma once

#include "game/core/EventManager.h"
#include "game/store/purchases/StoreItemInfo.h"

/// Prices are known, and things can be bought.
struct StoreInitialized : GameEvent {};

/// The player got something for real money.
struct IAPPurchaseEvent : GameEvent {
    IAPPurchaseEvent(StoreItem info, const Product* product) : info(std::move(info)), product(product) {}
    StoreItem info;
    const Product* product;
};

/// The player got something for gold or gems, or for nothing.
struct IngamePurchaseEvent : GameEvent {
    explicit IngamePurchaseEvent(StoreItem info) : info(std::move(info)) {}
    StoreItem info;
};
