/*
 * Gives the animator two separately drawn rotation offsets on the first run, so the two rays of
 * one picture need not match either.
 */
#include "game/store/screens/offers/RaysRandomizator.h"

#include "engine/animation/Animator.h"
#include "engine/base/Random.h"
#include "engine/objects/Known.h"

namespace Offers::Inner {

static const Known<RaysRandomizator> known("RaysRandomizator");

void RaysRandomizator::OnFirstRun() {
    m_animator->SetFloat("FirstRayRotationOffset", Random::Looks().Value());
    m_animator->SetFloat("SecondRayRotationOffset", Random::Looks().Value());
}

}  // namespace Offers::Inner
