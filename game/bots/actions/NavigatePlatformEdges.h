#pragma once

#include "game/bots/actions/BotAction.h"

/// Drives away from where a platform ends.
class NavigatePlatformEdges : public BotAction {
protected:
    NodeStatus Act() override;
};
