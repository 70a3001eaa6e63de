#pragma once

#include <memory>

#include "engine/time/Task.h"
#include "game/services/ads/IAdDelegate.h"

/// Makes an interstitial due every few decided series, and shows it.
class InterstitialAdsLogic : public IAdDelegate {
public:
    ~InterstitialAdsLogic() override { *m_showingAd = false; }

    /// Whether this player gets any at all: nobody does who has paid for something.
    static bool areShown();

    /// Counts a decided series.
    void DecreaseFightsCount();
    bool NeedToShowInterstitial() const;
    /// Ends when the ad has, and at once when there is none.
    Task<> ShowInterstitials();

    void AdStateChanged(AdState state, const AdReward& reward) override;

private:
    std::shared_ptr<bool> m_showingAd = std::make_shared<bool>();  // the task may outlive this
};
