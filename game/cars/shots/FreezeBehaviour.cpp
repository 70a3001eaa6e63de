/*
 * Freezes the car it is handed for a length set in its data.
 */
#include "game/cars/shots/FreezeBehaviour.h"

#include "engine/objects/Known.h"
#include "game/cars/body/Car.h"

static const Known<FreezeBehaviour> known("FreezeBehaviour");

void FreezeBehaviour::Affect(Car& car) {
    car.Freeze(m_freezeLength);
}
