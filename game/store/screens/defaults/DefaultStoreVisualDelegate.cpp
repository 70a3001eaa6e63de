/*
 * Places the plates of the plain shop. Each item gets a copy of the plate template, either
 * directly among the shop's items or inside a group, and the plate then fills itself.
 */
#include "game/store/screens/defaults/DefaultStoreVisualDelegate.h"

#include "engine/objects/Known.h"
#include "game/store/screens/defaults/DefaultStoreItemVisualDelegate.h"
#include "game/store/screens/defaults/ExampleStoreDelegate.h"

namespace VInAppPurchasing {

static const Known<DefaultStoreVisualDelegate> known("DefaultStoreVisualDelegate");

void DefaultStoreVisualDelegate::AddCommonItem(Item item, const Product* product,
                                               StoreEvents::OnShopItemClick click) {
    AddPlate(*item).InitStoreItem(item, product, std::move(click));
}

void DefaultStoreVisualDelegate::AddGameCommonItem(Item item, StoreEvents::OnShopItemClick click) {
    AddPlate(*item).InitInGameItem(item, std::move(click));
}

DefaultStoreItemVisualDelegate& DefaultStoreVisualDelegate::AddPlate(const IStoreItemInfo& item) {
    if (dynamic_cast<const DefaultVisualInfo&>(item.visualInfo()).isOffer) {
        auto& plate = Copy(*m_itemTemplate, m_itemsPlace);
        // Offers take the places 0, 1, 2 and so on, which pushes the groups back even when an
        // offer is added after them.
        plate.object().siblingIndex(m_offersCount++);
        return plate;
    }
    // A full group makes way for a new one, so five plain items fill groups of 2, 2 and 1.
    // Children that the group template brings along count too.
    if (!m_lastGroup || m_lastGroup->children().size() >= 2)
        m_lastGroup = &Copy(*m_groupTemplate, m_itemsPlace);
    return Copy(*m_itemTemplate, m_lastGroup);
}

}  // namespace VInAppPurchasing
