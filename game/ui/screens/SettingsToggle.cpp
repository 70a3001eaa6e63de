/*
 * Shows one of two objects and hides the other, following the toggle.
 */
#include "game/ui/screens/SettingsToggle.h"

#include "engine/objects/Known.h"

static const Known<SettingsToggle> known("SettingsToggle");

void SettingsToggle::OnToggle(bool toggled) {
    _onVisuals->active(toggled);
    _offVisuals->active(!toggled);
}
