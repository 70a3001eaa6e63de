#pragma once

#include "engine/objects/Component.h"
#include "engine/objects/Event.h"

class Animator;

/// Tells a car's animation what happens to the car.
class AnimatedCar : public Component {
public:
    bool isInGame() const { return m_isInGame; }
    void isInGame(bool value);
    bool isAnimated() const { return m_isAnimated; }
    void isAnimated(bool value);
    Event<>& onFlipUpdated() { return m_onFlipUpdated; }

    void OnJumpStarted();
    void OnJumpAnimationEnded() {}
    void OnDashingStarted(bool isForward);
    void OnDashingEnded();
    void OnStompingStarted();
    void OnStompingEnded();
    void OnFlip();
    void OnFlipEnded();
    /// Called by the turn clip at the moment in which the car shows its narrow side.
    void OnFlipUpdated();
    void OnRoundStarted();
    void OnDead();
    void OnStunStarted();
    void OnStunEnded();
    void OnFreezeStarted();
    void OnFreezeEnded();

    void OnFirstRun() override;

    static void Describe(auto& car) {
        car("m_animator", &AnimatedCar::m_animator);
        car("m_idleAnimationsSpeed", &AnimatedCar::m_idleAnimationsSpeed);
        car("m_onFlipUpdated", &AnimatedCar::m_onFlipUpdated);
        car("OnFlipUpdated", &AnimatedCar::OnFlipUpdated);
    }

private:
    Ref<Animator> m_animator;
    float m_idleAnimationsSpeed = 1;
    Event<> m_onFlipUpdated;
    bool m_isInGame = false;
    bool m_isAnimated = false;
};
