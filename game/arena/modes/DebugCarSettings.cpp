/*
 * Translates between a fight's state and the choices of a debug row. Init fills the dropdowns and
 * selects what the car in the slot has now; GetSettings turns the selected indices back into
 * values. Both rely on the same list orders, so Init has to run first.
 */
#include "game/arena/modes/DebugCarSettings.h"

#include "engine/ui/Dropdown.h"
#include "engine/ui/Toggle.h"
#include "game/cars/body/Car.h"
#include "game/configuration/Config.h"

static const Known<DebugCarSettings> known("DebugCarSettings");

const std::vector<ArenaController::ControlType>& DebugCarSettings::GetControlTypes() {
    using enum ArenaController::ControlType;
    // This order is also that of the dropdown, whose index GetSettings looks up here.
    static const std::vector m_controlTypes = {Player, AI, Off};
    return m_controlTypes;
}

void DebugCarSettings::Init(int slot, const ArenaController& arena) {
    m_player = slot;
    const Car* car = arena.GetCar(slot);
    std::vector<std::string> presets = {""}, levels, drivers;
    int preset = 0;
    for (const std::string& id : Config::Settings()->presetCarIds) {
        const auto* row = Config::Instance()->GetPresetSettings(id);
        // Taken before the push, the size is the index that this id is about to get; the empty
        // choice at 0 shifts the first preset to 1.
        if (car && car->_carId() == id) preset = static_cast<int>(presets.size());
        presets.push_back(row ? row->analyticsId : id);
    }
    m_presetSelection->options(std::move(presets));
    m_presetSelection->SetQuietly(preset);
    for (size_t level = 1; level <= Config::MachineProgression().size(); ++level)
        levels.push_back(std::to_string(level));
    m_levelSelection->options(std::move(levels));
    m_levelSelection->SetQuietly(car ? car->level() : 1);
    for (auto type : GetControlTypes()) drivers.emplace_back(EnumName(type));
    // The slot counts from 0, but GetControlType is asked with a side that counts from 1.
    m_controlDropdown->Fill(std::move(drivers), EnumName(arena.GetControlType(slot + 1)));
    if (m_scroll) m_scroll->active(false);
    m_inversedVisualsToggle->SetQuietly(car && car->isMirrorOpponent());
}

DebugCarSettings::DebugSettingsForCar DebugCarSettings::GetSettings() const {
    auto preset = static_cast<size_t>(m_presetSelection->index());
    // Takes back the shift by the empty choice: index 3 is presetCarIds[2], and index 0 gives an
    // empty id. The boosters stay empty.
    return {.carId = preset < 1 ? "" : Config::Settings()->presetCarIds.at(preset - 1),
            .level = m_levelSelection->index(),
            .inverted = m_inversedVisualsToggle->value(),
            .controlType = GetControlTypes().at(static_cast<size_t>(m_controlDropdown->index()))};
}
