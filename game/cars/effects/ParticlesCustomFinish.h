/*
 * Turns the end of the particles into an event, which code reaches through the getter and others
 * through its described name.
 */
#pragma once

#include "engine/graphics/ParticleSystem.h"
#include "engine/objects/Event.h"

/// Tells others when the particles on this object have ended.
class ParticlesCustomFinish : public Component, public ParticlesEnd {
public:
    // Returned by reference, so that listeners join this event and not a copy.
    Event<>& onParticleSystemStopped() { return m_onParticleSystemStopped; }
    void OnParticlesStopped() override { m_onParticleSystemStopped(); }

    static void Describe(auto& finish) {
        finish("m_onParticleSystemStopped", &ParticlesCustomFinish::m_onParticleSystemStopped);
    }

private:
    Event<> m_onParticleSystemStopped;
};
