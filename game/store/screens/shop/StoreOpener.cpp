/*
 * Opens the store under the configured reason without waiting for the result; an empty reason is
 * logged, yet still passed on.
 */
#include "game/store/screens/shop/StoreOpener.h"

#include "engine/base/Log.h"
#include "engine/objects/Known.h"
#include "game/store/purchases/StoreController.h"

static const Known<StoreOpener> known("StoreOpener");

void StoreOpener::OpenStore() {
    if (analyticsReason.empty()) Log::Error("reason null");
    StoreController::OpenStore(analyticsReason).Forget();
}
