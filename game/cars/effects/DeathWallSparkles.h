#pragma once

#include "engine/graphics/ParticleSystem.h"
#include "game/core/Pool.h"

/// A pooled emitter of the sparks at a death wall.
class DeathWallSparkles : public Component, public IPoolObjectController {
public:
    void Resume() { m_particleSystem->emission(true); }
    /// What has already left it goes on.
    void Pause() { m_particleSystem->emission(false); }
    PoolObject* poolObject() const { return m_poolObject; }

    void OnCreateInPool(PoolObject& poolObject) override { m_poolObject = &poolObject; }
    void OnGetFromPool() override {}
    void OnRemoveToPool() override {}
    void RemoveToPool() override;

    static void Describe(auto& sparkles) {
        sparkles("m_particleSystem", &DeathWallSparkles::m_particleSystem);
    }

private:
    Ref<ParticleSystem> m_particleSystem;
    Ref<PoolObject> m_poolObject;
};
