/*
 * Switches its own object on or off by whether interstitials are shown, on creation and again
 * after either purchase event.
 */
#include "game/services/screens/ads/InterstitialUIActivator.h"

#include "game/services/ads/AdsManager.h"
#include "game/services/ads/InterstitialAdsLogic.h"
#include "game/store/purchases/StoreEvents.h"

static const Known<InterstitialUIActivator> known("InterstitialUIActivator");

void InterstitialUIActivator::OnEnable() {
    Listen(this, &InterstitialUIActivator::OnPurchase<GameEvents::NoAdsPurchased>);
    Listen(this, &InterstitialUIActivator::OnPurchase<IAPPurchaseEvent>);
}

void InterstitialUIActivator::UpdateVisual(bool forceDisable) {
    // True wins over the ads logic, while false alone doesn't force the object on.
    object().active(!forceDisable && InterstitialAdsLogic::areShown());
}
