#pragma once

#include "game/core/Service.h"

/// Hands over what the back end sends the player.
class ParcelManager : public Service<ParcelManager> {};
