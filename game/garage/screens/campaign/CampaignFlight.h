#pragma once

#include "engine/animation/Animator.h"
#include "game/ui/animation/AnimatorTransition.h"

/// Lets the animator's flight with this id carry an object from where it is now to a target, if there is one.
inline void PrepareFlight(Animator& animator, std::string_view id, Object& flying, const Object* target) {
    if (!target) return;
    for (auto* flight : animator.Behaviours<AnimatorTransition>()) {
        if (flight->Id() != id) continue;
        flight->ObjectToMove(&flying);
        flight->StartPosition(flying.position());
        flight->EndPosition(target->position());
    }
}
