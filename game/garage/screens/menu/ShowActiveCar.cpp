/*
 * Spawns the car selected for the campaign on the first run and places it under this object with
 * its physics disabled.
 */
#include "game/garage/screens/menu/ShowActiveCar.h"

#include "engine/objects/Known.h"
#include "game/cars/assembly/CarHelper.h"
#include "game/cars/body/Car.h"
#include "game/player/Player.h"

static const Known<ShowActiveCar> known("ShowActiveCar");

void ShowActiveCar::OnFirstRun() {
    Car* car = CarHelper::SpawnPresetCar(Player::progress().campaignSelectedCar, true, 0, false);
    if (!car) return;
    Object& picture = car->object();
    picture.SetParent(&object(), Keep::Values);
    // Set after the parent, because both values are relative to it.
    picture.localPosition({0, -49, -1});
    picture.localScale({25, 25});
    CarHelper::DisablePhysicsComponents(picture);
}
