#pragma once

#include "engine/objects/Component.h"
#include "game/core/Order.h"

/// The shadow of one side's machine on the ground below it. It tells how high a jump is.
class MachineShadow : public Component {
public:
    void OnLateFrame() override;

    static void Describe(auto& shadow) { shadow("m_playerIndex", &MachineShadow::m_playerIndex); }

private:
    int m_playerIndex = 1;
};
