/*
 * Turns a click into a request for a rewarded video with itself as the delegate, and passes each
 * state that comes back to the event bound for it.
 */
#include "game/services/screens/ads/AdButtonLogic.h"

#include "engine/objects/Known.h"
#include "engine/ui/Button.h"
#include "game/services/ads/AdsManager.h"

static const Known<AdButtonLogic> known("AdButtonLogic");

void AdButtonLogic::OnCreate() {
    if (auto* button = Get<Button>()) button->click.Add(this, &AdButtonLogic::OnClick);
}

void AdButtonLogic::OnClick() {
    AdsManager::ShowRewardedVideo(this, m_adAnalytics);
}

AdPrize AdButtonLogic::LatePrize() const {
    // With no offer above there is no prize to name, so the answer is null.
    auto* offer = object().GetAbove<IAdOffer>();
    return offer ? offer->LatePrize() : nullptr;
}

void AdButtonLogic::AdStateChanged(AdState state, const AdReward& reward) {
    switch (state) {
        case AdState::Started:
            return m_OnAdStarted();
        case AdState::Failed:
            return m_OnAdFailed();
        case AdState::Succeeded:
            return m_OnAdSucceeded();
        case AdState::Rewarded:
            return m_OnAdRewarded(reward);
    }
}
