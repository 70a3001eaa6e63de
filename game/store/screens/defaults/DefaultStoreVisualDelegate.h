/*
 * Declares a plain shop that the purchasing layer drives through `IStoreVisualDelegate`. Items
 * come in one at a time and are placed by the running state kept here: the number of offers so far
 * and the group being filled. Loading sign and input lock are objects switched on and off.
 */
#pragma once

#include "engine/objects/Component.h"
#include "game/store/purchases/StoreDelegates.h"

namespace VInAppPurchasing {

class DefaultStoreItemVisualDelegate;

/// A plain shop for items with a `DefaultVisualInfo`: offers first, then all others, two above each other.
class DefaultStoreVisualDelegate : public Component, public IStoreVisualDelegate {
public:
    float loadingTimeBeforeShowLoadingIndicator() const override { return 5; }
    void AddCommonItem(Item item, const Product* product, StoreEvents::OnShopItemClick click) override;
    void AddGameCommonItem(Item item, StoreEvents::OnShopItemClick click) override;
    // Keeps every item in the order given. Offers still come first, because placing a plate sees
    // to that.
    std::vector<Item> SortAndFilterItems(const std::vector<Item>& items) override { return items; }
    void EnableLoadingIndicator() override { m_loadingIndicator->active(true); }
    void DisableLoadingIndicator() override { m_loadingIndicator->active(false); }
    // Input is blocked by an active object, so disabling input switches the blocker on and
    // enabling it switches it off.
    void DisableInput() override { m_inputBlocker->active(true); }
    void EnableInput() override { m_inputBlocker->active(false); }

    static void Describe(auto& shop) {
        using Own = DefaultStoreVisualDelegate;
        shop.Needed("m_inputBlocker", &Own::m_inputBlocker);
        shop.Needed("m_loadingIndicator", &Own::m_loadingIndicator);
        shop.Needed("m_itemsPlace", &Own::m_itemsPlace);
        shop.Needed("m_itemTemplate", &Own::m_itemTemplate);
        shop.Needed("m_groupTemplate", &Own::m_groupTemplate);
    }

private:
    // Returns a fresh, still empty plate; the caller has to fill it.
    DefaultStoreItemVisualDelegate& AddPlate(const IStoreItemInfo& item);

    Ref<Object> m_inputBlocker;
    Ref<Object> m_loadingIndicator;
    Ref<Object> m_itemsPlace;
    Ref<DefaultStoreItemVisualDelegate> m_itemTemplate;
    Ref<Object> m_groupTemplate;
    // Null until the first item that is no offer arrives.
    Ref<Object> m_lastGroup;
    // Also the place that the next offer takes.
    int m_offersCount = 0;
};

}  // namespace VInAppPurchasing
