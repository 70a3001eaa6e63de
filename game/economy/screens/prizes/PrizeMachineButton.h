/*
 * Declares a button that redraws itself on three events and can be asked about the machine without
 * an instance. The static methods use none of its fields, and the handlers all lead to
 * `UpdateVisual`.
 */
#pragma once

#include "engine/objects/Component.h"
#include "engine/time/Task.h"

// Names are enough here, since the types appear only inside `Ref` or as references; code that uses
// their members needs the full headers.
class ClipPlayer;
class Label;
class Slider;
struct ConfigChanged;
struct PrizeMachinePlayed;
namespace GameEvents {
struct DebugVictoriesAdded;
}

/// Counts the wins towards the prize machine, and opens it or says what is missing.
class PrizeMachineButton : public Component {
public:
    static bool NeedToShow();
    static bool CanOpen();
    void UpdateVisual();
    void OnClick();
    static void OpenPrizeMachineMenu();
    /// Says how many wins it takes; ends when the player has read it.
    static Task<> OpenInfoPopup();

    void OnEnable() override;

    static void Describe(auto& button) {
        button.Needed("m_currentText", &PrizeMachineButton::m_currentText);
        button.Needed("m_maxText", &PrizeMachineButton::m_maxText);
        button.Needed("m_progressBar", &PrizeMachineButton::m_progressBar);
        button.Needed("m_raysVisual", &PrizeMachineButton::m_raysVisual);
        button.Needed("m_badgeVisual", &PrizeMachineButton::m_badgeVisual);
        button.Needed("m_raysAnimation", &PrizeMachineButton::m_raysAnimation);
        button.Needed("m_cardsReady", &PrizeMachineButton::m_cardsReady);
        button("OnClick", &PrizeMachineButton::OnClick);
    }

private:
    // The handlers ignore what the event says, because the refresh reads everything again. Their
    // parameter types matter all the same: `Listen` is given no other sign of which event is
    // meant.
    void OnVictoriesAdded(const GameEvents::DebugVictoriesAdded&) { UpdateVisual(); }
    void OnPlayed(const PrizeMachinePlayed&) { UpdateVisual(); }
    void OnConfigChanged(const ConfigChanged&) { UpdateVisual(); }

    Ref<Label> m_currentText;
    Ref<Label> m_maxText;
    Ref<Slider> m_progressBar;
    Ref<Object> m_raysVisual;
    Ref<Object> m_badgeVisual;
    Ref<ClipPlayer> m_raysAnimation;
    Ref<ClipPlayer> m_cardsReady;
};
