/*
 * Scales the emission of several particle systems by one fade value. OnAuthored collects the
 * systems, OnCreate records their full rates and bursts, and OnFrame writes those times the share
 * that is left. Systems and records are matched by index, so their order must not change after
 * OnCreate.
 */
#include "game/cars/effects/ParticleSystemsFader.h"

#include "engine/objects/Known.h"

static const Known<ParticleSystemsFader> known("ParticleSystemsFader");

void ParticleSystemsFader::OnAuthored() {
    m_particleSystems.clear();
    for (auto* system : object().GetAllBelow<ParticleSystem>(true)) m_particleSystems.emplace_back(system);
}

void ParticleSystemsFader::OnCreate() {
    isStarted = true;
    for (auto& system : m_particleSystems) {
        EmissionData data = {system->rateMultiplier(), system->distanceRateMultiplier(), {}};
        for (auto& burst : system->bursts()) data.m_bursts.push_back({burst.minCount, burst.maxCount});
        m_emissionData.push_back(std::move(data));
    }
}

void ParticleSystemsFader::OnFrame() {
    // Both values start at 0, the unfaded state, so nothing is written until the fade moves.
    if (m_fade == m_previousFade) return;
    m_previousFade = m_fade;
    float share = Clamp01(1 - m_fade);
    // The cast cuts off the fraction: 3 at a share of 0.5 gives 1, and a burst of 1 is gone at any
    // share below 1.
    auto faded = [share](int count) { return static_cast<int>(static_cast<float>(count) * share); };
    for (size_t i = 0; i < m_particleSystems.size(); ++i) {
        ParticleSystem& system = *m_particleSystems[i];
        const EmissionData& full = m_emissionData[i];
        // Reckoned from the recorded value and not the current one, or the fading would pile up
        // frame by frame.
        system.rateMultiplier(full.m_rateOverTimeMultiplier * share);
        system.distanceRateMultiplier(full.m_rateOverDistanceMultiplier * share);
        auto& bursts = system.bursts();
        // The shorter count holds, in case the number of bursts has changed since OnCreate.
        for (size_t j = 0; j < std::min(bursts.size(), full.m_bursts.size()); ++j) {
            bursts[j].minCount = faded(full.m_bursts[j].m_minCount);
            bursts[j].maxCount = faded(full.m_bursts[j].m_maxCount);
        }
    }
}
