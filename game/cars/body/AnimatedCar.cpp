/*
 * Turns what happens to a car into parameters of its Animator and passes the moment of a turn on
 * to listeners. The in-game and animated states are also kept here, so that only a change of them
 * is sent on. Dash and stomp exclude each other: starting one clears the other's flag, takes back
 * a pending jump and ends a flip.
 */
#include "game/cars/body/AnimatedCar.h"

#include "engine/animation/Animator.h"
#include "engine/base/Random.h"
#include "engine/objects/Known.h"

static const Known<AnimatedCar> known("AnimatedCar");

namespace {
constexpr AnimationId idleInitialOffset = "IdleInitialOffset";
constexpr AnimationId idleAnimationSpeed = "IdleAnimationSpeed";
constexpr AnimationId inGame = "InGame";
constexpr AnimationId animated = "Animated";
constexpr AnimationId isJumping = "IsJumping";
constexpr AnimationId isDashing = "IsDashing";
constexpr AnimationId dashDirection = "DashDirection";
constexpr AnimationId isStomping = "IsStomping";
constexpr AnimationId inGameActive = "InGameActive";
constexpr AnimationId flip = "Flip";
constexpr AnimationId isStunned = "IsStunned";
constexpr AnimationId isFrozen = "IsFrozen";
constexpr AnimationId destroy = "Destroy";
}  // namespace

void AnimatedCar::OnFirstRun() {
    // Two equal cars side by side must not bob in step.
    m_animator->SetFloat(idleInitialOffset, Random::Looks().Value());
    m_animator->SetFloat(idleAnimationSpeed, m_idleAnimationsSpeed);
}

void AnimatedCar::isInGame(bool value) {
    // The flag starts as false, so a first call with false sends nothing and the animator keeps
    // its own default.
    if (m_isInGame == value) return;
    m_isInGame = value;
    m_animator->SetBool(inGame, value);
}

void AnimatedCar::isAnimated(bool value) {
    if (m_isAnimated == value) return;
    m_isAnimated = value;
    m_animator->SetBool(animated, value);
}

void AnimatedCar::OnJumpStarted() {
    m_animator->SetTrigger(isJumping);
}

void AnimatedCar::OnDashingStarted(bool isForward) {
    m_animator->SetBool(isStomping, false);
    // A jump not yet played is taken back, or it could still start in the middle of the dash.
    m_animator->ResetTrigger(isJumping);
    m_animator->SetBool(isDashing, true);
    m_animator->SetInteger(dashDirection, isForward ? 1 : -1);
    // Raises m_onFlipUpdated even when no flip was running, so listeners must bear a call without
    // a turn.
    OnFlipEnded();
}

void AnimatedCar::OnDashingEnded() {
    m_animator->SetBool(isDashing, false);
}

void AnimatedCar::OnStompingStarted() {
    m_animator->SetBool(isDashing, false);
    m_animator->SetBool(flip, false);
    m_animator->ResetTrigger(isJumping);
    m_animator->SetBool(isStomping, true);
    OnFlipEnded();
}

void AnimatedCar::OnStompingEnded() {
    m_animator->SetBool(isStomping, false);
}

void AnimatedCar::OnFlip() {
    m_animator->SetBool(flip, true);
}

void AnimatedCar::OnFlipEnded() {
    m_animator->SetBool(flip, false);
    // A flip cut short before the clip called OnFlipUpdated still reaches the listeners this way;
    // one that ran to its end reaches them twice.
    m_onFlipUpdated();
}

void AnimatedCar::OnFlipUpdated() {
    m_onFlipUpdated();
}

void AnimatedCar::OnRoundStarted() {
    m_animator->SetBool(inGameActive, true);
}

void AnimatedCar::OnDead() {
    m_animator->SetTrigger(destroy);
}

void AnimatedCar::OnStunStarted() {
    m_animator->SetBool(isStunned, true);
}
void AnimatedCar::OnStunEnded() {
    m_animator->SetBool(isStunned, false);
}
void AnimatedCar::OnFreezeStarted() {
    m_animator->SetBool(isFrozen, true);
}
void AnimatedCar::OnFreezeEnded() {
    m_animator->SetBool(isFrozen, false);
}
