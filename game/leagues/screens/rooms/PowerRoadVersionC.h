#pragma once

#include "engine/objects/Component.h"

class CompetitiveRoomScroll;

/// The screen on which the player chooses a room.
class PowerRoadVersionC : public Component {
public:
    void OnBackButtonPressed();
    /// Straight into the fight, without fee or search.
    void OnFightPressed();

    void OnFirstRun() override;

    static void Describe(auto& screen) {
        screen.Needed("m_scroll", &PowerRoadVersionC::m_scroll);
        screen("OnBackButtonPressed", &PowerRoadVersionC::OnBackButtonPressed);
        screen("OnFightPressed", &PowerRoadVersionC::OnFightPressed);
    }

private:
    Ref<CompetitiveRoomScroll> m_scroll;
};
