#pragma once

#include "game/bots/actions/BotAction.h"

/// Jumps when it is asked for: runs up, takes off and holds the button for a while.
class CommonJumpAction : public BotAction {
public:
    struct JumpParameters {
        float m_jumpCooldown = 1.2f;  // the button is held at least that long
        float m_jumpLength = 0;       // how long it is held by now

        static void Describe(auto& parameters) {
            parameters("m_jumpCooldown", &JumpParameters::m_jumpCooldown);
        }
    };

    static void Describe(auto& action) { action("m_jumpParameters", &CommonJumpAction::m_jumpParameters); }

protected:
    NodeStatus Act() override;
    void OnExit(BehaviourAgent& agent) override { StopJumping(); }

private:
    void Jump();
    void StopJumping();

    JumpParameters m_jumpParameters;
};
