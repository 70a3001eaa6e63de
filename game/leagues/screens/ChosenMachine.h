#pragma once

#include "engine/objects/Component.h"

/// Stands the player's machine on the lower edge of its rectangle, as large as fits.
class ChosenMachine : public Component {
public:
    void OnFirstRun() override;
};
