/*
 * Asks the player for a consent and keeps the answer, both in memory and in the preferences.
 * ShowPopupWithResult copies the popup onto a canvas of its own, waits for the answer, stores it
 * and then fires onClose. The two areas differ in when they ask, in their default and in whether
 * they tell analytics.
 */
#include "game/services/consent/AConsentArea.h"

#include "engine/files/PreferenceStore.h"
#include "engine/objects/EnumNames.h"
#include "engine/scenes/Scenes.h"
#include "game/core/tracking/ModuleLog.h"
#include "game/player/Player.h"
#include "game/services/consent/UserConsentSettings.h"
#include "game/ui/effects/Afterimage.h"

namespace VModules::UserConsent {

bool AConsentArea::consent() const {
    // The default counts only while nothing is stored. Just 1 means yes; any other number reads as
    // a refusal.
    if (!m_cachedConsent) m_cachedConsent = PreferenceStore::GetInt(playerPrefsKey(), defaultConsent()) == 1;
    return *m_cachedConsent;
}

void AConsentArea::consent(bool value) {
    m_cachedConsent = value;
    PreferenceStore::SetInt(playerPrefsKey(), value);
    // A refusal that got lost would read as a yes.
    PreferenceStore::Flush();
}

Task<EConsent> AConsentArea::ShowPopupWithResult() {
    UserConsentDebug::Log("{0} shown", logName());
    onOpen();
    Ref<Object> canvas = &Copy(UserConsentSettings::Own().canvas());
    canvas->name("User Consent Canvas");
    // No scene that closes meanwhile takes the question away.
    Scenes::MakePersistent(*canvas);
    AUserConsentPopup& shown = Copy(popup(), canvas);
    shown.object().name(popup().object().name());

    EConsent answer = co_await shown.WaitUntilClosed();
    // A cancel stores nothing, so whatever held before still holds.
    if (answer != EConsent::CANCEL) consent(answer == EConsent::ACCEPT);
    UserConsentDebug::Log("{0} button pressed: {1}", logName(), EnumName(answer));
    const auto afterimage = Afterimage::Hold();
    Destroy(canvas);
    onClose();
    co_return answer;
}

Task<> LegalTerms::ShowPopupAsync() {
    // Asks once and doesn't insist: after a refusal or a cancel the task ends with consent() still
    // false.
    if (!consent()) co_await ShowPopupWithResult();
}

const AUserConsentPopup& LegalTerms::popup() const {
    return UserConsentSettings::Own().legalTermsPopup();
}

Task<> PersonalizedAds::ShowPopupAsync() {
    UserConsentTracker& tracker = UserConsentSettings::Own().tracker();
    tracker.TrackShown("personalized_ads");
    tracker.TrackClicked("personalized_ads", co_await ShowPopupWithResult());
}

bool PersonalizedAds::defaultConsent() const {
    // Yes without a player or if the popup was never shown; once shown, the save decides. Shown
    // and refused gives false.
    return !Player::Instance() || !Player::ads().consentPopupShown || Player::ads().consentGiven;
}

const AUserConsentPopup& PersonalizedAds::popup() const {
    return UserConsentSettings::Own().personalizedAdsPopup();
}

}  // namespace VModules::UserConsent
