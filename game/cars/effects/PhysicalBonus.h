#pragma once

#include <functional>

#include "engine/animation/Curve.h"
#include "engine/objects/Component.h"

class Body;
class Sprite;
class SpriteRenderer;

/// One bonus icon: it tumbles over the ground, then flies to whoever earned it.
class PhysicalBonus : public Component {
public:
    /// `callback` is called on arrival.
    void Init(Sprite* sprite, std::function<void()> callback, Vector2 velocity);
    void StartFlying(Vector2 targetPosition, float flyingDuration, const Curve& flyingCurve);

    void OnFrame() override;

    static void Describe(auto& bonus) {
        bonus("m_rigidBody", &PhysicalBonus::m_rigidBody);
        bonus("m_spriteRenderer", &PhysicalBonus::m_spriteRenderer);
        bonus("m_defaultIconSize", &PhysicalBonus::m_defaultIconSize);
    }

private:
    Ref<Body> m_rigidBody;
    Ref<SpriteRenderer> m_spriteRenderer;
    Vector2 m_defaultIconSize = {100, 100};  // in picture units; icons are scaled to fit in
    Vector2 m_startPosition;
    Vector2 m_targetPosition;
    bool m_isFlying = false;
    float m_flyingTime = 0;
    float m_flyingDuration = 0;
    Curve m_flyingCurve;
    std::function<void()> m_callback;
};
