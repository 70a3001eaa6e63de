#pragma once

#include "game/bots/actions/EscapeAction.h"

class GrenadeExplosion;

/// Leaves the opponent's clouds of gas, on the opponent's side when it can, and waits beside them.
class EscapeGasAction : public EscapeAction {
public:
    static void Describe(auto& action) {
        action("m_minGasDistance", &EscapeGasAction::m_minGasDistance);
        action("m_safeDistanceToStopNearGas", &EscapeGasAction::m_safeDistanceToStopNearGas);
    }

protected:
    NodeStatus Escape() override;

private:
    NodeStatus EscapeFrom(const GrenadeExplosion& cloud);

    float m_minGasDistance = 15;
    float m_safeDistanceToStopNearGas = 10;
};
