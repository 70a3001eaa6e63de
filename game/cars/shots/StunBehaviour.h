#pragma once

#include "engine/objects/Component.h"
#include "game/cars/shots/IWeaponProjectilePlugin.h"

/// Stuns the car that the shot touches.
class StunBehaviour : public Component, public IWeaponProjectilePlugin {
public:
    PluginAction TriggerEntered(const Contact& contact) override;
    PluginAction CollisionStarted(const Contact& contact) override { return TriggerEntered(contact); }

    static void Describe(auto& stun) { stun("m_stunLength", &StunBehaviour::m_stunLength); }

private:
    float m_stunLength = 0;  // seconds
};
