#pragma once

#include "engine/graphics/ParticleSystem.h"

/// Destroys the parent when the particles on this object have ended.
class DestroyEffectOnEnd : public Component, public ParticlesEnd {
public:
    void OnParticlesStopped() override;
};
