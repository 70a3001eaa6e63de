#pragma once

#include <map>
#include <string>

#include "game/arena/ArenaController.h"

class Dropdown;
class Toggle;

/// A row of the testers' panel: their choices for one side of a fight.
class DebugCarSettings : public Component {
public:
    struct DebugSettingsForCar {
        std::string carId;
        int level = 0;  // zero-based
        bool inverted = false;
        ArenaController::ControlType controlType = ArenaController::ControlType::Player;
        std::map<std::string, int> boosters;
    };

    /// Shows the machine that has this place, counted from 0.
    void Init(int slot, const ArenaController& arena);
    DebugSettingsForCar GetSettings() const;
    static const std::vector<ArenaController::ControlType>& GetControlTypes();

    static void Describe(auto& row) {
        row.Needed("m_presetSelection", &DebugCarSettings::m_presetSelection);
        row.Needed("m_levelSelection", &DebugCarSettings::m_levelSelection);
        row.Needed("m_controlDropdown", &DebugCarSettings::m_controlDropdown);
        row.Needed("m_inversedVisualsToggle", &DebugCarSettings::m_inversedVisualsToggle);
        row("m_scroll", &DebugCarSettings::m_scroll);
    }

private:
    Ref<Dropdown> m_presetSelection;  // begins with the empty choice
    Ref<Dropdown> m_levelSelection;
    Ref<Dropdown> m_controlDropdown;
    Ref<Toggle> m_inversedVisualsToggle;
    Ref<Object> m_scroll;
    int m_player = 0;
};

/// What a developer wants of the next fight.
struct GameplayDebugSettings {
    std::map<int, DebugCarSettings::DebugSettingsForCar> debugCarSettings;  // by side, from 0
    std::string forcedArena;
    std::string forcedBackground;
    float deathWallTimer = -1;  // a negative time leaves the walls where they are
};
