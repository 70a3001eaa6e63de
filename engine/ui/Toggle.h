#pragma once

#include "engine/objects/Event.h"
#include "engine/ui/Control.h"

/// A switch between two states.
class Toggle : public Control, public PointerClick {
public:
    bool value() const { return m_value; }
    void value(bool value);
    /// Without telling anybody.
    void SetQuietly(bool value);
    Event<bool> changed;
    /// After the player has changed it.
    Event<> click;

    void OnPointerClick(const Pointer& pointer) override;
    void OnEnable() override;
    void OnFrame() override;

    static void Describe(auto& toggle) {
        Control::Describe(toggle);
        toggle("value", &Toggle::m_value);
        toggle("on", &Toggle::m_on);
        toggle("off", &Toggle::m_off);
        toggle("knob", &Toggle::m_knob);
        toggle("changed", &Toggle::changed);
    }

private:
    void Show();

    bool m_value = false;
    Ref<Object> m_on;    // seen while on
    Ref<Object> m_off;   // seen while off
    Ref<Object> m_knob;  // slides from the left end of its parent to the right
    float m_shown = 0;   // where the knob is
};
