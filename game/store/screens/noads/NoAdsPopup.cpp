/*
 * Fills the labels of the no-ads popups and of the shop plate, and sells the item whose store ID
 * stands in the ads configuration. OnCreate looks the item up and keeps it in m_item, which
 * PurchaseElement uses when the buy button is pressed. A successful purchase ends in Close. The
 * first run and the accepted presses are reported to analytics.
 */
#include "game/store/screens/noads/NoAdsPopup.h"

#include "engine/base/Log.h"
#include "engine/objects/Known.h"
#include "game/configuration/Config.h"
#include "game/core/localization/Localization.h"
#include "game/services/analytics/AnalyticsController.h"
#include "game/store/purchases/StoreController.h"
#include "game/store/screens/Connection.h"

static const Known<NoAdsPopup> known("NoAdsPopup");
static const Known<NoAdsResultPopup> knownResult("NoAdsResultPopup");
static const Known<NoAdsShopPlate> knownPlate("NoAdsShopPlate");

namespace {

void Write(Label* label, const LocalizationKey& key) {
    if (label) label->text(Localization::GetText(key));
}

void LogEvent(std::string_view name) {
    AnalyticsController::LogEvent(AnalyticsFlag::ServerEvent, name,
                                  {{"type", "instant"}, {"id", "no_ads_offer"}, {"reason", "popup"}});
}

}  // namespace

void NoAdsPopup::OnCreate() {
    Write(m_popupTitle, LocalizationAlias::NO_ADS_SHOP_TITLE);
    Write(m_firstDescriptionLine, LocalizationAlias::NO_ADS_DESCRIPTION_1);
    Write(m_secondDescriptionLine, LocalizationAlias::NO_ADS_DESCRIPTION_2);
    InitPrice();
}

// Each check returns early with a logged error and leaves the button's text as it was. If the
// store, the ID or the item is missing, m_item stays null and PurchaseElement then does nothing.
void NoAdsPopup::InitPrice() {
    if (!StoreController::isInitialized()) return Log::Error("store not initialized");
    const std::string& id = Config::AdSettings()->noAdsStoreId;
    if (id.empty()) return Log::Error("config has no store ID for no ads");
    m_item = StoreController::GetItemInfo(id);
    if (!m_item) return Log::Error("no ads store item null");
    const Product* product = StoreController::GetProduct(m_item->purchaseId());
    if (!product) return Log::Error("no ads product null");
    if (m_buyButton) m_buyButton->text(StoreController::FormatPrice(*product));
}

void NoAdsPopup::OnFirstRun() {
    LogEvent("OFFER_POPUP_SHOWN");
}

void NoAdsPopup::OnBuyPressed() {
    // A press during a running purchase is dropped before it is logged, so impatient taps add no
    // events.
    if (m_buying) return;
    LogEvent("OFFER_POPUP_PRESSED");
    PurchaseElement().Forget();
}

Task<> NoAdsPopup::PurchaseElement() {
    if (m_isClosing || !m_item) co_return;
    // The popup may be destroyed during either wait, so self is tested before members are touched
    // again. The order of the && terms matters: m_isClosing and m_item must not be read once self
    // is null.
    Ref<NoAdsPopup> self = this;
    auto purchase = m_buying.Begin();
    bool isBought = co_await Store::AwaitConnection() && self && !m_isClosing &&
                    (co_await StoreController::BuyStoreItem(m_item->id())).success;
    if (self && isBought) Close();
}

void NoAdsPopup::Close() {
    // The exchange lets only the first call through, whether it comes from a purchase or from the
    // bound Close action.
    if (!std::exchange(m_isClosing, true)) m_noAdsPopup->Close();
}

void NoAdsResultPopup::OnCreate() {
    Write(m_title, LocalizationAlias::NO_ADS_RESULT_POPUP_TITLE);
    Write(m_description, LocalizationAlias::NO_ADS_RESULT_POPUP_DESCRIPTION);
    Write(m_button, LocalizationAlias::NO_ADS_RESULT_POPUP_BUTTON);
}

void NoAdsShopPlate::OnCreate() {
    Write(m_description, LocalizationAlias::NO_ADS_SHOP_DESCRIPTION);
}
