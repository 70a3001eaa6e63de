/*
 * Opens the road's scene and hands over a callback that logs the screen as shown, with a button
 * press as the reason.
 */
#include "game/garage/screens/road/XpRoadOpener.h"

#include "engine/objects/Known.h"
#include "game/core/scenes/ScenesManager.h"
#include "game/services/analytics/AnalyticsController.h"

static const Known<XpRoadOpener> known("XpRoadOpener");

void XpRoadOpener::Open() {
    ScenesManager::OpenXpRoad([] {
        AnalyticsController::LogEvent(AnalyticsFlag::ServerEvent, "SCREEN_SCREEN_SHOWN",
                                      {{"type", "reputation_road"}, {"reason", "button_pressed"}});
    });
}
