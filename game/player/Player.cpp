#include "game/player/Player.h"

#include <thread>

#include "engine/device/Application.h"
#include "engine/objects/Known.h"
#include "engine/time/Frame.h"
#include "game/configuration/ApplicationSettings.h"
#include "game/core/ApplicationEvents.h"
#include "game/player/SaveController.h"

static const Known<Player> known("Player");

static const FrameWork save(Stage::Closing, [] {
    if (Player::Instance()) Player::Instance()->SaveChanges();
});

void Player::OnStart() {
    constexpr int last = 1000;  // after everybody who may still change something
    Application::paused.Add(last, this, &Player::Finish);
    Load();
}

void Player::OnDestroy() {
    Finish();
}

void Player::Load() {
    if (auto saved = SaveController::LoadPlayerData()) {
        playerData = std::move(*saved);
    } else {
        playerData.Reset();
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

void Player::SaveChanges() {
    if (!m_hasChanges || (m_writing && !m_writing.isDone())) return;
    m_hasChanges = false;
    m_writing = SaveController::SavePlayerDataAsync(playerData);
}

void Player::SaveImmediately() {
    AwaitWriting();
    m_writing = {};
    m_hasChanges = false;
    SaveController::SavePlayerData(playerData);
}

/// So that an earlier state never comes last.
void Player::AwaitWriting() {
    while (m_writing && !m_writing.isDone()) std::this_thread::yield();
}

void Player::Finish() {
    AwaitWriting();
    bool isWritten = !m_writing || (!m_writing.hasFailed() && m_writing.Result());
    if (m_hasChanges || !isWritten) SaveImmediately();
}

void Player::ResetProfile() {
    if (ApplicationSettings::configuration == Configuration::Production) return;
    Instance()->playerData.Reset();
    Instance()->m_hasChanges = true;
    Instance()->Validate();
    EventManager::Raise(ProfileReset());
    EventManager::Raise(ProfileUpdated(true, true));
}
