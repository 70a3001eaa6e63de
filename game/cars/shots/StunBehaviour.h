#pragma once

#include "engine/objects/Component.h"
#include "game/cars/shots/StatusPlugin.h"

/// Stuns the car that the shot touches.
class StunBehaviour : public Component, public StatusPlugin {
public:
    static void Describe(auto& stun) { stun("m_stunLength", &StunBehaviour::m_stunLength); }

private:
    void Affect(Car& car) override;

    float m_stunLength = 0;  // seconds
};
