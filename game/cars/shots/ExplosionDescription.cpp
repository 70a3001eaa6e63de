/*
 * Builds the request for an area effect in two steps. GetPrepared fills in who owns it, where it
 * stands and on which layer, and SetSerializedDescription then copies over the strength values set
 * on a template. Values that should differ from the template's have to be written after the second
 * step.
 */
#include "game/cars/shots/ExplosionDescription.h"

#include "game/arena/ArenaController.h"
#include "game/cars/body/Car.h"
#include "game/cars/shots/GrenadeExplosion.h"

ExplosionDescription ExplosionDescription::GetPrepared(GrenadeExplosion* explosionTemplate, int playerNumber,
                                                       Object* parent, bool isShield, bool spawnInCarCenter,
                                                       bool attachToCar) {
    ExplosionDescription description;
    description.destroyableGround.radiusRatio = 1;
    description.pushEffect.affects = {false, false, false, false, false, false};
    description.pushEffect.distanceInfluence = 0;
    description.explosionTemplate = explosionTemplate;
    description.playerId = playerNumber;
    // Taken before the car replaces the parent below, so the effect is attached to the object
    // passed in even when it is placed by the car.
    if (attachToCar) description.parentTransform = parent;
    Car* car = spawnInCarCenter && ArenaController::m_instance
                   ? ArenaController::m_instance->GetOwnCar(playerNumber)
                   : nullptr;
    // What surrounds the car stands as the car does, however its slots are tilted.
    if (car) parent = &car->CarTransform();
    if (parent) description.position = parent->position();
    // Each player has a layer of their own: a shield of player 2 gets 23, a blast of player 1 gets
    // 16.
    description.layer = (isShield ? 22 : 16) + (playerNumber == 1 ? 0 : 1);
    if (parent) description.rotation = parent->angle();
    return description;
}

void ExplosionDescription::SetSerializedDescription(const ExplosionSerializedDescription& description) {
    range = description.range;
    pushForce = description.pushForce;
    damage = description.damage;
    explosionMinimalDamagePercent = description.explosionMinimalDamagePercent;
    ultimateGain = description.ultimateGain;
    destroyableGround = description.destroyableGround;
    pushEffect = description.pushEffect;
    // Clears the plain force, so that a target is not pushed in both ways.
    if (pushEffect.enabled) pushForce = {};
}
