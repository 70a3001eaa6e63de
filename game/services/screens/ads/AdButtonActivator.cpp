/*
 * Keeps a button's interactable flag equal to what the ads manager says about one kind of ad, read
 * on creation and again at each availability event of that kind.
 */
#include "game/services/screens/ads/AdButtonActivator.h"

#include "engine/ui/Button.h"

static const Known<AdButtonActivator> known("AdButtonActivator");

void AdButtonActivator::OnEnable() {
    Listen(this, &AdButtonActivator::OnAdAvailabilityChanged);
}

void AdButtonActivator::OnAdAvailabilityChanged(const AdEvents::OnAdAvailabilityChanged& change) {
    if (change.type == m_type) UpdateState();
}

void AdButtonActivator::UpdateState() {
    if (auto* button = Get<Button>()) button->interactable(AdsManager::IsAdAvailable(m_type));
}
