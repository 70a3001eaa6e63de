#include "game/economy/boxes/GachaManager.h"

#include "engine/objects/Known.h"

static const Known<Gacha::GachaManager> known("GachaManager");
