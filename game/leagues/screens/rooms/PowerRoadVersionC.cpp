/*
 * Prepares the room screen on its first run and leaves it for the menu or the fight.
 */
#include "game/leagues/screens/rooms/PowerRoadVersionC.h"

#include "game/arena/modes/GameModeManager.h"
#include "game/core/scenes/ScenesManager.h"
#include "game/leagues/screens/rooms/CompetitiveRoomScroll.h"

static const Known<PowerRoadVersionC> known("PowerRoadVersionC");

void PowerRoadVersionC::OnFirstRun() {
    // An existing manager is reused. The mode is set before the scroll builds its rooms.
    if (!GameModeManager::Instance()) Create<GameModeManager>("CompetitiveLeagueModeManager");
    GameModeManager::Instance()->GameMode(GameMode::CompetitiveLeague);
    m_scroll->Init();
}

void PowerRoadVersionC::Close() {
    ScenesManager::OpenMainMenu();
}

void PowerRoadVersionC::StartFight() {
    ScenesManager::OpenGame();
}
