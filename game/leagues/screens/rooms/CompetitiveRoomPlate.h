#pragma once

#include "game/configuration/document/ConfigData.h"

/// A room as the player meets it.
class CompetitiveRoomPlate {
public:
    enum class PlateState { Active = 0, Locked = 1 };

    static PlateState GetState(const ConfigLoader::CompetitiveRooms* room);
};
