#pragma once

#include "engine/graphics/ParticleSystem.h"
#include "game/core/Pool.h"

/// Gives the parent back to its pool when the particles on this object have ended.
class RemoveToPoolOnEnd : public Component, public ParticlesEnd {
public:
    void OnParticlesStopped() override;
    void OnAuthored() override;

    static void Describe(auto& end) { end("m_poolOjbect", &RemoveToPoolOnEnd::m_poolOjbect); }

private:
    Ref<PoolObject> m_poolOjbect;
};
