#pragma once

#include "engine/objects/Component.h"

/// Lays out its rectangle at once, at its start and whenever it is asked to.
class LayoutForceRebuilder : public Component {
public:
    void Rebuild();

    void OnFirstRun() override { Rebuild(); }

    static void Describe(auto& rebuilder) { rebuilder("Rebuild", &LayoutForceRebuilder::Rebuild); }
};
