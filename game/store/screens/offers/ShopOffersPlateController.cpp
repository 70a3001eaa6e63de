/*
 * Shows an offer as a plate in the shop, sells it, and removes the plate after a purchase or at
 * expiry. InitStoreItem stores the item by which InitOffer finds the offer, and the buy button and
 * the purchase then work on that offer. Init has to supply the tabs beforehand if the plate's tab
 * is to be marked. Profile and disconnect events only update the buy button.
 */
#include "game/store/screens/offers/ShopOffersPlateController.h"

#include "engine/objects/Known.h"
#include "engine/ui/Button.h"
#include "game/core/localization/LocalizedValues.h"
#include "game/economy/rewards/Reward.h"
#include "game/economy/screens/tiles/OffersRewardContainer.h"
#include "game/network/ServerEvents.h"
#include "game/network/connection/ServerAccessor.h"
#include "game/store/offers/OffersManager.h"
#include "game/store/purchases/StoreController.h"
#include "game/store/screens/offers/OfferCaption.h"
#include "game/store/screens/offers/OffersVisualSettings.h"
#include "game/ui/tabs/TabContainer.h"

static const Known<ShopOffersPlateController> known("ShopOffersPlateController");

void ShopOffersPlateController::OnEnable() {
    Listen(this, &ShopOffersPlateController::OnProfile);
    Listen(this, &ShopOffersPlateController::OnDisconnected);
}

void ShopOffersPlateController::Init(TabContainer* tabs) {
    m_tabs = tabs;
}

void ShopOffersPlateController::InitInGameItem(Item item, Click) {
    throw std::logic_error("an offer for gold or gems is not implemented: " + item->id());
}

void ShopOffersPlateController::InitStoreItem(Item item, const Product*, Click) {
    m_item = StoreItemInfo::Of(item);
    InitOffer();
    if (m_tabs) m_tabs->SetMark(tabId());
}

void ShopOffersPlateController::InitOffer() {
    // An offer must exist for this item, as the pointer is used without a check.
    m_offer = OffersManager::GetOfferFromStoreItems(m_item->id());
    m_offer->visual().style().Paint(*m_verticalGradient);
    if (auto reward = m_offer->reward()) m_rewards->Init(*reward);
    m_rewards->ShowNow();
    m_title->SetLocalizationKey(m_offer->titleId());
    m_price->text(StoreController::PriceOf(*m_item));
    m_badge->active(m_offer->hasBadge());
    m_badgeText->text(m_offer->badgeText());
    // The callback waits for a frame after expiry is noticed, so InitOffer can finish even if the
    // offer has already run out.
    Offers::KeepCaption(*m_subscription, m_offer, "<sprite name=Timer> {0}", TimeFormatter::ShortFormat,
                        [this] { Close(); });
    CheckAvailability();
}

void ShopOffersPlateController::CheckAvailability() {
    m_buyButton->interactable(ServerAccessor::connected() && m_offer && m_offer->isValid());
}

Task<> ShopOffersPlateController::OnPressBuyButton() {
    if (m_closing || m_buying) co_return;
    // Expiry may close and destroy the plate while the purchase is awaited, so self is checked
    // before Close.
    Ref<ShopOffersPlateController> self = this;
    auto purchase = m_buying.Begin();
    m_offer->OnPurchaseClicked("shop");
    PurchaseStatus status = co_await m_offer->Buy();
    if (self && status.success) Close();
}

void ShopOffersPlateController::Close() {
    // A purchase and the countdown can both ask to close. The flag lets only the first through, so
    // m_onRemoved is raised once, and while the plate has not yet been handed to Destroy.
    if (std::exchange(m_closing, true)) return;
    m_onRemoved();
    Destroy(&object());
}
