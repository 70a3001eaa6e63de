/*
 * Readies pooled effects each time they leave the pool: the particle system is cleared before it
 * plays, so nothing of its last use shows, while the trail is optional and therefore checked.
 */
#include "game/economy/screens/flying/TransitionObjects.h"

#include "engine/graphics/TrailRenderer.h"
#include "engine/objects/Known.h"

namespace ResourcesTransition {

static const Known<TransitionParticleSystem> knownEffect("TransitionParticleSystem");
static const Known<TransitionResource> knownParticle("TransitionResource");

void TransitionParticleSystem::OnGetFromPool() {
    m_particleSystem->Clear();
    m_particleSystem->Play();
}

void TransitionResource::OnGetFromPool() {
    if (m_trail) m_trail->Clear();
}

}  // namespace ResourcesTransition
