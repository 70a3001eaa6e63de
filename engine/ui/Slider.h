#pragma once

#include "engine/objects/Event.h"
#include "engine/ui/Control.h"

/// A number that is chosen by dragging, from left to right.
class Slider : public Control, public PointerDrag {
public:
    float value() const { return m_value; }
    void value(float value);
    /// Without telling anybody.
    void SetQuietly(float value);
    float min() const { return m_min; }
    float max() const { return m_max; }
    void SetRange(float min, float max);
    bool isWhole() const { return m_isWhole; }
    void isWhole(bool value);
    Event<float> changed;

    void OnPointerDown(const Pointer& pointer) override;
    void OnDrag(const Pointer& pointer) override;
    void OnEnable() override;

    static void Describe(auto& slider) {
        Control::Describe(slider);
        slider("min", &Slider::m_min);
        slider("max", &Slider::m_max);
        slider("isWhole", &Slider::m_isWhole);
        slider("value", &Slider::m_value);
        slider("fill", &Slider::m_fill);
        slider("knob", &Slider::m_knob);
        slider("changed", &Slider::changed);
    }

private:
    float Allowed(float value) const;
    void Show();
    void Follow(const Pointer& pointer);

    float m_value = 0;
    float m_min = 0;
    float m_max = 1;
    bool m_isWhole = false;
    Ref<Object> m_fill;  // reaches from the left end of its parent to the value
    Ref<Object> m_knob;  // stands at the value, in a parent as long as its way
};
