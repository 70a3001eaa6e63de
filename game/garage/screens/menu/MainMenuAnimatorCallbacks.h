#pragma once

#include "engine/objects/Component.h"

class CarSelectionScene;

/// Passes the end of the menu's unlocking animation on to the menu.
class MainMenuAnimatorCallbacks : public Component {
public:
    void OnStopUnlockingAnimation();

    static void Describe(auto& callbacks) {
        callbacks.Needed("m_carSelectionScene", &MainMenuAnimatorCallbacks::m_carSelectionScene);
        callbacks.Awaited("OnStopUnlockingAnimation", &MainMenuAnimatorCallbacks::OnStopUnlockingAnimation);
    }

private:
    Ref<CarSelectionScene> m_carSelectionScene;
};
