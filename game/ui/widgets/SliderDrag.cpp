/*
 * Sets the slider to touchUpValue on release or on disabling.
 */
#include "game/ui/widgets/SliderDrag.h"

#include "engine/objects/Known.h"
#include "engine/ui/Slider.h"

static const Known<SliderDrag> known("SliderDrag");

void SliderDrag::OnPointerUp(const Pointer&) {
    auto& slider = *Get<Slider>();
    // A slider that still counts as pressed keeps its value.
    if (!slider.isPressed()) slider.value(touchUpValue);
}

void SliderDrag::OnDisable() {
    if (auto* slider = Get<Slider>()) slider->value(touchUpValue);
}
