#pragma once

#include "engine/ui/Label.h"
#include "game/core/ApplicationEvents.h"

/// Who plays, in the corner of the menu.
class PlayerPlate : public Component {
public:
    void OnEnable() override;

    static void Describe(auto& plate) {
        plate.Needed("m_playerName", &PlayerPlate::m_playerName);
        plate.Needed("m_initial", &PlayerPlate::m_initial);
    }

private:
    void UpdateUI();
    void OnProfileUpdated(const ProfileUpdated&) { UpdateUI(); }

    Ref<Label> m_playerName;
    Ref<Label> m_initial;  // the first letter, on a plate of its own
};
