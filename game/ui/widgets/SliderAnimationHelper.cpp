/*
 * Each frame moves the slider between its value at enabling and 1.
 */
#include "game/ui/widgets/SliderAnimationHelper.h"

#include "engine/objects/Known.h"
#include "engine/ui/Slider.h"

static const Known<SliderAnimationHelper> known("SliderAnimationHelper");

void SliderAnimationHelper::OnEnable() {
    m_slider = Get<Slider>();
    m_startValue = m_slider->value();
}

void SliderAnimationHelper::OnFrame() {
    // From 0.4, a percent of 0.5 gives 0.7.
    m_slider->value(Lerp(m_startValue, 1, percent));
}
