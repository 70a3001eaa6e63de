#pragma once

#include <vector>

#include "engine/objects/Component.h"

/// Shows on a shot how far it was charged, stage by stage.
class BulletChargeVisual : public Component {
public:
    void SetChargeLevel(float percent);

    static void Describe(auto& visual) {
        visual("m_chargeVisualProgression", &BulletChargeVisual::m_chargeVisualProgression);
    }

private:
    std::vector<Ref<Object>> m_chargeVisualProgression;
};
