/*
 * Tells the player which currency is missing and offers one way to get it. Opening the popup works
 * out the shortage, its price in gems and whether the store may be shown; texts, pictures and the
 * button's action all follow from these three. The single button works once: it exchanges gems,
 * opens the store or buys a fitting pack, in that order of preference. The popup closes after
 * that, whether or not the player got anything.
 */
#include "game/store/screens/lack/LackPopup.h"

#include "engine/objects/Known.h"
#include "game/core/localization/Localization.h"
#include "game/economy/wallet/CurrencyManager.h"
#include "game/services/analytics/AnalyticsController.h"
#include "game/store/purchases/StoreController.h"

static const Known<LackPopup> known("LackPopup");

namespace Texts = LocalizationAlias;

namespace {

const char* AnalyticsReason(Currency currency) {
    switch (currency) {
        case Currency::Gold:
            return "gold_lack";
        case Currency::Gems:
            return "gems_lack";
        case Currency::GachaRegularKey:
            return "keys_lack";
        case Currency::GachaSpecialKey:
            return "special_keys_lack";
        default:
            // Every currency not named above is reported as shards, so a new one needs its own
            // case to be told apart.
            return "shards_lack";
    }
}

}  // namespace

// The last argument has no influence on the title. Currencies without a case are treated as keys.
LocalizationKey LackPopup::GetTitleId(Currency currency, bool canExchange, bool) {
    switch (currency) {
        case Currency::Gold:
            return canExchange ? Texts::STORE_POPUP_TITLE_COINS_LACK
                               : Texts::STORE_POPUP_PURCHASE_TITLE_COINS_LACK;
        case Currency::Gems:
            return Texts::STORE_POPUP_PURCHASE_TITLE_GEMS_LACK;
        case Currency::PartsLack:
            return Texts::STORE_POPUP_NOT_ENOUGH_PARTS;
        default:
            return Texts::STORE_POPUP_NOT_ENOUGH_KEYS;
    }
}

// Only gold depends on `canExchange`, and only gems on `allowStore`; the other texts are the same
// in all situations.
LocalizationKey LackPopup::GetDescriptionId(Currency currency, bool canExchange, bool allowStore) {
    switch (currency) {
        case Currency::Gold:
            return canExchange ? Texts::STORE_POPUP_DESCRIPTION_COINS_LACK
                               : Texts::STORE_POPUP_PURCHASE_DESCRIPTION_COINS_LACK;
        case Currency::Gems:
            return allowStore ? Texts::STORE_POPUP_PURCHASE_DESCRIPTION_GEMS_LACK
                              : Texts::STORE_POPUP_UNAVAILABLE_SHOP_GEMS;
        case Currency::PartsLack:
            return Texts::STORE_POPUP_NOT_ENOUGH_PARTS_DESCRIPTION;
        default:
            return Texts::STORE_POPUP_GET_KEYS_DESCRIPTION;
    }
}

void LackPopup::InitVisual(const Content* content) {
    m_currencyToBuy = content->currency;
    m_fullNecessaryCount = content->fullNecessaryCount;
    // With 500 needed and 380 in the wallet, 120 are missing, and only those 120 are priced in
    // gems below.
    m_currencyToBuyCount = m_fullNecessaryCount - CurrencyManager::GetCurrency(m_currencyToBuy);
    // Stays empty where there is no price in gems, which rules out the exchange everywhere in this
    // popup.
    m_exchange = CurrencyManager::ExchangePrice(Currency::Gems, m_currencyToBuy, m_currencyToBuyCount);
    m_allowStore = StoreController::AllowShowStore();
    // Texts and pictures read the fields set above, so they have to come after them.
    InitTexts();
    InitPictures();
    if (m_currencyToBuy == Currency::Gold)
        AnalyticsController::LogEvent(AnalyticsFlag::ServerEvent, "POPUP_POPUP_SHOWN",
                                      {{"type", "gold_lack"}});
}

void LackPopup::InitTexts() {
    bool canExchange = m_exchange.has_value();
    m_baseVisualController->titleText(
        Localization::GetText(GetTitleId(m_currencyToBuy, canExchange, m_allowStore)));
    // The text's placeholder receives the missing amount, not the whole need.
    m_description->text(
        Format(Localization::GetText(GetDescriptionId(m_currencyToBuy, canExchange, m_allowStore)),
               m_currencyToBuyCount));
    // The label matches what the button will do: the price in gems for an exchange, else the way
    // to the store, else a direct purchase.
    m_baseVisualController->singleButtonText(
        canExchange
            ? Format("{0} {1}", CurrencyManager::GetCurrencyIcon(Currency::Gems, true), *m_exchange)
            : Localization::GetText(m_allowStore ? Texts::STORE_POPUP_PURCHASE_BUTTON : Texts::BUY_GEMS));
}

void LackPopup::InitPictures() {
    // Everything is switched off before anything is switched on. In a single loop, a later entry
    // that shares an object with the matching one would hide it again.
    for (auto& picture : m_pictures) picture.object->active(false);
    for (auto& picture : m_pictures)
        if (picture.currency == m_currencyToBuy) picture.object->active(true);
    if (m_trade) m_trade->active(m_exchange.has_value());
    // Without an exchange the button keeps the look it already has.
    if (m_exchange) m_tradeLook.ApplyTo(*m_baseVisualController->singleButton());
}

void LackPopup::OnButton(BasePopupButtonType buttonType) {
    if (buttonType != BasePopupButtonType::Single) return Close();
    // `std::exchange` gives the old value, so only the first press gets through. The flag is never
    // reset, as the popup closes afterwards.
    if (!std::exchange(m_isAnswered, true)) GetWhatIsMissing().Forget();
}

Task<> LackPopup::GetWhatIsMissing() {
    Ref<LackPopup> self = this;
    if (m_exchange) {
        // The wait comes first and the check of `self` second, because the popup may vanish while
        // the gems are being seen to. A no skips the exchange but still leads to the closing
        // below.
        if (co_await CurrencyManager::TryOpenLackPopup(Currency::Gems, *m_exchange) && self) Exchange();
    } else if (m_allowStore) {
        co_await StoreController::OpenStore(AnalyticsReason(m_currencyToBuy), m_currencyToBuy,
                                            m_currencyToBuyCount);
    } else {
        // With neither a gem price nor a store to show, a pack that covers the missing amount is
        // bought directly.
        co_await StoreController::BuySuitableItem(m_currencyToBuy, m_currencyToBuyCount);
    }
    if (self) Close();
}

void LackPopup::Exchange() {
    // Does nothing once the wallet holds the whole need, so a repeated call after a successful
    // exchange spends no more gems.
    if (!CurrencyManager::HasCurrency(m_currencyToBuy, m_fullNecessaryCount))
        CurrencyManager::Exchange(Currency::Gems, m_currencyToBuy, m_currencyToBuyCount);
}

void LackPopup::Close() {
    // The button can still be reached while the popup leaves.
    m_isAnswered = true;
    UnmanagedPopup::Close();
}

// Can be true only where an exchange was on offer. After a way through the store or a direct
// purchase it is false, whatever the wallet holds.
LackResult LackPopup::result() const {
    return {.enoughСurrency =
                m_exchange && CurrencyManager::HasCurrency(m_currencyToBuy, m_fullNecessaryCount)};
}
