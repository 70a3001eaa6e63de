/*
 * Shows the ribbon that matches the chosen badge and hides the others; without a badge nothing
 * matches, so all are hidden.
 */
#include "game/store/screens/shop/StoreItemBadges.h"

#include "engine/objects/Known.h"

static const Known<StoreItemBadges> known("StoreItemBadges");

void StoreItemBadges::badge(std::optional<Badge> value) {
    m_badge = value;
    for (auto& info : m_badges)
        if (info.gameObject) info.gameObject->active(info.badge == m_badge);
}
