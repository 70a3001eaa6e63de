#pragma once

#include <vector>

#include "game/bots/actions/BotAction.h"

/// Drives away from a death wall that comes near, or to it when it heals.
class MoveFromWallAction : public BotAction {
protected:
    NodeStatus Act() override;

private:
    bool ActOn(const Object& wall);

    std::vector<Ref<Object>> m_walls;
};
