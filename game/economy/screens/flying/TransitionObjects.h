#pragma once

#include "engine/graphics/ParticleSystem.h"
#include "game/core/Pool.h"

class TrailRenderer;

namespace ResourcesTransition {

/// The puff where a swarm starts or a particle arrives. It goes back to its pool when it has ended.
class TransitionParticleSystem : public Component, public IPoolObjectController, public ParticlesEnd {
public:
    void OnCreateInPool(PoolObject& poolObject) override { m_poolObject = &poolObject; }
    void OnGetFromPool() override;
    void OnRemoveToPool() override {}
    void RemoveToPool() override { m_poolObject->RemoveToPool(); }
    void OnParticlesStopped() override { RemoveToPool(); }

    static void Describe(auto& effect) {
        effect.Needed("m_particleSystem", &TransitionParticleSystem::m_particleSystem);
    }

private:
    Ref<ParticleSystem> m_particleSystem;
    Ref<PoolObject> m_poolObject;
};

/// One particle of a swarm, whose trail does not lead back to its last flight.
class TransitionResource : public Component, public IPoolObjectController {
public:
    void OnCreateInPool(PoolObject&) override {}
    void OnGetFromPool() override;
    void OnRemoveToPool() override {}
    void RemoveToPool() override {}

    static void Describe(auto& particle) { particle("m_trail", &TransitionResource::m_trail); }

private:
    Ref<TrailRenderer> m_trail;
};

}  // namespace ResourcesTransition
