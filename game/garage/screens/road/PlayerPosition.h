#pragma once

#include "engine/objects/Component.h"

class Label;

/// A number in its plain look and in that of a VIP; the scene decides which is seen.
class PlayerPosition : public Component {
public:
    void Init(int number);

    static void Describe(auto& position) {
        position("m_positionText", &PlayerPosition::m_positionText);
        position("m_positionTextVIP", &PlayerPosition::m_positionTextVIP);
    }

private:
    Ref<Label> m_positionText;
    Ref<Label> m_positionTextVIP;
};
