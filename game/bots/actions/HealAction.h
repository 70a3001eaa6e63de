#pragma once

#include "game/bots/actions/BotAction.h"

/// Uses a healing gadget when little of it would be wasted, or now and then a little early.
class HealAction : public BotAction {
protected:
    NodeStatus Act() override;

private:
    void SearchForHeal();

    bool m_searchedForHeal = false;
    Ref<CarPartWeapon> m_heal;
};
