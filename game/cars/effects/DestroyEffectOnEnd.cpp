/*
 * Ends an effect by destroying the object above the one whose particles stopped.
 */
#include "game/cars/effects/DestroyEffectOnEnd.h"

#include "engine/objects/Known.h"

static const Known<DestroyEffectOnEnd> known("DestroyEffectOnEnd");

void DestroyEffectOnEnd::OnParticlesStopped() {
    Destroy(object().parent());
}
