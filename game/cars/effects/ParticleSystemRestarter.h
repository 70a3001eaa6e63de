/*
 * Offers a restart of many particle systems under one described name, over a list that OnCreate
 * fills.
 */
#pragma once

#include <vector>

#include "engine/graphics/ParticleSystem.h"

/// Starts all particles below its object anew.
class ParticleSystemRestarter : public Component {
public:
    // Does nothing before OnCreate has filled the list.
    void RestartParticeSystems();

    void OnCreate() override;

    static void Describe(auto& restarter) {
        restarter("RestartParticeSystems", &ParticleSystemRestarter::RestartParticeSystems);
    }

private:
    // Plain pointers, so the systems must live as long as they are used here.
    std::vector<ParticleSystem*> m_systems;
};
