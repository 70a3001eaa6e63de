/*
 * Fills a shop plate from the item's `DefaultVisualInfo`, with one small copy per reward. Both
 * kinds of item share the same filling; an item of the platform store then gets its price replaced
 * by the product's.
 */
#include "game/store/screens/defaults/DefaultStoreItemVisualDelegate.h"

#include "engine/objects/Known.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/store/screens/defaults/ExampleStoreDelegate.h"

namespace VInAppPurchasing {

static const Known<OfferSmalItem> knownSmall("OfferSmalItem");
static const Known<DefaultStoreItemVisualDelegate> known("DefaultStoreItemVisualDelegate");

void OfferSmalItem::Init(const std::string& icon, int count) {
    m_icon->sprite(Load<Sprite>(icon));
    m_count->text(Format("x{0}", count));
}

void DefaultStoreItemVisualDelegate::InitInGameItem(Item item, StoreEvents::OnShopItemClick click) {
    m_item = std::move(item);
    m_click = std::move(click);
    // The cast is to a reference, so an item with another kind of visual info throws
    // `std::bad_cast` here.
    const auto& visual = dynamic_cast<const DefaultVisualInfo&>(m_item->visualInfo());
    m_icon->sprite(Load<Sprite>(visual.icon));
    if (m_name) m_name->text(visual.name);
    m_value->text(visual.value);
    m_price->text(visual.price);
    // Copies are only ever added, so each plate is to be filled once.
    for (auto& [icon, count] : visual.rewards) Copy(*m_rewardTemplate, m_rewardsPlace).Init(icon, count);
}

void DefaultStoreItemVisualDelegate::InitStoreItem(Item item, const Product* product,
                                                   StoreEvents::OnShopItemClick click) {
    // Has to come first, since it writes the provisional price that the localized one then
    // replaces. Without a product the provisional price stays.
    InitInGameItem(std::move(item), std::move(click));
    if (product) m_price->text(product->localizedPriceString());
}

}  // namespace VInAppPurchasing
