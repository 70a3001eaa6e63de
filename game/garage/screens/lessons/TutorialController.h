#pragma once

#include "engine/objects/Component.h"

/// The tutorial of a screen. It has no lessons yet.
class TutorialController : public Component {
public:
    void OnEnable() override;

    static void Describe(auto& tutorial) {
        tutorial("m_competitiveMode", &TutorialController::m_competitiveMode);
    }

private:
    bool m_competitiveMode = false;  // it stands between the menu and the fight
};
