/*
 * Puts the stun on a car that StatusPlugin hands to Affect, then plays its sound.
 */
#include "game/cars/shots/StunBehaviour.h"

#include "engine/objects/Known.h"
#include "game/cars/body/Car.h"
#include "game/core/audio/AudioController.h"

static const Known<StunBehaviour> known("StunBehaviour");

void StunBehaviour::Affect(Car& car) {
    car.Stun(m_stunLength);
    AudioController::Play(AudioIds::ExplosionStun);
}
