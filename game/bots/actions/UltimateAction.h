#pragma once

#include "game/bots/actions/BotAction.h"

/// Fires the ultimate as soon as it is ready and worth it.
class UltimateAction : public BotAction {
protected:
    NodeStatus Act() override;

private:
    bool IsWanted(const CarPartWeapon& ultimate);
    /// Not in a fight that is as good as decided.
    bool WorthToWasteUltimate() const;
};
