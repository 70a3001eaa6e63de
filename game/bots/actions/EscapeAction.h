#pragma once

#include "game/bots/actions/BotAction.h"

/// Base of the actions that get a bot out of harm's way: Running while it flees, Success when nothing
/// threatens or a shield will do.
class EscapeAction : public BotAction {
protected:
    virtual NodeStatus Escape() = 0;

private:
    NodeStatus Act() final;
};
