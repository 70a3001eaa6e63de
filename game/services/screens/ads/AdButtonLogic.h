#pragma once

#include "engine/objects/Component.h"
#include "engine/objects/Event.h"
#include "game/services/ads/IAdDelegate.h"

using AdsEvent = Event<>;
using AdsRewardEvent = Event<const AdReward&>;

/// Lets the button on its object show a video. Whoever is bound to `m_OnAdRewarded` grants the reward; what
/// it is when they are gone, the nearest `IAdOffer` above knows.
class AdButtonLogic : public Component, public IAdDelegate {
public:
    AdsEvent& onAdStarted() { return m_OnAdStarted; }
    AdsEvent& onAdFailed() { return m_OnAdFailed; }
    AdsEvent& onAdSucceeded() { return m_OnAdSucceeded; }
    AdsRewardEvent& onAdRewarded() { return m_OnAdRewarded; }

    void AdStateChanged(AdState state, const AdReward& reward) override;
    AdPrize LatePrize() const override;
    void OnCreate() override;

    static void Describe(auto& button) {
        button("m_adAnalytics", &AdButtonLogic::m_adAnalytics);
        button("m_OnAdStarted", &AdButtonLogic::m_OnAdStarted);
        button("m_OnAdFailed", &AdButtonLogic::m_OnAdFailed);
        button("m_OnAdSucceeded", &AdButtonLogic::m_OnAdSucceeded);
        button("m_OnAdRewarded", &AdButtonLogic::m_OnAdRewarded);
    }

private:
    void OnClick();

    AdAnalytics m_adAnalytics;
    AdsEvent m_OnAdStarted;
    AdsEvent m_OnAdFailed;
    AdsEvent m_OnAdSucceeded;
    AdsRewardEvent m_OnAdRewarded;
};
