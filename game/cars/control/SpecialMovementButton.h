#pragma once

#include "engine/graphics/Sprite.h"
#include "engine/objects/Component.h"

class Image;

/// The button of a move, which shows how ready the move is.
class SpecialMovementButton : public Component {
public:
    /// From 0 after the move to 1 when it is ready again.
    void UpdateFill(float value, bool isReady = false);

    static void Describe(auto& button) {
        button("m_refillImage", &SpecialMovementButton::m_refillImage);
        button("m_readyRing", &SpecialMovementButton::m_readyRing);
        button("m_mainImage", &SpecialMovementButton::m_mainImage);
        button("m_refillAlpha", &SpecialMovementButton::m_refillAlpha);
    }

protected:
    Ref<Image> m_refillImage;
    Ref<Object> m_readyRing;
    Ref<Image> m_mainImage;
    float m_refillAlpha = 0.5f;  // of the main image while the move isn't ready
};

/// Jumps, or stomps out of a jump.
class JumpButton : public SpecialMovementButton {
public:
    bool stompIsActive() const { return m_stompIsActive; }
    void stompIsActive(bool value);

    static void Describe(auto& button) {
        SpecialMovementButton::Describe(button);
        button("m_jumpIcon", &JumpButton::m_jumpIcon);
        button("m_stompIcon", &JumpButton::m_stompIcon);
    }

private:
    Ref<Sprite> m_jumpIcon;
    Ref<Sprite> m_stompIcon;
    bool m_stompIsActive = false;
};

class DashButton : public SpecialMovementButton {
public:
    /// Points to where a dash would go.
    void SetDirection(float direction);
};
