#pragma once

#include "engine/objects/Component.h"

/// Lets a button open the road of levels.
class XpRoadOpener : public Component {
public:
    void Open();

    static void Describe(auto& opener) { opener("Open", &XpRoadOpener::Open); }
};
