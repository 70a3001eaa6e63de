/*
 * Picks out contacts with a death zone: layer and tag must both match, or the contact is left as
 * NotProcessed.
 */
#include "game/cars/shots/MissilePlugin.h"

#include "engine/physics/Collider.h"
#include "engine/physics/Contact.h"
#include "engine/physics/Layers.h"

MissilePlugin::PluginAction MissilePlugin::PassDeathZone(const Contact& contact) {
    const Object& other = contact.other->object();
    bool isDeathZone = other.layer() == Layers::Named("ArenaSurface") && other.tag() == "DeathZone";
    return isDeathZone ? PluginAction::AlreadyProcessed : PluginAction::NotProcessed;
}
