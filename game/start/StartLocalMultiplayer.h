#pragma once

#include "engine/objects/Component.h"
#include "engine/time/Routine.h"

/// Leads two players on one device straight into their fight.
class StartLocalMultiplayer : public Component {
public:
    void OnFirstRun() override { Begin(); }

private:
    Routine Begin();
};
