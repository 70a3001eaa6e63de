#pragma once

#include <vector>

#include "engine/time/Task.h"
#include "game/ui/back/BackHandler.h"

/// Hands the phone's back key to the newest part of the interface that can take it, and asks whether to leave
/// the game when there is none.
class BackButtonController : public Component {
public:
    // Without a controller these do nothing.
    static void Register(BackHandler& handler);
    static void Unregister(BackHandler& handler);
    static void Quit();

    void OnCreate() override;
    void OnFrame() override;

    /// A button binds `Quit` through any template that holds this component: "@room/name.Quit".
    static void Describe(auto& controller) { controller("Quit", &BackButtonController::OnQuit); }

private:
    void OnQuit() const { Quit(); }
    /// Like a touch, a press belongs to the loading veil or the last picture if one of them was there at its
    /// beginning or its end.
    bool IsVeiled();
    /// Whether anybody took the key or stands in its way.
    bool InvokeHandler();
    Task<> AskToLeave();

    std::vector<Ref<BackHandler>> m_backHandlers;  // the oldest first
    bool m_inExitPopup = false;
    bool m_wasVeiled = false;

    static Ref<BackButtonController> m_instance;
};
