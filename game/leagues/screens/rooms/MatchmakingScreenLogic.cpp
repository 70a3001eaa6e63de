/*
 * Runs the search for an opponent. Enabling the object resets it, picks a random wait and asks the
 * server; the first name to arrive is kept, but the fight opens only when the wait is over. If no
 * name has come by then and the network is reachable, a local nickname is raised as the same
 * event.
 */
#include "game/leagues/screens/rooms/MatchmakingScreenLogic.h"

#include "engine/base/Random.h"
#include "engine/device/DeviceFacts.h"
#include "game/arena/modes/GameModeManager.h"
#include "game/configuration/Config.h"
#include "game/core/scenes/ScenesManager.h"
#include "game/leagues/LeagueEvents.h"
#include "game/leagues/StringsObject.h"
#include "game/network/ServerEvents.h"
#include "game/network/requests/ClientMessages.h"
#include "game/player/Player.h"
#include "game/ui/animation/FadeOut.h"

static const Known<MatchmakingScreenLogic> known("MatchmakingScreenLogic");

void MatchmakingScreenLogic::OnEnable() {
    const auto& settings = *Config::Settings();
    m_backButton->active(false);
    m_opponentName.clear();
    m_triggered = false;
    timeout = settings.mmTimeoutMin + Random::Game().Range(0.0f, settings.mmTimeoutDelta);
    // With a minimum of 5 and a delta of 3 the wait is 5 to 8 seconds and this is 9, so the button
    // never comes before the wait is over.
    backButtonTimeout = settings.mmTimeoutMin + settings.mmTimeoutDelta + 1;
    Log::In("gameplay").Info("MM timeout: {0}", timeout);
    Listen(this, &MatchmakingScreenLogic::OnLeagueOpponent);
    ClientMessages::GetLeagueOpponent();
}

void MatchmakingScreenLogic::OnLeagueOpponent(const Server::OnLeagueOpponent& opponent) {
    // Later answers are ignored, so the opponent cannot change once named.
    if (!m_opponentName.empty()) return;
    m_opponentName = opponent.name;
    if (auto* series = GameModeManager::Instance()) series->SetOpponentInfo({opponent.name, opponent.isVip});
}

void MatchmakingScreenLogic::OnFrame() {
    timeout -= Clock::frameTime();
    backButtonTimeout -= Clock::frameTime();
    if (m_triggered || timeout > 0) return;
    if (!m_opponentName.empty()) return Finish();
    if (DeviceFacts::Own().isNetworkReachable)
        EventManager::Raise(Server::OnLeagueOpponent(GetRandomNickname(), false));
    if (backButtonTimeout <= 0) m_backButton->active(true);
}

void MatchmakingScreenLogic::Finish() {
    m_triggered = true;
    // Raised before the scene changes, while the room plates can still take the fee.
    EventManager::Raise(MatchmakingFinished());
    ScenesManager::OpenGame();
}

Routine MatchmakingScreenLogic::OnBackPressed() {
    // Stops a second press as well as a press after Finish, and keeps OnFrame from opening the
    // fight during the fade.
    if (std::exchange(m_triggered, true)) co_return;
    co_await FadeOut(&object());
}

std::string MatchmakingScreenLogic::GetRandomNickname() const {
    return m_nicknames ? m_nicknames->GetRandomString(Player::passport().name) : "";
}
