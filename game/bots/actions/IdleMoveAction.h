#pragma once

#include "game/bots/actions/BotAction.h"

/// Takes the foot off the pedal.
class IdleMoveAction : public BotAction {
protected:
    NodeStatus Act() override;
};
