#include "game/store/screens/vip/VIPSceneOpener.h"

#include "game/core/scenes/ScenesManager.h"

static const Known<VIPSceneOpener> known("VIPSceneOpener");

void VIPSceneOpener::Open() {}
