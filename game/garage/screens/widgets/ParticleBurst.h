#pragma once

#include <vector>

#include "engine/objects/Object.h"

class ParticleSystem;

/// Effects that are played again and again.
namespace ParticleBurst {

using Systems = std::vector<Ref<ParticleSystem>>;

/// All below the effect, which may be none.
Systems Gather(const Object* effect);
/// Shows the effect and plays it from its beginning.
void Replay(Object* effect, const Systems& systems);

}  // namespace ParticleBurst
