#pragma once

#include "engine/objects/Component.h"
#include "game/cars/shots/IWeaponProjectilePlugin.h"

/// Freezes the car that the shot touches.
class FreezeBehaviour : public Component, public IWeaponProjectilePlugin {
public:
    PluginAction TriggerEntered(const Contact& contact) override;
    PluginAction CollisionStarted(const Contact& contact) override { return TriggerEntered(contact); }

    static void Describe(auto& freeze) { freeze("m_freezeLength", &FreezeBehaviour::m_freezeLength); }

private:
    float m_freezeLength = 0;  // seconds
};
