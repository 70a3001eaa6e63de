/*
 * Shows the terms and logs that they were seen, then stores and logs the one answer there is,
 * which closes the popup as accepted. The two links open inside the game and don't count as an
 * answer.
 */
#include "game/services/screens/consent/LegalTermsPopup.h"

#include "engine/files/PreferenceStore.h"
#include "engine/objects/Known.h"
#include "game/configuration/ApplicationSettings.h"
#include "game/services/analytics/AnalyticsController.h"
#include "game/ui/Links.h"
#include "game/ui/widgets/ShowHideController.h"

namespace Popups {

static const Known<LegalTermsPopup> known("LegalTermsPopup");

void LegalTermsPopup::OnCreate() {
    Get<ShowHideController>()->Show();
    AnalyticsController::LogEvent(AnalyticsFlag::ServerEvent, "POPUP_POPUP_SHOWN", {{"type", "tos"}});
}

void LegalTermsPopup::OnButtonPressed() {
    // Without this a second press would store, close and log once more.
    if (isClosed()) return;
    // First, so that it reaches the disk together with the answer.
    PreferenceStore::SetInt("tos_shown", 1);
    Close(EConsent::ACCEPT);
    AnalyticsController::LogEvent(AnalyticsFlag::ServerEvent, "POPUP_POPUP_PRESSED", {{"type", "tos"}});
}

void LegalTermsPopup::OpenPrivacyPolicy() {
    Links::OpenInGame(ApplicationSettings::privacyPolicyLink);
}

void LegalTermsPopup::OpenTermsOfService() {
    Links::OpenInGame(ApplicationSettings::termsLink);
}

}  // namespace Popups
