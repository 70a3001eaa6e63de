#pragma once

#include "engine/objects/Component.h"

class CompetitiveRoomScroll;

/// The screen on which the player chooses a room.
class PowerRoadVersionC : public Component {
public:
    void Close();
    /// Straight into the fight, without fee or search.
    void StartFight();

    void OnBackButtonPressed() { Close(); }
    void OnFightPressed() { StartFight(); }

    void OnFirstRun() override;

    static void Describe(auto& screen) {
        screen.Needed("m_scroll", &PowerRoadVersionC::m_scroll);
        screen("Close", &PowerRoadVersionC::Close);
        screen("StartFight", &PowerRoadVersionC::StartFight);
        screen("OnBackButtonPressed", &PowerRoadVersionC::OnBackButtonPressed);
        screen("OnFightPressed", &PowerRoadVersionC::OnFightPressed);
    }

private:
    Ref<CompetitiveRoomScroll> m_scroll;
};
