/*
 * Hands out the controls of one layout to whoever wires them up. The references are filled through
 * Describe and the accessors only read them, so a preset doesn't change through its public
 * methods. It does nothing with the controls itself.
 */
#pragma once

#include <vector>

#include "engine/objects/Component.h"

class ActivateWeaponButton;
class DashButton;
class JumpButton;
class Slider;

/// One layout of the controls on the screen. What a layout leaves out is none.
class ControlsPreset : public Component {
public:
    // Like the other pointers here it may be null, since a layout can do without the control;
    // check before use.
    Slider* sliderControl() const { return m_sliderControl; }
    Object* forwardButton() const { return m_forwardButton; }
    Object* backwardsButton() const { return m_backwardsButton; }
    JumpButton* jumpButton() const { return m_jumpButton; }
    DashButton* dashButon() const { return m_dashButton; }
    Object* turnButton() const { return m_turnButton; }
    // A reference to the preset's own list, not a copy: it mustn't outlive the preset. A layout
    // without such buttons gives an empty list.
    const std::vector<Ref<ActivateWeaponButton>>& customWeaponButtons() const {
        return m_customWeaponButtons;
    }
    ActivateWeaponButton* ultimateButton() const { return m_ultimateButton; }

    static void Describe(auto& preset) {
        preset("m_sliderControl", &ControlsPreset::m_sliderControl);
        preset("m_forwardButton", &ControlsPreset::m_forwardButton);
        preset("m_backwardsButton", &ControlsPreset::m_backwardsButton);
        preset("m_jumpButton", &ControlsPreset::m_jumpButton);
        preset("m_dashButton", &ControlsPreset::m_dashButton);
        preset("m_turnButton", &ControlsPreset::m_turnButton);
        preset("m_customWeaponButtons", &ControlsPreset::m_customWeaponButtons);
        preset("m_ultimateButton", &ControlsPreset::m_ultimateButton);
    }

private:
    Ref<Slider> m_sliderControl;
    Ref<Object> m_forwardButton;
    Ref<Object> m_backwardsButton;
    Ref<JumpButton> m_jumpButton;
    Ref<DashButton> m_dashButton;
    Ref<Object> m_turnButton;
    std::vector<Ref<ActivateWeaponButton>> m_customWeaponButtons;
    Ref<ActivateWeaponButton> m_ultimateButton;
};
