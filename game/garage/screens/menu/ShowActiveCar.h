#pragma once

#include "engine/objects/Component.h"

/// A still picture of the machine that the player has chosen, for any menu.
class ShowActiveCar : public Component {
public:
    void OnFirstRun() override;
};
