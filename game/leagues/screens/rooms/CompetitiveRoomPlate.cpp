#include "game/leagues/screens/rooms/CompetitiveRoomPlate.h"

#include "game/garage/levels/PlayerLevels.h"

CompetitiveRoomPlate::PlateState CompetitiveRoomPlate::GetState(const ConfigLoader::CompetitiveRooms* room) {
    bool isOpen = room && PlayerLevels::current() && PlayerLevels::experience() >= room->unlockReputation;
    return isOpen ? PlateState::Active : PlateState::Locked;
}
