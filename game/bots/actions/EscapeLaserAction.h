#pragma once

#include "game/bots/actions/EscapeAction.h"

/// Jumps over beams, or asks for a shield. A laser that charges counts shortly before it fires, the bot's own
/// too.
class EscapeLaserAction : public EscapeAction {
public:
    static void Describe(auto& action) {
        action("m_safeDistanceSq", &EscapeLaserAction::m_safeDistanceSq);
        action("m_noteRadiusSq", &EscapeLaserAction::m_noteRadiusSq);
        action("m_timeToProtectFromLaser", &EscapeLaserAction::m_timeToProtectFromLaser);
        action("m_timeToJump", &EscapeLaserAction::m_timeToJump);
        action("m_betweenShootCooldown", &EscapeLaserAction::m_betweenShootCooldown);
    }

protected:
    NodeStatus Escape() override;
    void OnExit(BehaviourAgent& agent) override;

private:
    /// Of a beam, or of one that comes in `timeLeft`.
    NodeStatus EscapeFrom(const Object& source, float timeLeft);

    float m_safeDistanceSq = 200;
    float m_noteRadiusSq = 500;
    float m_timeToProtectFromLaser = 0.6f;
    float m_timeToJump = 0.1f;
    float m_betweenShootCooldown = 1;  // it goes on jumping that long
    float m_shootCooldown = 0;
    bool m_jumpDecisionLocked = false;
};
