#pragma once

#include "engine/objects/Component.h"
#include "engine/ui/Pointers.h"

/// Lets the slider on its object spring back when the finger leaves it, or when it vanishes under the finger.
class SliderDrag : public Component, public PointerUp {
public:
    float touchUpValue = 0;

    void OnPointerUp(const Pointer& pointer) override;
    void OnDisable() override;

    static void Describe(auto& drag) { drag("touchUpValue", &SliderDrag::touchUpValue); }
};
