/*
 * Keeps the button visible only while the store is initialized and no-ads is not yet bought,
 * checking again on the first run and on either event, and opens the offer popup on a press.
 */
#include "game/store/screens/noads/NoAdsButton.h"

#include "engine/objects/Known.h"
#include "game/player/Player.h"
#include "game/services/ads/AdsManager.h"
#include "game/store/purchases/StoreController.h"
#include "game/store/purchases/StoreEvents.h"
#include "game/ui/popups/PopupsManager.h"

static const Known<NoAdsButton> known("NoAdsButton");

void NoAdsButton::OnEnable() {
    Listen(this, &NoAdsButton::OnNoAdsPurchased);
    Listen(this, &NoAdsButton::OnStoreInitialized);
}

void NoAdsButton::UpdateButton() {
    m_button->active(StoreController::isInitialized() && !Player::ads().noAdsPurchased);
}

void NoAdsButton::OnPressed() {
    PopupsManager::Show(*m_popupTemplate).Forget();
}
