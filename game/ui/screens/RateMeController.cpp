/*
 * Decides when to ask for a rating and logs the showing and the button press. The question needs
 * the main menu on top, a status of 0 and enough fights; once it has closed, the status becomes 1
 * and is saved.
 */
#include "game/ui/screens/RateMeController.h"

#include "engine/objects/Known.h"
#include "game/configuration/Config.h"
#include "game/player/Player.h"
#include "game/services/analytics/AnalyticsController.h"
#include "game/ui/Links.h"
#include "game/ui/popups/PopupsManager.h"

static const Known<RateMeController> controller("RateMeController");
static const Known<RateMeButtonController> button("RateMeButtonController");

static void LogRateMe(const char* event) {
    AnalyticsController::LogEvent(AnalyticsFlag::ServerEvent, event, {{"type", "rate_me"}});
}

bool RateMeController::needToShow() {
    return IsMainMenuOnTop() && Player::progress().rateMeStatus == 0 &&
           Player::analytics().competitive_league_fights >= Config::Settings()->rateMeFights;
}

Task<> RateMeController::InnerShow() {
    LogRateMe("POPUP_POPUP_SHOWN");
    co_await PopupsManager::Show(*m_rateMePopupTemplate);
    // Reached only after the popup has closed; if showing it throws, the status stays 0 and the
    // question can come again.
    Player::progress().rateMeStatus = 1;
    Player::Save();
}

void RateMeButtonController::OnButtonPressed() {
    LogRateMe("POPUP_POPUP_PRESSED");
    Links::OpenStorePage();
}
