#pragma once

#include "game/bots/actions/BotAction.h"

/// Puts up a bubble that stays where it is, when something threatens the bot or by mistake.
class BubbleShieldAction : public BotAction {
protected:
    NodeStatus Act() override;
};
