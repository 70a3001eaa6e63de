#pragma once

#include <vector>

#include "game/bots/actions/EscapeAction.h"

class Body;
class WeaponProjectile;

/// Dodges the opponent's shots, or asks for a shield against them.
class EscapeProjectilesAction : public EscapeAction {
public:
    static void Describe(auto& action) {
        action("m_jumpStartTime", &EscapeProjectilesAction::m_jumpStartTime);
        action("m_jumpAngleVectorLimit", &EscapeProjectilesAction::m_jumpAngleVectorLimit);
        action("m_moveAngleVectorLimit", &EscapeProjectilesAction::m_moveAngleVectorLimit);
        action("m_arcNoticeRatio", &EscapeProjectilesAction::m_arcNoticeRatio);
    }

protected:
    void OnEnter(BehaviourAgent& agent) override { m_escapeTime = 0; }
    NodeStatus Escape() override;
    void OnExit(BehaviourAgent& agent) override { m_jumpDecisionLocked = m_moveDecisionLocked = false; }

private:
    NodeStatus EscapeFrom(const WeaponProjectile& projectile);
    NodeStatus EscapeFromStraight(const WeaponProjectile& projectile);
    NodeStatus EscapeFromParabolic(const WeaponProjectile& projectile);
    NodeStatus EscapeFromHoming(const WeaponProjectile& projectile);
    /// `toShot` leads from the car to where the shot comes nearest.
    NodeStatus Dodge(const WeaponProjectile& projectile, Vector2 toShot, Vector2 velocity, bool isParabolic);
    void DriveAndDash(int direction);

    float m_jumpStartTime = 0.2f;        // driving away comes first
    double m_jumpAngleVectorLimit = 45;  // degrees off the car's top in which it jumps
    double m_moveAngleVectorLimit = 15;  // and beyond which it drives away
    float m_arcNoticeRatio = 0;          // sees an arc so many notice times before it lands; 0: at once
    float m_escapeTime = 0;
    bool m_jumpDecisionLocked = false;
    bool m_moveDecisionLocked = false;
    std::vector<Ref<Object>> m_walls;
    Ref<Body> m_selfRigidBody;
};
