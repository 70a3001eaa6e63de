/*
 * Lifts its canvas to the chosen sorting order, shows a question and closes with consent or
 * refusal. Both buttons end in Answer, which takes only the first press and logs it before
 * closing.
 */
#include "game/services/screens/consent/PersonalizedAdsPopup.h"

#include "engine/base/Log.h"
#include "engine/objects/Known.h"
#include "engine/scenes/Scenes.h"
#include "engine/ui/Canvas.h"
#include "game/configuration/ApplicationSettings.h"
#include "game/services/analytics/AnalyticsController.h"
#include "game/ui/Links.h"
#include "game/ui/back/BackHandler.h"
#include "game/ui/widgets/ShowHideController.h"

namespace Popups {

static const Known<PersonalizedAdsPopup> known("PersonalizedAdsPopup");

void PersonalizedAdsPopup::OnAuthored() {
    // Only reports a low value and leaves it as it is. OnCreate applies it unchanged.
    if (canvasSortingOrderOverride <= 1) Log::Error("Please set sorting order greater than 1");
}

void PersonalizedAdsPopup::OnCreate() {
    // The canvas belongs to an object above, so its order is set from here. Without one the popup
    // is still shown, in whatever order it has.
    if (auto* canvas = object().GetAbove<Canvas>())
        canvas->sortingOrder(canvasSortingOrderOverride);
    else
        Log::Error("No canvas found in parent");
    // The back key must close nothing behind the question. With nothing there it asks whether to leave.
    if (Find<BackHandler>()) object().Add<IgnoreBackButton>();
    Get<ShowHideController>()->Show();
    AnalyticsController::LogEvent(AnalyticsFlag::ServerEvent, "POPUP_POPUP_SHOWN",
                                  {{"type", "idfa_permission"}});
}

void PersonalizedAdsPopup::Answer(bool isAllowed) {
    if (isClosed()) return;
    // A refusal is logged as well, under the same event with the flag false.
    AnalyticsController::LogEvent(AnalyticsFlag::ServerEvent, "POPUP_POPUP_PRESSED",
                                  {{"type", "idfa_permission"}, {"idfa_permission", isAllowed}});
    Close(isAllowed ? EConsent::ACCEPT : EConsent::DENY);
}

void PersonalizedAdsPopup::OpenPrivacyPolicy() {
    Links::OpenInGame(ApplicationSettings::privacyPolicyLink);
}

}  // namespace Popups
