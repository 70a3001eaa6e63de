#include "game/services/consent/UserConsentModule.h"

#include "engine/base/Format.h"
#include "engine/files/PreferenceStore.h"
#include "game/configuration/ApplicationSettings.h"
#include "game/core/localization/Localization.h"
#include "game/services/analytics/AnalyticsController.h"
#include "game/ui/popups/PopupsManager.h"

LegalTerms UserConsentModule::legalTerms;
PersonalizedAds UserConsentModule::personalizedAds;
AAdvertisingIdentifier UserConsentModule::advertisingIdentifier;

namespace {

void LogPopup(const char* event, const char* type) {
    AnalyticsController::LogEvent(AnalyticsFlag::ServerEvent, event, {{"type", type}});
}

}  // namespace

bool AConsentArea::consent() const {
    return PreferenceStore::GetInt(playerPrefsKey(), defaultConsent()) == 1;
}

void AConsentArea::consent(bool value) {
    PreferenceStore::SetInt(playerPrefsKey(), value);
}

Task<> LegalTerms::ShowPopupAsync() {
    if (consent()) co_return;
    TextPopupContent content;
    content.titleId(LocalizationAlias::TOS_POPUP_TITLE);
    content.text(Format(Localization::GetText(LocalizationAlias::TOS_POPUP_DESCRIPTION),
                        ApplicationSettings::termsLink, ApplicationSettings::privacyPolicyLink));
    content.singleButtonId(LocalizationAlias::ACCEPT_BUTTON);
    content.hasCloseButton = false;
    LogPopup("POPUP_POPUP_SHOWN", "tos");
    // Nobody plays without having accepted.
    while ((co_await PopupsManager::ShowTextPopup(content)).pressedButton != BasePopupButtonType::Single) {
    }
    LogPopup("POPUP_POPUP_PRESSED", "tos");
    consent(true);
    PreferenceStore::SetInt("tos_shown", 1);
}

Task<> PersonalizedAds::ShowPopupAsync() {
    TextPopupContent content;
    content.titleId(LocalizationAlias::ADS_POPUP_TITLE);
    content.textId(LocalizationAlias::ADS_POPUP_SUBTITLE);
    content.doubleLeftButtonId(LocalizationAlias::DENY_BUTTON);
    content.doubleRightButtonId(LocalizationAlias::ACCEPT_BUTTON);
    content.hasCloseButton = false;
    TextPopup::Result answer;
    // A touch beside the popup is no answer.
    while (answer.pressedButton == BasePopupButtonType::Close)
        answer = co_await PopupsManager::ShowTextPopup(content);
    consent(answer.pressedButton == BasePopupButtonType::DoubleRight);
}
