#pragma once

#include "engine/objects/Event.h"
#include "game/store/purchases/StoreDelegates.h"
#include "game/terms/Currency.h"

class Object;
class TabContainer;

/// What the shop needs of each of its plates.
class IProjectStoreItemVisualDelegate : public VInAppPurchasing::IStoreItemVisualDelegate {
public:
    using Item = VInAppPurchasing::Item;
    using Click = VInAppPurchasing::StoreEvents::OnShopItemClick;

    virtual bool isIngamePurchase() const = 0;
    virtual const std::string& tabId() const = 0;
    virtual Object& cachedTransform() const = 0;
    virtual bool isVisible() const = 0;
    /// At least so much of it.
    virtual bool ContainCurrency(Currency currency, int count) const = 0;
    virtual void Init(TabContainer* tabs) = 0;
    virtual void OnSeenByUser() = 0;
    virtual Event<>& onRemoved() = 0;
};
