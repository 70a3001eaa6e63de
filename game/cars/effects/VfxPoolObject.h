#pragma once

#include <string_view>
#include <vector>

#include "engine/graphics/ParticleSystem.h"
#include "game/core/Pool.h"

enum class AudioIds;

/// A pooled effect made of particles.
class VfxPoolObject : public Component, public IPoolObjectController {
public:
    void PlayParticles();
    void StopParticles();
    void SetTag(std::string_view tag);
    PoolObject* GetPoolObject() const { return m_poolObject; }
    /// Goes back to its pool when its particles have ended. Others are ended by whoever spawned them.
    bool endsByItself() const { return m_endsByItself; }

    void OnCreateInPool(PoolObject& poolObject) override { m_poolObject = &poolObject; }
    void OnGetFromPool() override;
    void OnRemoveToPool() override {}
    void RemoveToPool() override;

    void OnAuthored() override;

    static void Describe(auto& effect) {
        effect("m_poolObject", &VfxPoolObject::m_poolObject);
        effect("m_particleSystems", &VfxPoolObject::m_particleSystems);
        effect("m_sound", &VfxPoolObject::m_sound);
        effect("m_farewell", &VfxPoolObject::m_farewell);
        effect("m_endsByItself", &VfxPoolObject::m_endsByItself);
        effect("PlayParticles", &VfxPoolObject::PlayParticles);
        effect("StopParticles", &VfxPoolObject::StopParticles);
    }

protected:
    Ref<PoolObject> m_poolObject;
    std::vector<Ref<ParticleSystem>> m_particleSystems;
    bool m_endsByItself = false;
    AudioIds m_sound{};             // heard when it appears
    Ref<VfxPoolObject> m_farewell;  // seen in its place when it is taken away
};
