/*
 * Takes the player from connection to login. A connection or a profile reset leads to
 * Authenticate, which logs in if there is a user id and registers otherwise; the answer to the
 * registration then leads to LogIn. Only the arriving profile marks the login as done.
 */
#include "game/network/requests/ServerAuthorization.h"

#include "engine/base/Log.h"
#include "engine/objects/Known.h"
#include "game/leagues/CompetitiveLeagueController.h"
#include "game/network/Account.h"
#include "game/network/connection/ServerAccessor.h"
#include "game/network/requests/ClientMessages.h"
#include "game/player/Player.h"
#include "game/store/offers/OffersManager.h"

static const Known<ServerAuthorization> known("ServerAuthorization");

void ServerAuthorization::OnEnable() {
    Listen(this, &ServerAuthorization::OnConnected);
    Listen(this, &ServerAuthorization::OnProfileReset);
    Listen(this, &ServerAuthorization::OnRegister);
    Listen(this, &ServerAuthorization::OnProfile);
}

bool ServerAuthorization::IsLoggedIn() {
    // Losing the connection does not clear m_didLogIn, only the next LogIn does, so the connection
    // is asked as well.
    return Instance() && Instance()->m_didLogIn && ServerAccessor::connected();
}

bool ServerAuthorization::IsRegistered() {
    return !Account::UserId().empty();
}

void ServerAuthorization::Authenticate() {
    if (IsRegistered()) return LogIn();
    if (!Player::passport().uuid.empty() || !Player::passport().secretToken.empty())
        Log::In("network").Warning("the saved account is damaged: the player registers anew");
    ClientMessages::Register();
}

void ServerAuthorization::LogIn() {
    m_didLogIn = false;
    DelayedInit();
    // False until a profile has arrived in this session, true for the logins after that.
    ClientMessages::Login(m_didLogInThisSession);
}

void ServerAuthorization::DelayedInit() {
    if (std::exchange(m_initedThisSession, true)) return;
    Create<OffersManager>("Offers Manager");
    Create<CompetitiveLeagueController>("Competitive League Controller");
}
