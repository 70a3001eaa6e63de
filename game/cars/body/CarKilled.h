#pragma once

#include "engine/objects/Ref.h"
#include "game/core/EventManager.h"

class Car;

/// A car has lost all its health and is about to fall apart.
struct CarKilled : GameEvent {
    explicit CarKilled(Car* car) : car(car) {}
    Car* const car;
};
