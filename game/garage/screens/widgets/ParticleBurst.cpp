/*
 * Collects the particle systems of an effect once, so that it can be restarted often without a new
 * search.
 */
#include "game/garage/screens/widgets/ParticleBurst.h"

#include "engine/graphics/ParticleSystem.h"

ParticleBurst::Systems ParticleBurst::Gather(const Object* effect) {
    if (!effect) return {};
    auto systems = effect->GetAllBelow<ParticleSystem>(true);
    return {systems.begin(), systems.end()};
}

void ParticleBurst::Replay(Object* effect, const Systems& systems) {
    if (!effect) return;
    // Clips in it begin anew this way.
    effect->active(false);
    effect->active(true);
    for (auto& system : systems) {
        // Particles left from the last burst would otherwise mix with the new one.
        system->Clear();
        system->Play();
    }
}
