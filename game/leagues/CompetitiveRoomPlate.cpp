/*
 * Decides whether a room's plate looks open; a missing room or no current player level counts as
 * locked.
 */
#include "game/leagues/CompetitiveRoomPlate.h"

#include "game/garage/PlayerLevels.h"

CompetitiveRoomPlate::PlateState CompetitiveRoomPlate::GetState(const ConfigLoader::CompetitiveRooms* room) {
    bool isOpen = room && PlayerLevels::current() && PlayerLevels::experience() >= room->unlockReputation;
    return isOpen ? PlateState::Active : PlateState::Locked;
}
