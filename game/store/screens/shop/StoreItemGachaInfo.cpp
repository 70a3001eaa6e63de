/*
 * Builds the list of a box's contents and swaps it with the box's picture when the info button is
 * pressed. SetInfoList has to come first, since presses are ignored until then. It may be called
 * again: the old lines are replaced, and the list stays open or closed as it was.
 */
#include "game/store/screens/shop/StoreItemGachaInfo.h"

#include <algorithm>

#include "engine/objects/Known.h"
#include "game/core/ObjectUtilities.h"
#include "game/economy/rewards/RewardRange.h"
#include "game/services/analytics/AnalyticsController.h"
#include "game/store/screens/shop/ShopItemInfoLine.h"

static const Known<StoreItemGachaInfo> known("StoreItemGachaInfo");

void StoreItemGachaInfo::SetInfoList(const RewardRange& range, const std::vector<int>& chances,
                                     std::string analyticsId) {
    m_infoAvailable = true;
    m_analyticsId = std::move(analyticsId);
    // If the list is open during a refill, the button must stay hidden, as OnInfoButton left it.
    m_infoButton->active(!m_infoShown);
    TransformExtentions::RemoveAllChildren(*m_infoContent);

    auto currencies = range.GetCurrencyRanges();
    // Sorting by currency keeps the lines in the same order, however the ranges arrive.
    std::ranges::sort(currencies, {}, [](auto& entry) { return entry.first; });
    for (auto& [currency, amount] : currencies)
        Copy(*m_infoLine, m_infoContent).Init(currency, amount.min, amount.max, false);

    auto parts = range.GetPartsRange();
    // A box without parts ends here and gets no rarity lines either.
    if (parts.max <= 0) return;
    ShopItemInfoLine& group = Copy(*m_infoLineGroup, m_infoContent);
    group.InitForParts(parts.min, parts.max);
    using enum Cars::Rarity;
    constexpr std::array rarities = {Common, Rare, Epic, Legendary};
    // Stops at the shorter of the two lists and leaves out zero chances: {70, 30, 0} gives a
    // Common line with 70% and a Rare line with 30%.
    for (size_t i = 0; i < std::min(rarities.size(), chances.size()); ++i)
        if (chances[i] > 0) Copy(*m_infoGroupElement, group.GetContainer()).Init(rarities[i], chances[i]);
}

void StoreItemGachaInfo::OnInfoButton() {
    if (!m_infoAvailable) return;
    m_infoShown = !m_infoShown;
    m_infoPlate->active(m_infoShown);
    m_infoButton->active(!m_infoShown);
    m_rewardElement->active(!m_infoShown);
    // Logged on opening, not on closing.
    if (m_infoShown)
        AnalyticsController::LogEvent(AnalyticsFlag::ServerEvent, "BUTTON_BUTTON_PRESSED",
                                      {{"type", "gacha_shop"}, {"reason", m_analyticsId}});
}
