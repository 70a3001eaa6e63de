#pragma once

#include "engine/objects/Component.h"
#include "game/cars/shots/StatusPlugin.h"

/// Freezes the car that the shot touches.
class FreezeBehaviour : public Component, public StatusPlugin {
public:
    static void Describe(auto& freeze) { freeze("m_freezeLength", &FreezeBehaviour::m_freezeLength); }

private:
    void Affect(Car& car) override;

    float m_freezeLength = 0;  // seconds
};
