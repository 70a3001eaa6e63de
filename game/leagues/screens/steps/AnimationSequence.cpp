/*
 * Starts a step by setting the animator's Launched flag and interrupts it by clearing the flag, so
 * the state machine needs a bool of that name.
 */
#include "game/leagues/screens/steps/AnimationSequence.h"

#include "engine/animation/Animator.h"
#include "engine/objects/Known.h"

namespace SeparateResultScreen {

static const Known<AnimationSequence> known("AnimationSequence");

Animator& AnimationSequence::animator() const {
    return *Get<Animator>();
}

void AnimationSequence::OnLaunch() {
    animator().SetBool("Launched", true);
}

void AnimationSequence::OnInterrupt() {
    animator().SetBool("Launched", false);
}

}  // namespace SeparateResultScreen
