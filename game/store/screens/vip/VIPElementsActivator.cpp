/*
 * Switches two lists of objects on enabling and again at each subscription status event.
 */
#include "game/store/screens/vip/VIPElementsActivator.h"

#include "game/configuration/Config.h"
#include "game/store/vip/SubscriptionsController.h"

static const Known<VIPElementsActivator> known("VIPElementsActivator");

void VIPElementsActivator::OnEnable() {
    Listen(this, &VIPElementsActivator::OnStatusChanged);
    UpdateVisual();
}

void VIPElementsActivator::UpdateVisual() {
    bool isVip = SubscriptionsController::isVipShown();
    // Without the flag, hideRooms still makes isVipShown false, so even a VIP then sees the
    // inactive elements.
    bool isShown = !m_hideCompletelyOnNoVIP || !Config::Settings()->hideRooms;
    for (auto& element : m_activeElements) element->active(isShown && isVip);
    for (auto& element : m_inactiveElements) element->active(isShown && !isVip);
}
