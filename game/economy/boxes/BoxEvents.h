#pragma once

#include "game/core/EventManager.h"

namespace Gacha {
class GachaBox;
}

namespace GameEvents {

/// A box opens on the screen, after so many reopenings in a row.
struct GachaOpened : GameEvent {
    GachaOpened(const Gacha::GachaBox& gacha, int gemsReopenAttempt, int keysReopenAttempt)
        : gacha(gacha), gemsReopenAttempt(gemsReopenAttempt), keysReopenAttempt(keysReopenAttempt) {}
    const Gacha::GachaBox& gacha;
    int gemsReopenAttempt;
    int keysReopenAttempt;
};

/// A video for more shards was watched to its end.
struct AdditionalRewardClaimed : GameEvent {};

}  // namespace GameEvents
