/*
 * Searches the list in order; the returned pointer leads into m_items and holds only while that
 * list stays unchanged.
 */
#include "game/store/screens/shop/StoreVisualSettings.h"

#include <algorithm>

#include "engine/objects/Known.h"

static const KnownAsset<StoreVisualSettings> known("StoreVisualSettings");

const StoreVisualSettings::ItemSettings* StoreVisualSettings::GetSettings(std::string_view name) const {
    auto found = std::ranges::find(m_items, name, &ItemSettings::name);
    return found == m_items.end() ? nullptr : &*found;
}
