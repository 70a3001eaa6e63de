#pragma once

#include <optional>
#include <string>

#include "engine/device/Input.h"
#include "engine/ui/Pointers.h"

/// A lever under the thumb. It moves two axes that others read by name: `Input::Axis("Cannon_horizontal")`.
class Stick : public Component, public PointerDown, public PointerUp, public PointerDrag {
public:
    /// From where the finger went down, at most 1 long. Zero when it is let go.
    Vector2 value() const { return m_value; }

    void SetAxes(const std::string& horizontal, const std::string& vertical);

    void OnEnable() override;
    void OnDisable() override;
    void OnPointerDown(const Pointer& pointer) override;
    void OnPointerUp(const Pointer& pointer) override;
    void OnDrag(const Pointer& pointer) override;

    static void Describe(auto& stick) {
        stick("horizontal", &Stick::m_horizontalName);
        stick("vertical", &Stick::m_verticalName);
        stick("reach", &Stick::m_reach);
        stick("knob", &Stick::m_knob);
    }

private:
    void Move(Vector2 value);

    std::string m_horizontalName;
    std::string m_verticalName;
    float m_reach = 60;  // canvas units to a value of 1
    Ref<Object> m_knob;  // goes along with the finger
    Vector2 m_value;
    std::optional<InputAxis> m_horizontal;
    std::optional<InputAxis> m_vertical;
};
