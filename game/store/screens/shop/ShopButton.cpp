/*
 * Checks in every frame whether the free box can be opened, and shows or hides the badge to match.
 */
#include "game/store/screens/shop/ShopButton.h"

#include "engine/objects/Known.h"
#include "game/economy/boxes/GachaManager.h"
#include "game/store/purchases/StoreController.h"

static const Known<ShopButton> known("ShopButton");

void ShopButton::OnFrame() {
    Gacha::Box box = GachaManager::GetGachaBox("free_box");
    if (!box) StoreController::Complain("there is no box 'free_box' for the shop");
    // A missing box counts as not ready; it is tested first so that its time is not read through
    // null.
    UpdateNotification(box && box->timeToOpenInSeconds() <= 0);
}
