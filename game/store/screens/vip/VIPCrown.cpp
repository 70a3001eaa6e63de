/*
 * Shows one of two objects by the current VIP state; either of them may be left unset.
 */
#include "game/store/screens/vip/VIPCrown.h"

#include "game/store/vip/SubscriptionsController.h"

static const Known<VIPCrown> known("VIPCrown");

void VIPCrown::UpdateVisual() {
    bool isVip = SubscriptionsController::isVipShown();
    if (m_VIPIcon) m_VIPIcon->active(isVip);
    if (m_normalVisual) m_normalVisual->active(!isVip);
}
