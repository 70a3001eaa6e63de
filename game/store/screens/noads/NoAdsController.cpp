/*
 * Decides whether the no-ads popup may open by itself, and saves the time when it does. needToShow
 * reads the time that InnerShow writes, so the pause counts from the last automatic showing.
 */
#include "game/store/screens/noads/NoAdsController.h"

#include "engine/base/Log.h"
#include "engine/objects/Known.h"
#include "game/configuration/Config.h"
#include "game/player/Player.h"
#include "game/services/analytics/UtcSeconds.h"
#include "game/store/purchases/StoreController.h"
#include "game/ui/popups/PopupsManager.h"

static const Known<NoAdsController> known("NoAdsController");

bool NoAdsController::needToShow() {
    if (Player::ads().noAdsPurchased || !Player::progress().m_isNotFirstSession || m_checkedThisSession)
        return false;
    if (!IsMainMenuOnTop()) return false;
    if (!StoreController::isInitialized()) {
        Log::Info("no ads not shown because store is not inited");
        return false;
    }
    // Set before the pause is measured, so a refusal for too short a pause also holds for the rest
    // of the run. A covered menu or a store that is not ready returns earlier and can be tried
    // again.
    m_checkedThisSession = StoreController::Instance();
    int64_t& last = Player::ads().noAdsShowTimestamp;
    last = std::min(last, UtcSeconds());  // the clock may have been ahead once
    if (last <= 0) return true;
    auto pause = static_cast<double>(UtcSeconds() - last);
    return pause > Config::AdSettings()->noAdsForcedDelay.secondsValue;
}

Task<> NoAdsController::InnerShow() {
    // Saved before the popup opens, so that leaving the game while it is open still counts as a
    // showing.
    Player::ads().noAdsShowTimestamp = UtcSeconds();
    Player::Save();
    co_await PopupsManager::Show(*m_popupTemplate);
}
