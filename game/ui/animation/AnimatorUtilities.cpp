/*
 * Small components that tie an object's animator to clips and templates: they move a transition's
 * start, rewind on enabling, switch the animator off or raise a bound event.
 */
#include "game/ui/animation/AnimatorUtilities.h"

#include "engine/animation/Animator.h"
#include "engine/objects/Known.h"
#include "game/ui/animation/AnimatorTransition.h"

static const Known<AnimatorTransitionPositionUpdater> updater("AnimatorTransitionPositionUpdater");
static const Known<AnimatorForceResetter> resetter("AnimatorForceResetter");
static const Known<AnimatorDisabler> disabler("AnimatorDisabler");
static const Known<AnimatorActionWrapper> wrapper("AnimatorActionWrapper");

void AnimatorTransitionPositionUpdater::UpdateStartPosition() {
    auto* animator = Get<Animator>();
    auto* transition = animator ? animator->Behaviour<AnimatorTransition>() : nullptr;
    // The animator goes along because a transition that was never entered knows none, and may have
    // no other object to measure.
    if (transition) transition->UpdateStartPosition(animator);
}

void AnimatorForceResetter::OnEnable() {
    if (!m_animator) m_animator = Get<Animator>();
    if (m_animator) m_animator->Rebind();
    // Repeated at each enabling, so a component left on by an earlier run starts hidden again.
    if (m_componentToHideByDefault) m_componentToHideByDefault->enabled(false);
}

void AnimatorDisabler::Disable() {
    if (auto* animator = Get<Animator>()) animator->enabled(false);
}
