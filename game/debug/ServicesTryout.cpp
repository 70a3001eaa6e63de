/*
 * Runs the consent questions and an interstitial ad from buttons, and collects the outcomes as
 * words in one label. The buttons stay inactive until the game has started and the ads are set up.
 */
#include "game/debug/ServicesTryout.h"

#include "game/services/ads/AdsManager.h"
#include "game/services/consent/UserConsentModule.h"
#include "game/start/ApplicationLoad.h"
#include "game/ui/popups/PopupsManager.h"

static const Known<ServicesTryout> known("ServicesTryout");

Routine ServicesTryout::Begin() {
    co_await Until(ApplicationLoad::isGameStarted);
    AdsManager::Setup();
    m_buttons->active(true);
}

void ServicesTryout::Tell(const std::string& word) {
    // Words are parted by a space, with none before the first: "a" and then "over" give "a over".
    m_told->text(m_told->text() + (m_told->text().empty() ? "" : " ") + word);
}

Routine ServicesTryout::AskAgeRoutine() {
    Tell((co_await PopupsManager::Show(*m_agePopup)).playerAgeRange);
}

void ServicesTryout::AskTerms() {
    // Clears the earlier answer before asking, so each press starts from no consent.
    UserConsentModule::legalTerms.ResetConsent();
    UserConsentModule::legalTerms.ShowPopupAsync().Forget();
}

void ServicesTryout::AskAds() {
    UserConsentModule::personalizedAds.ShowPopupAsync().Forget();
}

Routine ServicesTryout::InterstitialRoutine() {
    AdsManager::LoadInterstital();
    co_await RealSeconds(0.1);
    // Waits until the showing has ended, so "over" appears only after that.
    co_await m_interstitials.ShowInterstitials();
    Tell("over");
}
