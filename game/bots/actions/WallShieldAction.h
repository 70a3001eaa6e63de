#pragma once

#include <vector>

#include "game/bots/actions/BotAction.h"

/// Switches shields that move along with the car on when they are needed, and off to save them.
class WallShieldAction : public BotAction {
public:
    static void Describe(auto& action) {
        action("m_maxEnabledCooldown", &WallShieldAction::m_maxEnabledCooldown);
    }

protected:
    NodeStatus Act() override;

private:
    void FindShields();
    NodeStatus Process(CarPartWeapon& gadget);
    void Toggle(CarPartWeapon& gadget, float part);

    float m_maxEnabledCooldown = 3;
    float m_decisionCooldown = 0;
    std::vector<Ref<CarPartWeapon>> m_shields;
    bool m_hasShields = false;
};
