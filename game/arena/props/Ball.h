#pragma once

#include "engine/objects/Component.h"

class Body;
class WeaponProjectile;

/// A toy that shots push about.
class Ball : public Component {
public:
    void OnCollision(WeaponProjectile& projectile);

    static void Describe(auto& ball) {
        ball("m_body", &Ball::m_body);
        ball("m_projectilesForceRatio", &Ball::m_projectilesForceRatio);
    }

private:
    Ref<Body> m_body;
    float m_projectilesForceRatio = 1;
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
