/*
 * Moves an object in a straight line through world space: entering the state puts it at the start,
 * each update places it by the curve, and leaving sets it on the end.
 */
#include "game/ui/animation/AnimatorTransition.h"

#include "engine/animation/Animator.h"

static const KnownStateBehaviour<AnimatorTransition> known("AnimatorTransition");

Object* AnimatorTransition::GetObject() const {
    if (m_objectToMove) return m_objectToMove;
    return m_animator ? &m_animator->object() : nullptr;
}

void AnimatorTransition::UpdateStartPosition(Animator* animator) {
    if (animator) m_animator = animator;
    if (Object* moved = GetObject()) m_startPosition = moved->position();
}

void AnimatorTransition::OnStateEntered(Animator& animator) {
    m_animator = &animator;
    MoveTo(m_startPosition);
}

void AnimatorTransition::OnStateUpdated(Animator&, float loops) {
    // Only the fraction counts, so 2.25 loops give 0.25 and a looping state begins the way anew.
    float progress = Clamp01(m_curve.At(std::fmod(loops, 1.0f)));
    MoveTo(m_startPosition + (m_endPosition - m_startPosition) * progress);
}

void AnimatorTransition::OnStateLeft(Animator&) {
    // The last update may fall short of the end.
    MoveTo(m_endPosition);
}

void AnimatorTransition::MoveTo(Vector3 place) const {
    if (Object* moved = GetObject()) moved->position(place);
}
