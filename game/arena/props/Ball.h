#pragma once

#include <vector>

#include "engine/objects/Component.h"

class Body;
class Collider;
class WeaponProjectile;

/// A toy that shots push about. It slips away from under whoever sits on it and so can't reach the ground.
class Ball : public Component {
public:
    void OnCollision(WeaponProjectile& projectile);

    void OnContactStay(const Contact& contact) override;
    void OnFixedStep() override;

    static void Describe(auto& ball) {
        ball("m_body", &Ball::m_body);
        ball("m_projectilesForceRatio", &Ball::m_projectilesForceRatio);
    }

private:
    void SlipAway();
    void Reappear();

    Ref<Body> m_body;
    float m_projectilesForceRatio = 1;
    bool m_isSatOn = false;     // in the last step
    float m_timeSatOn = 0;      // match time
    bool m_isSlipping = false;  // passes through cars until it is out from below
    std::vector<Collider*> m_carsAround;
};

/// Which ball a place makes.
class BallSpawner : public Component {
public:
    static void Describe(auto& spawner) { spawner("m_ballTemplate", &BallSpawner::m_ballTemplate); }

private:
    Ref<Ball> m_ballTemplate;
};

/// Whose gate it is.
class GoalGate : public Component {
public:
    static void Describe(auto& gate) { gate("m_player", &GoalGate::m_player); }

private:
    int m_player = 0;
};
