/*
 * Keeps the settings of a picture of a machine and redraws it on demand. A changed field becomes
 * visible once `UpdateVisual` has run, since the fields are plain values that set off nothing
 * themselves.
 */
#pragma once

#include "engine/objects/Component.h"
#include "engine/ui/Alignment.h"
#include "engine/ui/AspectFitter.h"
#include "game/garage/cars/CarId.h"

namespace Components {

/// A still picture of the machine that its fields name.
class CarVisual : public Component {
public:
    void UpdateVisual();

    static void Describe(auto& visual) {
        visual("m_carId", &CarVisual::m_carId);
        visual("m_level", &CarVisual::m_level);
        visual("m_isPlayerCar", &CarVisual::m_isPlayerCar);
        visual("m_anchor", &CarVisual::m_anchor);
        visual("m_aspectMode", &CarVisual::m_aspectMode);
        visual("m_isFlipped", &CarVisual::m_isFlipped);
        visual("m_hasShadows", &CarVisual::m_hasShadows);
        // The method is registered beside the fields, so it goes by this string too.
        visual("UpdateVisual", &CarVisual::UpdateVisual);
    }

private:
    CarId m_carId;
    int m_level = 0;
    bool m_isPlayerCar = true;
    Alignment m_anchor = Alignment::LowerCenter;
    AspectFitter::Mode m_aspectMode = AspectFitter::Mode::FitInParent;
    bool m_isFlipped = false;
    bool m_hasShadows = false;
};

}  // namespace Components
