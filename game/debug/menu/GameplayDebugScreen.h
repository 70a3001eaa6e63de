#pragma once

#include <vector>

#include "engine/objects/Component.h"

class ArenaController;
class DebugCarSettings;
class Dropdown;

/// The testers' panel in a fight: it pauses, and starts anew with the chosen arena, walls and machines.
class GameplayDebugScreen : public Component {
public:
    void Show();
    void Hide();
    void Apply();
    void OnHomePressed();
    void RestartGameWithNewSettings();

    // Places in the list of the walls' times, whose first entry keeps them away
    static int IndexFromTime(float seconds) { return seconds < 0 ? 0 : static_cast<int>(seconds) + 1; }
    static float TimeFromIndex(int index) { return static_cast<float>(index - 1); }

    static void Describe(auto& screen) {
        screen.Needed("m_content", &GameplayDebugScreen::m_content);
        screen.Needed("m_arenaController", &GameplayDebugScreen::m_arenaController);
        screen.Needed("m_carSettingsLeft", &GameplayDebugScreen::m_carSettingsLeft);
        screen.Needed("m_carSettingsRight", &GameplayDebugScreen::m_carSettingsRight);
        screen.Needed("m_arenasDropdown", &GameplayDebugScreen::m_arenasDropdown);
        screen.Needed("m_backgroundsDropdown", &GameplayDebugScreen::m_backgroundsDropdown);
        screen.Needed("m_dwDropdown", &GameplayDebugScreen::m_dwDropdown);
        screen("m_maxDW", &GameplayDebugScreen::m_maxDW);
        screen("Show", &GameplayDebugScreen::Show);
        screen("Hide", &GameplayDebugScreen::Hide);
        screen("Apply", &GameplayDebugScreen::Apply);
        screen("OnHomePressed", &GameplayDebugScreen::OnHomePressed);
    }

private:
    static constexpr int slots = 6;
    /// Even ones stand on the left.
    DebugCarSettings& Row(int slot) const;

    Ref<Object> m_content;
    Ref<ArenaController> m_arenaController;
    std::vector<Ref<DebugCarSettings>> m_carSettingsLeft;
    std::vector<Ref<DebugCarSettings>> m_carSettingsRight;
    Ref<Dropdown> m_arenasDropdown;
    Ref<Dropdown> m_backgroundsDropdown;
    Ref<Dropdown> m_dwDropdown;
    int m_maxDW = 25;  // seconds
};
