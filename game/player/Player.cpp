/*
 * Holds the one record of saved data and brings it to the disk. `OnStart` loads and completes it;
 * later `Save` sets `m_hasChanges`, and the end of the frame hands the bytes to a worker. Pausing,
 * quitting and a forced save write within the call. One write runs at a time: both ways first
 * collect its outcome through `AwaitWriting` and `Wrote`, which sets the flag again after a
 * failure.
 */
#include "game/player/Player.h"

#include <thread>

#include "engine/device/Application.h"
#include "engine/objects/Known.h"
#include "engine/time/Clock.h"
#include "engine/time/Frame.h"
#include "game/configuration/ApplicationSettings.h"
#include "game/core/ApplicationEvents.h"
#include "game/player/SaveController.h"

static const Known<Player> known("Player");

static const FrameWork save(Stage::Closing, [] {
    if (Player::Instance()) Player::Instance()->SaveChanges();
});

/// A counter at the very end of its range would run over with the next fight.
constexpr int most = std::numeric_limits<int>::max() - 1'000'000;

template <class Record>
static void LeaveRoomToCount(Record& record, int least = -most) {
    // Looks only at direct `int` fields, so a record within a record needs its own call, as
    // `level` does. The highest value left is 2,147,483,647 - 1,000,000 = 2,146,483,647.
    for (const Field& field : TypeOf<Record>().record()->fields())
        if (field.type == &TypeOf<int>()) {
            int& counter = *static_cast<int*>(field.Address(&record));
            counter = std::clamp(counter, least, most);
        }
}

/// With less than nothing every room would stay locked.
static void RaiseToZero(PlayerData& data) {
    LeaveRoomToCount(data.progress, 0);
    LeaveRoomToCount(data.progress.level, 0);
    for (auto& [currency, amount] : data.progress.currencies) amount = std::max(amount, 0);
    for (CarData& car : data.cars.writeableData()) LeaveRoomToCount(car, 0);
}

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
        RaiseToZero(playerData);
        LeaveRoomToCount(playerData.analytics);
        LeaveRoomToCount(playerData.ads);
        // A 64-bit field, which the walk over `int` fields passes by.
        int64_t& refilling = playerData.progress.regularKeysTimestamp;
        refilling = std::max<int64_t>(refilling, 0);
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

bool Player::Save(bool forced) {
    Instance()->m_hasChanges = true;
    return forced && Instance()->SaveImmediately();
}

void Player::SaveChanges() {
    if (m_writing && !m_writing.isDone()) return;
    // The task is done, so this doesn't wait. It must come before the test of `m_hasChanges`,
    // which a failed write sets again.
    AwaitWriting();
    if (!m_hasChanges || Clock::realTime() < m_nextTry) return;
    m_hasChanges = false;
    m_writing = SaveController::SavePlayerDataAsync(playerData);
}

bool Player::SaveImmediately() {
    AwaitWriting();
    // Cleared before `Wrote`, which sets it again if this write fails too.
    m_hasChanges = false;
    Wrote(SaveController::SavePlayerData(playerData));
    return !m_hasChanges;
}

/// So that an earlier state never comes last.
void Player::AwaitWriting() {
    if (!m_writing) return;
    while (!m_writing.isDone()) std::this_thread::yield();
    Wrote(!m_writing.hasFailed() && m_writing.Result());
    m_writing = {};
}

void Player::Wrote(bool isWritten) {
    constexpr double pause = 3;
    // `m_nextTry` is 0 while no failure is pending, so a row of failures raises one event. After a
    // failure at 20.0 `SaveChanges` tries again from 23.0 on.
    const bool failsAnew = !isWritten && m_nextTry == 0;
    m_nextTry = isWritten ? 0 : Clock::realTime() + pause;
    m_hasChanges |= !isWritten;
    isFailureUntold = failsAnew || (isFailureUntold && !isWritten);
    if (failsAnew) EventManager::Raise(SavingFailed());
}

void Player::Finish() {
    AwaitWriting();
    if (m_hasChanges) SaveImmediately();
}

void Player::ResetProfile() {
    if (ApplicationSettings::configuration == Configuration::Production) return;
    Instance()->playerData.Reset();
    Instance()->m_hasChanges = true;
    // The reset leaves the wallet empty; this fills it from the balance data before the events are
    // raised.
    Instance()->Validate();
    EventManager::Raise(ProfileReset());
    EventManager::Raise(ProfileUpdated(true, true));
}
