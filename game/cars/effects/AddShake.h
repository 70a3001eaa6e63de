/*
 * Carries a request to shake the camera: how strongly, and with which delay, None unless given.
 */
#pragma once

#include "game/core/EventManager.h"

/// The match camera shall shake.
struct AddShake : GameEvent {
    // None is 4, so a zeroed value means Small and not stillness.
    enum class ShakeAmount { Small = 0, Medium = 1, Strong = 2, carExplosion = 3, None = 4 };
    enum class Delay { None = 0, CarExplosion = 1 };

    explicit AddShake(ShakeAmount shakeAmount, Delay delay = Delay::None)
        : shakeAmount(shakeAmount), delay(delay) {}
    ShakeAmount shakeAmount;
    Delay delay;
};
