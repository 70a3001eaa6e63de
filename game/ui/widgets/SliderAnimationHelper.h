#pragma once

#include "engine/objects/Component.h"

class Slider;

/// Lets a clip fill the slider on its object, from wherever that stood when this was enabled.
class SliderAnimationHelper : public Component {
public:
    /// From 0 to 1.
    float percent = 0;

    void OnEnable() override;
    void OnFrame() override;

    static void Describe(auto& helper) { helper("percent", &SliderAnimationHelper::percent); }

private:
    Ref<Slider> m_slider;
    float m_startValue = 0;
};
