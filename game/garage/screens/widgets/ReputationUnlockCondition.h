#pragma once

#include "engine/objects/Component.h"

class Label;

/// Shows the reputation that unlocks a machine or a room.
class ReputationUnlockCondition : public Component {
public:
    void Set(int value);

    static void Describe(auto& condition) { condition("m_amount", &ReputationUnlockCondition::m_amount); }

private:
    Ref<Label> m_amount;
};
