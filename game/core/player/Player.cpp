/*
 * Loads, completes and saves the player's data. Changes are only marked in `m_hasChanges`;
 * `SavePending` runs at the closing stage of a frame, on pause and on destruction, and writes if
 * the mark is set.
 */
#include "game/core/player/Player.h"

#include "engine/device/Application.h"
#include "engine/objects/Known.h"
#include "engine/time/Frame.h"
#include "game/configuration/ApplicationSettings.h"
#include "game/core/ApplicationEvents.h"
#include "game/core/player/SaveController.h"

static const Known<Player> known("Player");

namespace {

/// After everybody who may still change something.
constexpr int savePlace = 1000;

const FrameWork save(Stage::Closing, [] {
    // Does nothing in frames that have no player.
    if (Player::Instance()) Player::Instance()->SavePending();
});

}  // namespace

void Player::OnStart() {
    Application::paused.Add(savePlace, this, &Player::SavePending);
    Load();
}

void Player::OnDestroy() {
    SavePending();
}

void Player::Load() {
    if (auto saved = SaveController::LoadPlayerData()) {
        playerData = std::move(*saved);
    } else {
        playerData.Reset();
        // Gets the new profile written even if nothing else changes.
        m_hasChanges = true;
    }
    Validate();
}

void Player::Validate() {
    playerData.analytics.Validate();
    if (playerData.progress.Validate()) m_hasChanges = true;
}

void Player::Save(bool forced) {
    Instance()->m_hasChanges = true;
    if (forced) Instance()->SaveImmediately();
}

void Player::SaveImmediately() {
    // Keeps a forced save from being repeated at the end of the frame; a later `Save` sets the
    // mark again.
    m_hasChanges = false;
    SaveController::SavePlayerData(playerData);
}

void Player::SavePending() {
    if (m_hasChanges) SaveImmediately();
}

void Player::ResetProfile() {
    if (ApplicationSettings::configuration == Configuration::Production) return;
    Instance()->playerData.Reset();
    Instance()->m_hasChanges = true;
    // Comes before the events, so that whoever handles them finds completed data.
    Instance()->Validate();
    EventManager::Raise(ProfileReset());
    EventManager::Raise(ProfileUpdated(true, true));
}
