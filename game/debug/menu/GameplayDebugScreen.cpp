/*
 * Fills a panel from the fight that is running and turns the choices made there into settings for
 * a new one. Show asks for a pause and loads the lists and rows; Apply gives the pause back
 * through Hide, then hands everything chosen to the GameModeManager.
 */
#include "game/debug/menu/GameplayDebugScreen.h"

#include "engine/ui/Dropdown.h"
#include "game/arena/CustomArena.h"
#include "game/arena/modes/DebugCarSettings.h"
#include "game/arena/modes/GameModeManager.h"
#include "game/configuration/Config.h"

static const Known<GameplayDebugScreen> known("GameplayDebugScreen");

static std::vector<std::string> IdsOf(const auto& rows) {
    std::vector<std::string> ids;
    for (const auto& row : rows) ids.push_back(row.uniqId);
    return ids;
}

// Slot 3 is the right list's row 1. Six slots need three rows on each side, or at() throws.
DebugCarSettings& GameplayDebugScreen::Row(int slot) const {
    return *(slot % 2 == 0 ? m_carSettingsLeft : m_carSettingsRight).at(static_cast<size_t>(slot / 2));
}

void GameplayDebugScreen::Show() {
    m_content->active(true);
    m_arenaController->RequestPause(true);
    const CustomArena* arena = m_arenaController->Arena();
    m_arenasDropdown->Fill(IdsOf(Config::Arenas()), arena ? arena->object().name() : "");
    m_backgroundsDropdown->Fill(IdsOf(Config::ArenaBackgrounds()),
                                arena ? arena->CustomBackgroundName() : "");
    // Entry 0 switches the timer off, so n seconds stand at n + 1: a maximum of 25 gives 27
    // entries.
    std::vector<std::string> times = {"disable"};
    for (int seconds = 0; seconds <= m_maxDW; ++seconds) times.push_back(Format("{0} s", seconds));
    m_dwDropdown->options(std::move(times));
    // Fractions are cut off: 7.9 selects entry 8, "7 s".
    m_dwDropdown->SetQuietly(IndexFromTime(m_arenaController->GetDWTime()));
    for (int slot = 0; slot < slots; ++slot) Row(slot).Init(slot, *m_arenaController);
}

void GameplayDebugScreen::Hide() {
    m_content->active(false);
    m_arenaController->RequestPause(false);
}

void GameplayDebugScreen::Apply() {
    Hide();
    RestartGameWithNewSettings();
}

void GameplayDebugScreen::OnHomePressed() {
    m_arenaController->ExitGameScene(true);
}

void GameplayDebugScreen::RestartGameWithNewSettings() {
    GameplayDebugSettings settings;
    // A slot without a car id gets no entry in the settings.
    for (int slot = 0; slot < slots; ++slot)
        if (auto car = Row(slot).GetSettings(); !car.carId.empty()) settings.debugCarSettings[slot] = car;
    settings.forcedArena = m_arenasDropdown->chosen();
    settings.forcedBackground = m_backgroundsDropdown->chosen();
    // Entry 0 becomes -1, which IndexFromTime reads back as 0.
    settings.deathWallTimer = TimeFromIndex(m_dwDropdown->index());
    GameModeManager::Instance()->ApplyDebugSettings(settings);
}
