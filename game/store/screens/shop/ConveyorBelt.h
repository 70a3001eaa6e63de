#pragma once

#include "engine/objects/Component.h"

/// Turns its rollers as far as the goods on it have moved.
class ConveyorBelt : public Component {
public:
    void OnLateFrame() override;

    static void Describe(auto& belt) {
        belt.Needed("m_goods", &ConveyorBelt::m_goods);
        belt.Needed("m_roller", &ConveyorBelt::m_roller);
        belt("m_spacing", &ConveyorBelt::m_spacing);
        belt("m_degreesPerUnit", &ConveyorBelt::m_degreesPerUnit);
    }

private:
    Ref<Object> m_goods;
    Ref<Object> m_roller;  // the first child, which is copied along the belt
    float m_spacing = 52;
    float m_degreesPerUnit = 2;
};
