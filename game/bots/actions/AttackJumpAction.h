#pragma once

#include "game/bots/actions/BotAction.h"

/// Asks for a jump, with a run-up, while a weapon waits to be fired from its top. It also withdraws requests
/// that nobody renews.
class AttackJumpAction : public BotAction {
public:
    static void Describe(auto& action) {
        action("m_maxRunBeforeJumpTime", &AttackJumpAction::m_maxRunBeforeJumpTime);
    }

protected:
    NodeStatus Act() override;

private:
    int ChooseRunUp() const;

    float m_maxRunBeforeJumpTime = 1;
};
