#pragma once

#include "engine/objects/Component.h"

/// A piece of a car that tells by its pose when the main weapon can fire: toast pops up, a tail fan opens.
class ReadyOrnament : public Component {
public:
    void OnCreate() override;
    void OnFrame() override;

    static void Describe(auto& ornament) {
        ornament("m_glow", &ReadyOrnament::m_glow);
        ornament("m_restOffset", &ReadyOrnament::m_restOffset);
        ornament("m_restAngle", &ReadyOrnament::m_restAngle);
        ornament("m_restScale", &ReadyOrnament::m_restScale);
        ornament("m_duration", &ReadyOrnament::m_duration);
    }

private:
    bool isReady() const;

    Ref<Object> m_glow;  // seen only when ready
    // The pose while the weapon isn't ready, seen from the one on the template
    Vector2 m_restOffset;
    float m_restAngle = 0;
    float m_restScale = 1;
    float m_duration = 0.15f;

    Vector2 m_place;
    float m_angle = 0;
    float m_readiness = 1;
};
