/*
 * Finds the particle systems below the object once, at creation, and replays that list on request.
 */
#include "game/cars/effects/ParticleSystemRestarter.h"

#include "engine/objects/Known.h"

static const Known<ParticleSystemRestarter> known("ParticleSystemRestarter");

void ParticleSystemRestarter::OnCreate() {
    m_systems = object().GetAllBelow<ParticleSystem>(true);
}

void ParticleSystemRestarter::RestartParticeSystems() {
    for (auto* system : m_systems) {
        // Cleared first, or particles of the last run would linger among the new ones.
        system->Clear();
        system->Play();
    }
}
