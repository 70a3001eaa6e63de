#include "game/cars/shots/FreezeBehaviour.h"

#include "engine/objects/Known.h"
#include "game/cars/body/Car.h"
#include "game/cars/shots/WeaponProjectile.h"

static const Known<FreezeBehaviour> known("FreezeBehaviour");

FreezeBehaviour::PluginAction FreezeBehaviour::TriggerEntered(const Contact& contact) {
    if (Car* car = WeaponProjectile::TouchedCar(contact)) car->Freeze(m_freezeLength);
    return PluginAction::NotProcessed;
}
