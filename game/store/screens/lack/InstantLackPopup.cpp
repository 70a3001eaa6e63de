/*
 * Shows packs that cover a shortage of currency and buys the one that is picked, or the fitting
 * one without a choice. Opening the popup works out what is missing, chooses the packs and fills
 * the plates. Both ways of buying share one lock and close the popup afterwards, whatever became
 * of the purchase. The result is then read from the wallet.
 */
#include "game/store/screens/lack/InstantLackPopup.h"

#include "engine/objects/Known.h"
#include "game/core/localization/Localization.h"
#include "game/economy/wallet/CurrencyManager.h"
#include "game/player/Player.h"
#include "game/services/analytics/AnalyticsController.h"
#include "game/store/offers/OffersManager.h"
#include "game/store/purchases/StoreController.h"
#include "game/store/screens/shop/StoreItemVisualDelegate.h"

static const Known<InstantLackPopup> known("InstantLackPopup");

void InstantLackPopup::InitVisual(const Content* content) {
    m_currency = content->currency;
    m_fullNecessaryCount = content->fullNecessaryCount;
    // With 100 needed and 30 in the wallet, 70 are to be bought.
    m_currencyToBuy = m_fullNecessaryCount - CurrencyManager::GetCurrency(m_currency);
    m_baseVisualController->titleText(Localization::GetText(LackPopup::GetTitleId(m_currency, false, false)));

    auto packs = ChoosePacks();
    auto buy = [this](VInAppPurchasing::Item item) { return BuyItem(item->id()); };
    for (size_t slot = 0; slot < m_storeItems.size(); ++slot) {
        // Slots beyond the chosen packs are hidden, which means all of them when no pack was
        // found.
        m_storeItems[slot]->object().active(slot < packs.size());
        if (slot < packs.size())
            m_storeItems[slot]->InitStoreItem(packs[slot],
                                              StoreController::GetProduct(packs[slot]->purchaseId()), buy);
    }
    // The first pack is the one that is just enough. It must be known before the event below,
    // which carries it, as do later ones.
    if (!packs.empty()) m_minGemsId = packs.front()->id();
    LogEvent(AnalyticEventType::Shown, m_minGemsId);
}

std::vector<StoreItem> InstantLackPopup::ChoosePacks() const {
    auto [enough, amount] = StoreController::GetSuitableItem(m_currency, m_currencyToBuy);
    if (!enough) return {};
    // Searching from one above the amount keeps the same pack from being found again: after a pack
    // of 100 the search starts at 101.
    StoreItem larger = StoreController::GetMinSuitableItem(m_currency, amount + 1).item;
    // The result has either no packs or three, so gaps are filled by repeating the fitting pack,
    // here for want of a larger one and below for want of a bargain.
    if (!larger) return {enough, enough, enough};
    StoreItem bargain = StoreController::GetItemInfo(StoreController::GetLackOfferItemId(larger->id()));
    return {enough, bargain ? bargain : enough, larger};
}

// The id is taken by value because the coroutine goes on after the caller's item may be gone.
Task<> InstantLackPopup::BuyItem(std::string itemId) {
    if (m_buying || m_isClosing) co_return;
    // `m_buying` only watches this pointer. It has to live until the coroutine ends, or a second
    // tap would start another purchase.
    auto purchase = m_buying.Begin();
    Ref<InstantLackPopup> self = this;
    LogEvent(AnalyticEventType::Pressed, itemId);
    co_await StoreController::BuyStoreItem(itemId);
    // The popup may have been destroyed during the wait, hence the check before it is touched.
    if (self) Close();
}

// Buys by the missing amount rather than by a pack's id, and logs no press.
Task<> InstantLackPopup::TryToBuy() {
    if (m_buying || m_isClosing) co_return;
    auto purchase = m_buying.Begin();
    Ref<InstantLackPopup> self = this;
    co_await StoreController::BuySuitableItem(m_currency, m_currencyToBuy);
    if (self) Close();
}

void InstantLackPopup::Close() {
    // The plates can still be reached while the popup leaves.
    m_isClosing = true;
    UnmanagedPopup::Close();
}

// Compares the wallet with the whole need, not with the missing part, so currency gained in some
// other way counts as well.
LackResult InstantLackPopup::result() const {
    return {.enoughСurrency = CurrencyManager::HasCurrency(m_currency, m_fullNecessaryCount)};
}

void InstantLackPopup::LogEvent(AnalyticEventType type, const std::string& itemId) const {
    bool isShown = type == AnalyticEventType::Shown;
    AnalyticsData& counters = Player::analytics();
    // Only the counter of the event at hand is called, with the item's id.
    int number =
        isShown ? counters.OnInstantLackPopupShown(itemId) : counters.OnInstantLackPopupPressed(itemId);
    ValueMap parameters = {{"type", "lack_popup"},
                           {"id", itemId},
                           {"min_gems", m_minGemsId},
                           {"reason", "gem_lack_popup"},
                           {"number", number}};
    if (isShown) parameters["active_offers"] = static_cast<int>(OffersManager::activeOffers().size());
    AnalyticsController::LogEvent(AnalyticsFlag::ServerEvent,
                                  isShown ? "OFFER_POPUP_SHOWN" : "OFFER_POPUP_PRESSED", parameters);
}
