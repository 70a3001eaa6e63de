#pragma once

#include "engine/time/Routine.h"
#include "game/services/ads/InterstitialAdsLogic.h"
#include "game/services/screens/consent/CoppaPopup.h"

/// Buttons for the first questions and for both kinds of ad: `./play --scene ServicesTryout`.
class ServicesTryout : public Component {
public:
    void AskAge() { AskAgeRoutine(); }
    void AskTerms();
    void AskAds();
    void ShowInterstitial() { InterstitialRoutine(); }
    /// Adds a word to those that tell what has happened.
    void Tell(const std::string& word);

    void OnFirstRun() override { Begin(); }

    static void Describe(auto& tryout) {
        tryout.Needed("m_buttons", &ServicesTryout::m_buttons);
        tryout.Needed("m_told", &ServicesTryout::m_told);
        tryout.Needed("m_agePopup", &ServicesTryout::m_agePopup);
        tryout("AskAge", &ServicesTryout::AskAge);
        tryout("AskTerms", &ServicesTryout::AskTerms);
        tryout("AskAds", &ServicesTryout::AskAds);
        tryout("ShowInterstitial", &ServicesTryout::ShowInterstitial);
        tryout("Tell", &ServicesTryout::Tell);
    }

private:
    Routine Begin();
    Routine AskAgeRoutine();
    Routine InterstitialRoutine();

    Ref<Object> m_buttons;  // inactive until the services run
    Ref<Label> m_told;
    Ref<CoppaPopup> m_agePopup;  // a template
    InterstitialAdsLogic m_interstitials;
};
