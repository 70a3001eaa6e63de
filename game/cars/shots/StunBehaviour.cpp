#include "game/cars/shots/StunBehaviour.h"

#include "engine/objects/Known.h"
#include "game/cars/body/Car.h"
#include "game/cars/shots/WeaponProjectile.h"
#include "game/core/audio/AudioController.h"

static const Known<StunBehaviour> known("StunBehaviour");

StunBehaviour::PluginAction StunBehaviour::TriggerEntered(const Contact& contact) {
    if (Car* car = WeaponProjectile::TouchedCar(contact)) {
        car->Stun(m_stunLength);
        AudioController::Play(AudioIds::ExplosionStun);
    }
    return PluginAction::NotProcessed;
}
