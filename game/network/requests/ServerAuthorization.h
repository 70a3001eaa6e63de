#pragma once

#include "game/core/ApplicationEvents.h"
#include "game/core/Service.h"
#include "game/network/ServerEvents.h"

/// Gets the player an account at the back end, and logs in on every connection.
class ServerAuthorization : public Service<ServerAuthorization> {
public:
    /// Whether the back end takes requests now.
    static bool IsLoggedIn();

    void OnEnable() override;

private:
    void OnConnected(const ApplicationEvents::ConnectedToServer&) { Authenticate(); }
    void OnProfileReset(const ProfileReset&) { Authenticate(); }
    void OnRegister(const Server::OnRegister&) { LogIn(); }
    void OnProfile(const Server::OnProfile&) { m_didLogIn = m_didLogInThisSession = true; }

    static bool IsRegistered();
    void Authenticate();
    void LogIn();
    void DelayedInit();

    bool m_didLogIn = false;
    bool m_didLogInThisSession = false;
    bool m_initedThisSession = false;
};
