#pragma once

#include "game/bots/actions/BotAction.h"

/// Drives away from a death wall that comes near, or to it while it heals.
class MoveFromWallAction : public BotAction {
protected:
    NodeStatus Act() override;

private:
    /// Along the x axis, positive to the right; endless while no wall moves.
    float ToNearestWall() const;
    void JumpOff(int side);
};
