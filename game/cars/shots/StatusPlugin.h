#pragma once

#include "game/cars/shots/IWeaponProjectilePlugin.h"

class Car;
class Collider;

/// Base of what a shot does to each car that it touches, on top of the hit.
class StatusPlugin : public IWeaponProjectilePlugin {
public:
    PluginAction TriggerEntered(const Contact& contact) override;
    PluginAction CollisionStarted(const Contact& contact) override { return TriggerEntered(contact); }

    /// Whether it belongs to a car or to one of its weapons.
    static bool ShouldProcessCollider(const Collider& collider);
    static bool ShouldProcessCollision(const Contact& collision);

protected:
    virtual void Affect(Car& car) = 0;
};
