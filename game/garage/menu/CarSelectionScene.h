#pragma once

#include "engine/objects/Component.h"

/// The main menu: the selected machine in the garage, and the way to the fight.
class CarSelectionScene : public Component {
public:
    void OnPlayPressed();

    void OnFirstRun() override;

    static void Describe(auto& menu) { menu("OnPlayPressed", &CarSelectionScene::OnPlayPressed); }
};
