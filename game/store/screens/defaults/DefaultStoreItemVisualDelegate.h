/*
 * Declares the plate of one shop item and the small reward entry that it copies for each thing in
 * the item. The shop copies a plate and calls one of the two Init methods, which store the item
 * and the click handler and fill the pictures and texts. A click on the plate then hands the
 * stored item to the stored handler.
 */
#pragma once

#include "engine/objects/Component.h"
#include "game/store/purchases/StoreDelegates.h"

class Image;
class Label;

namespace VInAppPurchasing {

/// One of the things that an item holds.
class OfferSmalItem : public Component {
public:
    void Init(const std::string& icon, int count);

    static void Describe(auto& item) {
        item.Needed("m_icon", &OfferSmalItem::m_icon);
        item.Needed("m_count", &OfferSmalItem::m_count);
    }

private:
    Ref<Image> m_icon;
    Ref<Label> m_count;
};

/// The plate of the plain shop.
class DefaultStoreItemVisualDelegate : public Component, public IStoreItemVisualDelegate {
public:
    void InitInGameItem(Item item, StoreEvents::OnShopItemClick click) override;
    void InitStoreItem(Item item, const Product* product, StoreEvents::OnShopItemClick click) override;
    // Relies on an earlier Init call for both the item and the handler. Nobody waits for the task,
    // so its outcome is not seen here.
    void OnClick() { m_click(m_item).Forget(); }

    static void Describe(auto& plate) {
        using Own = DefaultStoreItemVisualDelegate;
        plate.Needed("m_icon", &Own::m_icon);
        // The one part that a plate may lack; filling skips the name then.
        plate("m_name", &Own::m_name);
        plate.Needed("m_value", &Own::m_value);
        plate.Needed("m_price", &Own::m_price);
        plate.Needed("m_rewardsPlace", &Own::m_rewardsPlace);
        plate.Needed("m_rewardTemplate", &Own::m_rewardTemplate);
        plate("OnClick", &Own::OnClick);
    }

private:
    Ref<Image> m_icon;
    Ref<Label> m_name;
    Ref<Label> m_value;
    Ref<Label> m_price;
    Ref<Object> m_rewardsPlace;
    Ref<OfferSmalItem> m_rewardTemplate;
    Item m_item;
    StoreEvents::OnShopItemClick m_click;
};

}  // namespace VInAppPurchasing
