#include "game/cars/shots/MissilePlugin.h"

#include "engine/physics/Collider.h"
#include "engine/physics/Contact.h"

MissilePlugin::PluginAction MissilePlugin::PassDeathZone(const Contact& contact) {
    const Object& other = contact.other->object();
    bool isDeathZone = other.layer() == 15 && other.tag() == "DeathZone";
    return isDeathZone ? PluginAction::AlreadyProcessed : PluginAction::NotProcessed;
}
