#pragma once

#include "engine/objects/Component.h"

/// Gives a toggle one look for on and another for off.
class SettingsToggle : public Component {
public:
    void OnToggle(bool toggled);

    static void Describe(auto& toggle) {
        toggle.Needed("_onVisuals", &SettingsToggle::_onVisuals);
        toggle.Needed("_offVisuals", &SettingsToggle::_offVisuals);
        toggle("OnToggle", &SettingsToggle::OnToggle);
    }

private:
    Ref<Object> _onVisuals;
    Ref<Object> _offVisuals;
};
