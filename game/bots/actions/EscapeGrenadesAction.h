#pragma once

#include "game/bots/actions/EscapeAction.h"

class Body;
class WeaponProjectile;

/// Keeps away from the opponent's grenades and mines, jumps over those that rush at it, or asks for a shield.
class EscapeGrenadesAction : public EscapeAction {
public:
    static void Describe(auto& action) {
        action("m_normalJumpStartTime", &EscapeGrenadesAction::m_normalJumpStartTime);
        action("m_jumpOverStartTime", &EscapeGrenadesAction::m_jumpOverStartTime);
        action("m_jumpOverStationaryTime", &EscapeGrenadesAction::m_jumpOverStationaryTime);
        action("m_grenadeTimeLeftToJump", &EscapeGrenadesAction::m_grenadeTimeLeftToJump);
    }

protected:
    void OnEnter(BehaviourAgent& agent) override;
    NodeStatus Escape() override;

private:
    /// How a grenade lies or moves, seen from the car.
    struct Threat {
        int side = 0;
        bool isClose = false;
        bool isStationary = false;
        bool isRushing = false;  // one of the two quickly comes to the other
    };

    NodeStatus EscapeFrom(const WeaponProjectile& grenade);
    void Decide(const Threat& threat);

    // Until the jump
    float m_normalJumpStartTime = 0.5f;
    float m_jumpOverStartTime = 0.25f;
    float m_jumpOverStationaryTime = 0.7f;
    float m_grenadeTimeLeftToJump = 0.4f;  // before it explodes

    float m_escapeTime = 0;
    float m_jumpStartTime = 0;
    int m_escapeDirection = 0;
    bool m_decisionLocked = false;
    Ref<Body> m_selfRigidBody;
};
