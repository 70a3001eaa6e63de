#pragma once

#include "game/bots/actions/BotAction.h"

/// Keeps a place in a tree where a jump of its own may come.
class JumpAction : public BotAction {
protected:
    NodeStatus Act() override { return NodeStatus::Success; }
};
