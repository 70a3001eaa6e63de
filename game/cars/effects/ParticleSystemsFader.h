#pragma once

#include <vector>

#include "engine/graphics/ParticleSystem.h"

/// Thins out the particles below its object, driven by a clip: at 0 all of them come, at 1 none.
class ParticleSystemsFader : public Component {
public:
    /// What a system emits when nothing is faded.
    struct EmissionData {
        struct BurstData {
            int m_minCount;
            int m_maxCount;
        };
        float m_rateOverTimeMultiplier;
        float m_rateOverDistanceMultiplier;
        std::vector<BurstData> m_bursts;
    };

    float m_fade = 0;
    bool isStarted = false;

    void OnAuthored() override;
    void OnCreate() override;
    void OnFrame() override;

    static void Describe(auto& fader) {
        fader("m_particleSystems", &ParticleSystemsFader::m_particleSystems);
        fader("m_fade", &ParticleSystemsFader::m_fade);
    }

private:
    std::vector<Ref<ParticleSystem>> m_particleSystems;
    float m_previousFade = 0;
    std::vector<EmissionData> m_emissionData;
};
