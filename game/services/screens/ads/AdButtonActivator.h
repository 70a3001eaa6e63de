#pragma once

#include "game/services/ads/AdsManager.h"

/// Lets the button on its object be pressed only while there is an ad of its kind.
class AdButtonActivator : public Component {
public:
    void UpdateState();

    void OnCreate() override { UpdateState(); }
    void OnEnable() override;

    static void Describe(auto& activator) { activator("m_type", &AdButtonActivator::m_type); }

private:
    void OnAdAvailabilityChanged(const AdEvents::OnAdAvailabilityChanged& change);

    AdType m_type = AdType::Interstitial;
};
