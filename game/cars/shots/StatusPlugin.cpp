/*
 * Finds the car behind a touched part and hands it to Affect. The collider must be tagged Car or
 * Weapon and have a body, from whose object the car is looked up.
 */
#include "game/cars/shots/StatusPlugin.h"

#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Contact.h"
#include "game/cars/body/Car.h"

StatusPlugin::PluginAction StatusPlugin::TriggerEntered(const Contact& contact) {
    Body* body = ShouldProcessCollision(contact) ? contact.other->body() : nullptr;
    if (Car* car = body ? body->object().GetAbove<Car>() : nullptr) Affect(*car);
    // Returned even after Affect, so the contact is not marked as used up.
    return PluginAction::NotProcessed;
}

bool StatusPlugin::ShouldProcessCollider(const Collider& collider) {
    return collider.object().tag() == "Car" || collider.object().tag() == "Weapon";
}

bool StatusPlugin::ShouldProcessCollision(const Contact& collision) {
    return ShouldProcessCollider(*collision.other);
}
